#pragma once

#include <vector>

#include "economy/TransferableItemType.h"
#include "economy/UpgradeEventType.h"
#include "engine/scene/Node.h"
#include "engine/task/Task.h"
#include "engine/tween/Tween.h"
#include "hotel/guests/CustomerDuty.h"
#include "hotel/player/AIMovement.h"

namespace game {
class GameSession;

class CustomerAnimator;

/// A guest. Decides nothing: the reception, the amenities and the CustomersController lead him. Every way ends when he
/// has arrived, or is gone: look whether he is still there after each wait.
class Customer : public engine::Component {
 public:
  engine::Ref<AIMovement> movement;
  engine::Ref<CustomerAnimator> anim;
  bool isVip = false;
  std::vector<CustomerDuty> CustomerDutySequecne;  // still to do, in this order

  static void Describe(engine::Fields<Customer>& fields);
  void OnCreated() override;
  void Initialize(GameSession& session);

  /// To a place that can't be reached he goes as near as he can, and is there a few seconds later.
  engine::Task<> WalkTo(engine::vec3 position);
  /// Then turns.
  engine::Task<> SetDestination(engine::vec3 position, engine::vec3 direction);
  virtual engine::Task<> MoveToApartment(engine::vec3 position, engine::vec3 direction);
  virtual engine::Task<> GoAway(engine::vec3 position);
  virtual void SetAsleep();
  engine::Task<> StandUpFromBed();

  /// Ends in front of a machine, or on the way to the seat.
  engine::Task<> SendToCabin(engine::vec3 position, engine::vec3 direction, TransferableItemType cabinType);
  engine::Task<> ExitCabin(TransferableItemType cabinType);
  void SetWantCabinState(bool wantToilet, TransferableItemType cabinType);

  void SetHasBoxes(bool hasBoxes);
  void SetTableSitting(bool isSitting);
  void SetEating(bool isEating);
  void SetBrowsing(bool isBrowsing);
  void SetWaving(bool isWaving);
  void SetSleeping(bool isSleeping);
  void SetWalkingWithCan(bool isWalkingWithCan);
  /// The pose of a resting place of this kind.
  void SetLayingOnSunbed(bool isLaying, UpgradeEventType type);
  /// His looks move onto a seat, where nobody can walk; none: back to his feet.
  void TakeSeat(const engine::Node* seat);
  /// His looks go a little beside his way, so that somebody can pass; not of one who rests or carries something.
  void StepAside(engine::vec3 way);
  /// In place of what he held. False when he has no hand for it.
  bool PutItemInHand(engine::Node& item);

  AIMovement& Movement() const { return *movement; }

  /// What he is led to, for reports: a guest who stands still without a reason is stuck.
  void SetStay(CustomerStay stay) { _stay = stay; }
  /// None while he is on his way.
  CustomerStay Stay() const { return movement->agent->HasArrived() ? _stay : CustomerStay::None; }

 private:
  void SitDown(engine::vec3 seat, engine::vec3 direction);
  bool CanStepAside() const;

  engine::Ref<engine::Node> _handRoot;
  engine::vec3 _cabinDoor{0};
  bool _isInCabin = false;  // or on his way there
  engine::Tween _sitting;   // on the way to the seat
  engine::Tween _seating;   // of his looks
  CustomerStay _stay = CustomerStay::None;
  engine::vec3 _aside{0};
  bool _hasFullHands = false;
};

}  // namespace game
