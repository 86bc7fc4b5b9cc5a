/*
 * Carries out what others ask of a guest: walking, visiting a cabin, resting and posing. The tasks
 * that walk him go through `WalkTo`, which gives up on a place that can't be reached, while poses
 * are passed on to the animator. Seats and sidesteps move only the model's node, not the guest's
 * own. A cabin visit is a pair of calls, `SendToCabin` and then `ExitCabin`, which share
 * `_isInCabin`, `_cabinDoor` and the delayed steps in `_sitting`.
 */
#include "hotel/guests/Customer.h"

#include "core/Geometry.h"
#include "engine/App.h"
#include "hotel/GameSession.h"
#include "hotel/Hotel.h"
#include "hotel/guests/CustomerAnimator.h"

namespace game {

namespace {

constexpr float kCabinDepth = 1.9f;        // metres from the spot in front of a cabin's door to its seat
constexpr double kMostSecondsToGetUp = 2;  // then he goes on, even if the animator still shows him getting up
constexpr double kMostSecondsAtAWall = 3;

/// Tells when a guest who can't reach his destination has stopped for too long; asked every frame.
class StandingWatch {
 public:
  explicit StandingWatch(engine::Ref<engine::NavAgent> agent) : _agent(std::move(agent)) {}

  bool IsStuck() {
    const double now = engine::App::Get().time.now;
    const bool hasNoWay = _agent->Path() == engine::PathState::Partial || _agent->Path() == engine::PathState::Invalid;
    // The clock starts again whenever he has a full path or still moves, so only an unbroken stop
    // counts. If he halts at 10.0 s, he is stuck at the first check after 13.0 s.
    if (!hasNoWay || _agent->Velocity() != engine::vec3(0)) _since = now;
    return now - _since > kMostSecondsAtAWall;
  }

