#pragma once

#include <memory>

#include "core/HotelId.h"
#include "economy/Cost.h"
#include "hotel/BaseObject.h"

namespace engine {
class Animator;
}

namespace game {
class BaseUpgrader;
class GameSession;
class SimpleInteractiveZone;

/// The way to the other hotels: buying it opens the next one, and a player who steps in chooses where to go.
class Elevator : public BaseObject {
 public:
  engine::Ref<BaseUpgrader> upgrader;
  engine::Ref<SimpleInteractiveZone> zone;          // inside
  engine::Ref<SimpleInteractiveZone> zoneForDoors;  // before the doors
  engine::Ref<engine::Animator> animator;

  static void Describe(engine::Fields<Elevator>& fields);
  void OnEnabled() override;
  void OnDisabled() override;

  void Initialize(GameSession& session);
  /// `None` in the last hotel.
  HotelId HotelToUnlock() const { return _hotelToUnlock; }
  /// Whether the elevator could be bought now, and would open a hotel.
  bool IsNewHotelUnlocked() const;

 private:
  std::shared_ptr<CostData> FindCosts(HotelId hotel) const;
  void UnlockNextHotel() const;
  void Upgrader_OnItemLevelChanged(int level, bool force);
  void Zone_OnActivated();
  void OpenDoors() { SetDoors(true); }
  void CloseDoors() { SetDoors(false); }
  void SetDoors(bool areOpen);

  HotelId _hotelToUnlock = HotelId::None;
  bool _wasInitialized = false;
};

/// The player has stepped into the elevator.
struct ElevatorEntered {};

}  // namespace game
