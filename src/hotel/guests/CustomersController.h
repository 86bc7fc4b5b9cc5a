#pragma once

#include <vector>

#include "economy/TransferableItemType.h"
#include "engine/assets/Assets.h"
#include "engine/base/OrderedMap.h"
#include "hotel/guests/CustomerDuty.h"

namespace game {
class IEvent;
class GameSession;

class Customer;
class Hallway;

/// Makes the guests, sends each from one amenity to the next, and out at the end. Each visits an amenity at most once,
/// if it has room when he comes by and chance will have it; nobody waits for one.
class CustomersController : public engine::Component {
 public:
  using CustomerDuty = game::CustomerDuty;

  std::vector<engine::PrefabRef> customerReferences;  // the looks of guests
  engine::PrefabRef vipSkin;

  static void Describe(engine::Fields<CustomersController>& fields);
  void OnUpdate() override;
  void Initialize(GameSession& session);
  void Deinitialize();

  /// At once when the looks are loaded. None when that fails.
  engine::Task<engine::Ref<Customer>> CreateCustomer(engine::Ref<engine::Node> parent, engine::vec3 position,
                                                     bool fillDuties);
  engine::Task<engine::Ref<Customer>> CreateVipCustomer(engine::Ref<engine::Node> parent, engine::vec3 position);

  /// Takes a guest back after a visit, and sends him on.
  void ReleaseCustomerFromDuty(Customer& customer);
  /// Sends a guest out.
  void ReleaseCustomer(Customer& customer);
  bool ShouldSendCustomerToDuty(CustomerDuty type) const;
  /// Where the guest has his room, until he leaves.
  Hallway* GetHallwayForCustomer(const Customer& customer) const;
  /// All who are here, in the order of their coming; some may be gone.
  const std::vector<engine::Ref<Customer>>& Guests() const { return _guests; }

 private:
  void Events_OnEmit(const IEvent& evt);
  engine::Ref<Customer> Make(const engine::Prefab& look, engine::Node& parent, engine::vec3 position);
  bool TrySend(Customer& customer, CustomerDuty duty) const;
  engine::Task<> LeadOut(engine::Ref<Customer> customer);

  engine::Ref<GameSession> _session;
  std::vector<engine::Ref<Customer>> _guests;
  engine::OrderedMap<engine::Ref<Customer>, engine::Ref<Hallway>> _hallwayByCustomer;
};

}  // namespace game