 private:
  engine::Ref<engine::NavAgent> _agent;
  double _since = engine::App::Get().time.now;
};

/// Machines at which a guest is shown browsing; at the others he just stands, or sits.
bool IsBrowsed(TransferableItemType cabinType) {
  switch (cabinType) {
    case TransferableItemType::Can:
    case TransferableItemType::Coffee:
    case TransferableItemType::Potion:
    case TransferableItemType::FruitBasket:
    case TransferableItemType::Blaster: return true;
    default: return false;
  }
}

// Goods that a guest takes along in the carrying pose when he leaves the machine. Toilet paper and
// chocolate boxes, for instance, are not among them.
bool IsCarriedAway(TransferableItemType cabinType) {
  return IsBrowsed(cabinType) || cabinType == TransferableItemType::DivingBallon ||
         cabinType == TransferableItemType::GrapeWine;
}

}  // namespace

void Customer::Describe(engine::Fields<Customer>& fields) {
  fields.Add<&Customer::movement>("movement").Add<&Customer::anim>("anim").Add<&Customer::isVip>("isVip");
}

void Customer::OnCreated() {
  if (!movement) movement = GetNode().Get<AIMovement>();
  if (!anim) anim = GetNode().GetBelow<CustomerAnimator>(true);
}

void Customer::Initialize(GameSession& session) {
  // His hand is the first child of this node. A model without it leaves `_handRoot` null, and
  // `PutItemInHand` then refuses items.
  const engine::Node* can = GetNode().Find("ClientCan");
  if (can && !can->Children().empty()) _handRoot = can->Children().front().get();
  movement->Initialize(*session.Hotel);
}

// --- Ways ---

engine::Task<> Customer::WalkTo(engine::vec3 position) {
  // An old reason left here would be reported by `Stay` again at the new destination, until the
  // caller gives another.
  _stay = CustomerStay::None;
  movement->SetDestination(position);
  const engine::Ref<engine::NavAgent> agent = movement->agent;
  const auto watch = std::make_shared<StandingWatch>(agent);
  // The condition holds the agent and the watch but not `this`, so it can still be checked after
  // the guest is destroyed; the lost agent then ends the wait.
  co_await engine::Until([agent, watch] { return !agent || agent->HasArrived() || watch->IsStuck(); });
}

engine::Task<> Customer::SetDestination(engine::vec3 position, engine::vec3 direction) {
  co_await WalkTo(position);
  co_await movement->Rotate(direction);
}

engine::Task<> Customer::MoveToApartment(engine::vec3 position, engine::vec3 direction) {
  return SetDestination(position, direction);
}

engine::Task<> Customer::GoAway(engine::vec3 position) { return WalkTo(position); }

void Customer::SetAsleep() { SetSleeping(true); }

engine::Task<> Customer::StandUpFromBed() {
  SetSleeping(false);
  const engine::Ref<CustomerAnimator> poses = anim;
  const double latest = engine::App::Get().time.now + kMostSecondsToGetUp;
  // An animator that is missing or inactive ends the wait at once, as there is no movement to wait
  // for. One that never gets back to idle ends it at `latest`.
  co_await engine::Until([poses, latest] {
    const bool isSeen = poses && poses->animator && poses->animator->IsActive();
    return !isSeen || poses->IsIdle() || engine::App::Get().time.now >= latest;
  });
}

// --- Cabins ---

engine::Task<> Customer::SendToCabin(engine::vec3 position, engine::vec3 direction, TransferableItemType cabinType) {
  SetWantCabinState(true, cabinType);
  _cabinDoor = position;
  // Set before the walk, so that he doesn't step aside on the way and `ExitCabin` can call the
  // visit off before he arrives.
  _isInCabin = true;
  co_await SetDestination(position, direction);
  if (!_isInCabin) co_return;  // he was sent away before he arrived
  if (cabinType == TransferableItemType::ToiletPaper) {
    // `direction` must have length 1 for the depth to be in metres: from a door at x = 5 facing
    // (1, 0, 0), the seat is at x = 6.9.
    const engine::vec3 seat = position + direction * kCabinDepth;
    _sitting = engine::CallAfter(*this, 0.2f, [this, seat, direction] { SitDown(seat, direction); }).IgnoreTimeScale();
  } else if (IsBrowsed(cabinType)) {
    anim->SetBrowsing(true);
  }
}

void Customer::SitDown(engine::vec3 seat, engine::vec3 direction) {
  movement->SetDestination(seat);
  // This takes the place of the finished first delay, so a single `Kill` in `ExitCabin` stops
  // whichever step is still waiting. He turns to `-direction`, facing the door he came through.
  _sitting = engine::CallAfter(*this, 0.4f, [this, direction] {
               anim->SetSettingOnToilet(true);
               movement->Rotate(-direction).Detach();
             }).IgnoreTimeScale();
}

engine::Task<> Customer::ExitCabin(TransferableItemType cabinType) {
  _isInCabin = false;
  if (cabinType == TransferableItemType::ToiletPaper) {
    // A step still waiting would otherwise sit him down after he has been told to leave.
    _sitting.Kill();
    anim->SetIsHappy(true);
    SetWantCabinState(false, cabinType);
    anim->SetSettingOnToilet(false);
    co_await engine::Seconds(0.1);
    // Only a toilet needs this walk, since at the other cabins he has stayed at the spot in front.
    co_await WalkTo(_cabinDoor);
  } else if (IsCarriedAway(cabinType)) {
    anim->SetBrowsing(false);
    SetWantCabinState(false, cabinType);
    anim->SetWalkingWithCan(true);
  }
}

void Customer::SetWantCabinState(bool wantToilet, TransferableItemType cabinType) {
  if (cabinType == TransferableItemType::ToiletPaper) anim->SetWantToilet(wantToilet);
}

// --- Poses ---

void Customer::SetHasBoxes(bool hasBoxes) {
  _hasFullHands = hasBoxes;
  anim->SetHasBoxes(hasBoxes);
  // Ends the carrying pose that `ExitCabin` may have started, whichever value `hasBoxes` has;
  // `SetTableSitting` does the same.
  anim->SetWalkingWithCan(false);
}

void Customer::SetTableSitting(bool isSitting) {
  anim->SetTableSitting(isSitting);
  anim->SetWalkingWithCan(false);
}

void Customer::SetEating(bool isEating) { anim->SetEating(isEating); }
void Customer::SetBrowsing(bool isBrowsing) { anim->SetBrowsing(isBrowsing); }
void Customer::SetWaving(bool isWaving) { anim->SetWaving(isWaving); }
void Customer::SetSleeping(bool isSleeping) { anim->SetSleep(isSleeping); }
void Customer::SetWalkingWithCan(bool isWalkingWithCan) { anim->SetWalkingWithCan(isWalkingWithCan); }

// The kind of place picks the parameter that is switched, so a rest must be ended with the same
// `type` it was started with. Kinds without a case change nothing.
void Customer::SetLayingOnSunbed(bool isLaying, UpgradeEventType type) {
  switch (type) {
    case UpgradeEventType::Pool:
    case UpgradeEventType::Graveyard: anim->SetLayingOnSunbed(isLaying); break;
    case UpgradeEventType::FireZone:
    case UpgradeEventType::Cinema:
    case UpgradeEventType::Lunapark: anim->SetSettingOnToilet(isLaying); break;
    case UpgradeEventType::StoneGarden: anim->SetYogaSitting(isLaying); break;
    case UpgradeEventType::FestivalScene: anim->SetDancing(isLaying); break;
    case UpgradeEventType::FishingRoom: anim->SetFishing(isLaying); break;
    case UpgradeEventType::Amphitheater: anim->SetSpectating(isLaying); break;
    case UpgradeEventType::SPA: anim->SetSPA(isLaying); break;
    default: break;
  }
}

void Customer::TakeSeat(const engine::Node* seat) {
  constexpr float kSeconds = 0.25f;
  engine::Node& look = anim->GetNode();
  _seating.Kill();
  // The new tween moves the model from wherever a sidestep left it, so the offset is dropped here
  // and not eased back.
  _aside = engine::vec3(0);
  if (seat) {
    _seating = engine::MoveTo(look, seat->Position(), kSeconds);
  } else {
    _seating = engine::MoveLocalTo(look, engine::vec3(0), kSeconds);
  }
}

bool Customer::CanStepAside() const {
  if (isVip || _isInCabin || _hasFullHands) return false;
  switch (Stay()) {
    case CustomerStay::None:
    case CustomerStay::ReceptionLine:
    case CustomerStay::CabinLine:
    case CustomerStay::BarLine:
    case CustomerStay::TableLine:
    case CustomerStay::RestLine: return true;
    default: return false;
  }
}

void Customer::StepAside(engine::vec3 way) {
  constexpr float kPace = 12;  // how fast his model follows the wanted offset, per second
  constexpr engine::vec3 kNowhere(0);
  // A guest who may no longer step aside is treated as if no offset were wanted, so an existing
  // one fades out and doesn't stay.
  if (way != kNowhere && !CanStepAside()) way = kNowhere;
  if (way == kNowhere && _aside == kNowhere) return;
  engine::Node& look = anim->GetNode();
  // While a seat tween runs, it alone may place the model.
  if (_seating.IsAlive()) return;
  // At 60 frames per second each frame closes 12 / 60 = 0.2 of the gap: for a wish of 1 m, the
  // offset goes 0.2, 0.36 and so on. The cap at 1 prevents overshooting in frames longer than 1/12
  // s.
  _aside = glm::mix(_aside, way, std::min(kPace * engine::App::Get().time.delta, 1.0f));
  // Easing alone would only creep closer; the snap gives an exact zero, which lets the early
  // return above take effect.
  if (glm::distance(_aside, way) < 0.01f) _aside = way;
  // `_aside` is in world axes, so it is turned into the guest's own axes before it is used as a
  // local position.
  look.SetLocalPosition(glm::inverse(GetNode().Rotation()) * _aside);
}

bool Customer::PutItemInHand(engine::Node& item) {
  if (!_handRoot) return false;
  // The hand is emptied before the item is attached, or the new item would be destroyed with the
  // old one.
  engine::DestroyChildren(*_handRoot);
  item.SetParent(_handRoot.Get());
  game::Reset(item);
  return true;
}

}  // namespace game
