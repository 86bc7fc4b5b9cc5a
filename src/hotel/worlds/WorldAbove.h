#pragma once

#include <functional>
#include <string>

#include "core/HotelId.h"
#include "engine/scene/Component.h"
#include "engine/task/Task.h"
#include "hotel/worlds/WorldCamera.h"
#include "ui/ScreenBase.h"

namespace game {
class GameSession;

/// The button on the HUD that leads up.
class WorldButton : public engine::Component {};

/// A world over the open hotel, which goes on below it. It stands in a scene of its own, and ends once, however that
/// comes about.
class WorldAbove : public engine::Component {
 public:
  void OnDisabled() override { Deinitialize(); }

  bool IsOpen() const { return _isOpen; }
  /// Back to the hotel below.
  void Close();
  /// To any hotel; to the one below without loading anything, unless it is to begin anew. Who doesn't want to wait for
  /// the content stays here.
  void CloseMap(HotelId nextHotel, bool needReload, std::function<void()> declineSwitchAction = {});

  /// Brings a hotel into view; none when it isn't here.
  virtual MapClickableItem* LookAt(HotelId hotel) = 0;
  virtual WorldCamera& Camera() const = 0;
  /// For lessons: nothing else can be touched until none is named any more. The camera rests meanwhile.
  void LetOnlyAnswer(MapClickableItem* item);

  /// Whether the player has seen a new hotel come out of the clouds.
  static bool GetLocationUnlockShown(HotelId hotel);
  static void SetLocationUnlockShown(HotelId hotel);

 protected:
  /// May throw half-way; `Close` then leads back as well.
  virtual void Begin() = 0;
  /// Takes back what it has changed outside of its scene.
  virtual void End() {}
  /// The player is on the way to another hotel.
  virtual void OnTravel(HotelId) {}
  virtual void OnStatsChanged() {}

  GameSession& Session() const { return *_session; }
  /// Takes the cover off, as soon as the world can be seen.
  engine::Task<> ShowScreen(ScreenType type, std::shared_ptr<ScreenBase::ScreenData> data);
  /// How a hotel is doing, with the way there and its prestige. True when the player leaves for it.
  engine::Task<bool> ShowStats(HotelId hotel);
  /// The hotel of the season, in the same way: how long it is open, or that it has ended.
  engine::Task<> ShowSpecialHotel(bool comesByItself);
  void SetTouches(bool areFree);
  /// The newest hotel, while the player has yet to see it; `None` when there is nothing to show.
  static HotelId FindNewHotel();
  bool CanAnswer(const MapClickableItem& item) const { return !_isAsking && (!_onlyItem || _onlyItem == &item); }

  bool _isAsking = false;  // a popup of this world is up or on its way

 private:
  friend engine::Task<> OpenWorld(GameSession&, std::string, std::function<void(WorldAbove&)>, ScreenType);
  void Initialize(GameSession& session);
  void Deinitialize();

  std::string _scene;
  engine::Ref<MapClickableItem> _onlyItem;
  engine::Ref<GameSession> _session;
  bool _isOpen = false;
  bool _areTouchesBlocked = false;
};

/// Opens the world of this scene over a hotel; nothing while something else has the player's attention. A screen may
/// cover its making.
engine::Task<> OpenWorld(GameSession& hotel, std::string scene, std::function<void(WorldAbove&)> prepare = {},
                         ScreenType cover = ScreenType::None);

}  // namespace game
