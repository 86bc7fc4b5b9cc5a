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

/// The HUD button that opens the world above the hotels.
class WorldButton : public engine::Component {};

/// A world above the open hotel, which keeps running below it. It has a scene of its own, and `End` is called exactly
/// once, however the world closes.
class WorldAbove : public engine::Component {
 public:
  void OnDisabled() override { Deinitialize(); }

  bool IsOpen() const { return _isOpen; }
  /// Back to the hotel below.
  void Close();
  /// Closes this world and opens `nextHotel`. If that is the hotel below, nothing is loaded unless `needReload`. If the
  /// player doesn't want to wait for the hotel's download, this world stays open.
  void CloseMap(HotelId nextHotel, bool needReload, std::function<void()> declineSwitchAction = {});

  /// Brings a hotel into view; null when it isn't in this world.
  virtual MapClickableItem* LookAt(HotelId hotel) = 0;
  virtual WorldCamera& Camera() const = 0;
  /// For lessons: only this item reacts to touches, and the camera stays still, until it is called with null.
  void LetOnlyAnswer(MapClickableItem* item);

  /// Whether the player has been shown this new hotel.
  static bool GetLocationUnlockShown(HotelId hotel);
  static void SetLocationUnlockShown(HotelId hotel);

 protected:
  /// May throw half-way; `Close` still restores the hotel below.
  virtual void Begin() = 0;
  /// Undoes what the world has changed outside of its scene.
  virtual void End() {}
  /// The player is on the way to a hotel that has to be loaded.
  virtual void OnTravel(HotelId) {}
  virtual void OnStatsChanged() {}

  GameSession& Session() const { return *_session; }
  /// Opens the world's own screen in place of the cover, as soon as the world is ready to be drawn.
  engine::Task<> ShowScreen(ScreenType type, std::shared_ptr<ScreenBase::ScreenData> data);
  /// Shows how a hotel is doing, and offers the way there and its next prestige. True when the player has chosen one of
  /// them.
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

/// Opens the world of this scene over a hotel, after a running camera show; does nothing unless the game is in normal
/// play. `cover` is a screen that hides the hotel while the world is loaded. If that fails, the player may try again.
engine::Task<> OpenWorld(GameSession& hotel, std::string scene, std::function<void(WorldAbove&)> prepare = {},
                         ScreenType cover = ScreenType::None);

}  // namespace game
