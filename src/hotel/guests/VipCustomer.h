#pragma once

#include "core/HotelId.h"
#include "core/Saved.h"
#include "economy/Cost.h"
#include "hotel/guests/Customer.h"

namespace game {
class ActivateZone;

/// The player stands before a special guest.
struct PlayerApproachedVipEvent {
  engine::Ref<Customer> customer;
};

/// How many bills an invited special guest has thrown so far; set from the moment the player gives him a room until he
/// has left. If the game or the hotel closes before that, he comes again and throws the rest.
Saved<int> TipsOfInvited(HotelId hotel);

/// A guest who throws money as he walks, once the player has given him a room.
class VipCustomer : public Customer {
 public:
  engine::Ref<ActivateZone> zone;     // before him
  engine::Ref<engine::Node> vipSign;  // above him
  Price tips;                         // the value of one bill
  float tipsThrowRate = 1;            // seconds from one bill to the next

  static void Describe(engine::Fields<VipCustomer>& fields);
  void OnUpdate() override;

  void Initialize(GameSession& session, const Price& tips, float tipsThrowRate);
  /// Shows or hides the zone and the sign with which he waits for the player.
  void ChangeActiveZoneVisibility(bool isVisible);
  engine::Task<> MoveToApartment(engine::vec3 position, engine::vec3 direction) override;

 private:
  engine::Ref<GameSession> _session;
  float _currentTipsThrowTimer = -1;  // below 0: he throws nothing
  int _bills = 0;                     // due on this visit; those thrown on an interrupted one are skipped
};

}  // namespace game
