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

/// A guest. Makes no decisions: the reception, the amenities and the CustomersController direct him. Tasks that move
/// him end when he has arrived or is destroyed: check that he still exists after each wait.
class Customer : public engine::Component {
 public:
  engine::Ref<AIMovement> movement;
  engine::Ref<CustomerAnimator> anim;
  bool isVip = false;
  std::vector<CustomerDuty> CustomerDutySequecne;  // still to do, in this order

  static void Describe(engine::Fields<Customer>& fields);
  void OnCreated() override;
  void Initialize(GameSession& session);

  /// If the place can't be reached, he goes as near as he can, and the task ends a few seconds later.
  engine::Task<> WalkTo(engine::vec3 position);
  /// Walks there, then turns to `direction`.
  engine::Task<> SetDestination(engine::vec3 position, engine::vec3 direction);
  virtual engine::Task<> MoveToApartment(engine::vec3 position, engine::vec3 direction);
  virtual engine::Task<> GoAway(engine::vec3 position);
  virtual void SetAsleep();
  engine::Task<> StandUpFromBed();

  /// Ends when he has reached the cabin. In a toilet he only sits down after that.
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
  /// Starts or ends the pose for a resting place of this kind; not only for sunbeds.
  void SetLayingOnSunbed(bool isLaying, UpgradeEventType type);
  /// Moves only his model onto the seat, where agents can't walk; null moves it back to where he stands.
  void TakeSeat(const engine::Node* seat);
  /// Shifts his model off his path by the offset `way`, so that others can pass. Only ordinary guests do that, while
  /// they walk or queue, but not on their way into a cabin, nor while they carry something to a resting place.
  void StepAside(engine::vec3 way);
  /// Replaces what he held. False when his model has no hand for it.
  bool PutItemInHand(engine::Node& item);

  AIMovement& Movement() const { return *movement; }

  /// Gives the reason why he will stand still at his destination. A guest who stands still without one is reported as
  /// stuck.
  void SetStay(CustomerStay stay) { _stay = stay; }
  /// None while he is on his way.
  CustomerStay Stay() const { return movement->agent->HasArrived() ? _stay : CustomerStay::None; }

 private:
  void SitDown(engine::vec3 seat, engine::vec3 direction);
  bool CanStepAside() const;

  engine::Ref<engine::Node> _handRoot;
  engine::vec3 _cabinDoor{0};
  bool _isInCabin = false;  // or on his way there
  engine::Tween _sitting;   // the delayed steps of sitting down in a cabin
  engine::Tween _seating;   // moves his model onto a seat, or back
  CustomerStay _stay = CustomerStay::None;
  engine::vec3 _aside{0};
  bool _hasFullHands = false;
};

}  // namespace game
