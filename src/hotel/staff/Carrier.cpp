/*
 * Drives a worker who fetches goods from shelves and brings them to places that lack them.
 * Whenever he may decide, Evaluate asks the base for targets and moves him between waiting,
 * delivering, collecting and throwing away. This code only walks him about: what he takes or hands
 * over is governed by the two conditions set in Initialize, which read the current state. Targets
 * are booked with the base so that carriers share the work.
 */
#include "hotel/staff/Carrier.h"

#include <algorithm>

#include "hotel/player/CharacterItemsHolder.h"
#include "hotel/player/ItemsHoldersInteractionHandler.h"
#include "hotel/rooms/StorageShelf.h"
#include "hotel/rooms/TrashBin.h"
#include "hotel/staff/WorkerAnimators.h"

namespace game {

void Carrier::Describe(engine::Fields<Carrier>& fields) { fields.Inherit<Worker>().Add<&Carrier::holder>("holder"); }

void Carrier::OnCreated() {
  Worker::OnCreated();
  if (!holder) holder = GetNode().GetBelow<CharacterItemsHolder>(true);
  holder->OnItemsCountUpdated.Add(this, &Carrier::Holder_OnItemsCountUpdated);
}

void Carrier::Initialize(GameSession& gameSession, engine::Node& waitPoint, CarrierBase& carrierBase) {
  Worker::Initialize(gameSession, waitPoint);
  _base = carrierBase;
  holder->Initialize(gameSession);
  holder->AdditemCondition = [this](TransferableItemType type) { return Accepts(type); };
  holder->GiveCondition = [this](ItemsHolderType type) { return GivesTo(type); };
  SetState(ProcessState::Waiting);
}

void Carrier::Holder_OnItemsCountUpdated(int count) {
  // An animator of another kind gives null here and is left alone.
  if (auto* animator = dynamic_cast<SupplierAnimator*>(movement->anim.Get())) animator->SetCarryingState(count > 0);
}

// --- What is in the hands ---

int Carrier::Carried() const { return holder->CurrentBoxesCount(); }

int Carrier::CountOf(TransferableItemType type) const {
  return static_cast<int>(
      std::ranges::count_if(holder->CurrentItems(), [type](const auto& item) { return item->ItemType == type; }));
}

bool Carrier::Accepts(TransferableItemType type) const {
  // Only the first planned type is accepted, because he stands at the shelf for that one. Collect
  // removes it before he walks to the next.
  if (_currentState != ProcessState::Collecting || _targetItems.IsEmpty() || Carried() >= _maxItems) return false;
  const auto& [wanted, amount] = *_targetItems.begin();
  return type == wanted && CountOf(type) < amount;
}

bool Carrier::GivesTo(ItemsHolderType type) const {
  if (_currentState == ProcessState::Throwing) return true;
  // Compared by holder type, not by identity, so another holder of the same type passes this check
  // too.
  return _currentState == ProcessState::FollowingGiveTarget && _target && _target->holderType == type;
}

bool Carrier::HasSomethingFor(const ItemsHolderBase& other) const {
  const auto left = other.GetItemsLeft();
  // One matching item is enough; he needn't carry all that is missing.
  return std::ranges::any_of(left, [this](const auto& item) { return item.second > 0 && CountOf(item.first) > 0; });
}

// --- What to do ---

void Carrier::OnUpdate() {
  if (IsTimeToDecide()) Evaluate();
}

void Carrier::SetState(ProcessState state) {
  _currentState = state;
  // Without a target GivesTo refuses while he delivers, until Deliver picks one, and books it
  // again even if it is the same place.
  _target = nullptr;
  switch (state) {
    case ProcessState::Waiting: GoToCollectionPoint(); break;
    case ProcessState::GoToCollectPoint:
    case ProcessState::Collecting: PlanCollecting(); break;
    case ProcessState::Throwing: WalkTo(*_base->bin); break;
    case ProcessState::FollowingGiveTarget:
    case ProcessState::None: break;
  }
}

void Carrier::Evaluate() {
  // Collecting goes on without a look at the targets, so a plan once begun is finished even if
  // they are gone.
  if (_currentState == ProcessState::Collecting) return Collect();
  // Comes before the check for targets, so that he doesn't go off to wait with full hands. With a
  // limit of 3, he moves on once he holds 2.
  if (_currentState == ProcessState::Throwing && Carried() >= _maxItems) return;
  const Targets targets = _base->TargetsFor(*this);
  if (targets.empty()) {
    // Waiting isn't entered twice, which would send him to the waiting point again at each
    // decision.
    if (_currentState != ProcessState::Waiting) SetState(ProcessState::Waiting);
    return;
  }
  switch (_currentState) {
    case ProcessState::Waiting:
      // Has to come before Deliver, because SetState clears the target that Deliver chooses.
      SetState(ProcessState::FollowingGiveTarget);
      if (Carried() > 0) Deliver(targets);  // at once, before a colleague sets off to fetch the same
      return;
    case ProcessState::FollowingGiveTarget: return Deliver(targets);
    case ProcessState::Throwing: return SetState(ProcessState::GoToCollectPoint);
    case ProcessState::GoToCollectPoint:
      if (movement->agent->HasArrived()) SetState(ProcessState::Collecting);
      return;
    default: return;
  }
}

void Carrier::Deliver(const Targets& targets) {
  const auto next = std::ranges::find_if(targets, [this](const auto& target) { return HasSomethingFor(*target); });
  if (next == targets.end()) {
    // Nothing he holds is wanted. With full hands he couldn't pick up anything else, so he goes to
    // the bin first.
    return SetState(Carried() >= _maxItems ? ProcessState::Throwing : ProcessState::GoToCollectPoint);
  }
  // He is already on his way there and has booked it.
  if (*next == _target) return;
  _target = *next;
  _base->Book(*_target, *this);
  WalkTo(*_target);
}

/// Plans as much as can be carried, for the places that have waited longest; the rest is left to other carriers. Done
/// when he sets off, so that nobody else does for the same places, and again at the shelf: some may have changed.
void Carrier::PlanCollecting() {
  _targetItems.Clear();
  // What he already holds takes up room. With a limit of 4 and 1 in hand, a place that lacks 5 of
  // a type gets min(5, 4 - 1) = 3 planned.
  int planned = Carried();
  for (const auto& target : _base->TargetsFor(*this)) {
    if (planned >= _maxItems) break;
    _base->Book(*target, *this);
    for (const auto& [type, missing] : target->GetItemsLeft()) {
      const int amount = std::min(missing, _maxItems - planned);
      // A type without a shelf is left out, or he would wait for it at a place that doesn't have
      // it.
      if (amount <= 0 || !_base->FindShelf(type)) continue;
      _targetItems[type] += amount;
      planned += amount;
    }
  }
  // With an empty plan he gets no new destination, and Collect turns him back to delivering.
  if (!_targetItems.IsEmpty()) WalkToShelf(_targetItems.begin()->first);
}

void Carrier::Collect() {
  if (!_targetItems.IsEmpty()) {
    // Copied, not bound by reference, since Remove below destroys the entry that `type` comes
    // from.
    const auto [type, amount] = *_targetItems.begin();
    // Stays at the shelf until he has the planned amount or his hands are full.
    if (CountOf(type) < amount && Carried() < _maxItems) return;
    _targetItems.Remove(type);
  }
  if (_targetItems.IsEmpty()) return SetState(ProcessState::FollowingGiveTarget);
  WalkToShelf(_targetItems.begin()->first);
}

void Carrier::WalkToShelf(TransferableItemType type) {
  if (const StorageShelf* shelf = _base->FindShelf(type)) WalkTo(*shelf);
}

void Carrier::WalkTo(const ItemsHolderBase& other) {
  engine::vec3 place = other.interactionHandler->GetNode().Position();
  // Uses the height of his collection point, so that a zone placed higher or lower doesn't change
  // the level he walks to.
  place.y = collectionPoint->Position().y;
  movement->SetDestination(place);
}

}  // namespace game
