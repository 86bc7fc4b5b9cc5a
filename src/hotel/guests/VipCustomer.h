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

/// Set from when the player has given a special guest of this hotel a room until that guest is gone: how many bills he
/// has thrown. Whoever was cut short by the end of the game or of the hotel comes again, and throws the rest.
Saved<int> TipsOfInvited(HotelId hotel);

/// A guest who throws money as he walks, once somebody has looked after him.
class VipCustomer : public Customer {
 public:
  engine::Ref<ActivateZone> zone;     // before him
  engine::Ref<engine::Node> vipSign;  // above him
  Price tips;                         // one bill
  float tipsThrowRate = 1;            // seconds from one bill to the next

  static void Describe(engine::Fields<VipCustomer>& fields);
  void OnUpdate() override;

  void Initialize(GameSession& session, const Price& tips, float tipsThrowRate);
  /// Waits for the player, or no longer.
  void ChangeActiveZoneVisibility(bool isVisible);
  engine::Task<> MoveToApartment(engine::vec3 position, engine::vec3 direction) override;

 private:
  engine::Ref<GameSession> _session;
  float _currentTipsThrowTimer = -1;  // below 0: he throws nothing
  int _bills = 0;                     // that he has thrown, or would have without those of his last visit
};

}  // namespace game
