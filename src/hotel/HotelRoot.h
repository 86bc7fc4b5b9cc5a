#pragma once

#include "engine/assets/Assets.h"
#include "engine/task/Task.h"
#include "hotel/Hotel.h"
#include "hotel/rooms/TargetRoomSearchHelper.h"

namespace game {
class IEvent;
class GameSession;
class PlayerService;

/// The root of a hotel's scene: initialises everything in it, in a fixed order.
class HotelRoot : public Hotel {
 public:
  engine::Ref<engine::Node> spawnPlayerPosition;
  engine::PrefabRef customizerAssetRef;  // how the house looks at each level
  bool NeedHotelReset = false;

  HotelRoot();
  static void Describe(engine::Fields<HotelRoot>& fields);
  void OnDisabled() override;

  /// Ends once all parts of the hotel are set up.
  engine::Task<> Initialize(GameSession& session, PlayerService& playerService);

 private:
  void CollectUpgraders();
  void InitializeServices(GameSession& session);
  void ApplyDesign();
  int StarsOfUpgrades() const;
  void SettleStars();
  void Events_Listener(const IEvent& evt);
  void Release();

  TargetRoomSearchHelper _targetRoomSearchHelper;
  engine::Ref<GameSession> _session;
  engine::Ref<PlayerService> _playerService;
};

}  // namespace game
