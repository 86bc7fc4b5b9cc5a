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

/// Makes the guests, sends each from one amenity to the next, and out at the end. A guest comes by each amenity
/// once, in random order, and skips it when it is full, or by chance.
class CustomersController : public engine::Component {
 public:
  using CustomerDuty = game::CustomerDuty;

  std::vector<engine::PrefabRef> customerReferences;  // guests' models, of which each guest gets a random one
  engine::PrefabRef vipSkin;

  static void Describe(engine::Fields<CustomersController>& fields);
  void OnUpdate() override;
  void Initialize(GameSession& session);
  void Deinitialize();

  /// Ends at once when the models are loaded already. Null when `parent` was destroyed while they were loading.
  engine::Task<engine::Ref<Customer>> CreateCustomer(engine::Ref<engine::Node> parent, engine::vec3 position,
                                                     bool fillDuties);
  engine::Task<engine::Ref<Customer>> CreateVipCustomer(engine::Ref<engine::Node> parent, engine::vec3 position);

  /// Sends a guest on after a visit: to his next amenity, or out.
  void ReleaseCustomerFromDuty(Customer& customer);
  /// Sends a guest out.
  void ReleaseCustomer(Customer& customer);
  bool ShouldSendCustomerToDuty(CustomerDuty type) const;
  /// Where the guest has his room, until he leaves.
  Hallway* GetHallwayForCustomer(const Customer& customer) const;
  /// All guests in order of arrival; refs to those who have left may be empty.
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
