/*
 * Teaches the player to carry goods from a storage shelf to a room that has run out of them.
 * Buying a matching room triggers a ShelfLesson, whose ShowShelf moves the camera from the room to
 * the shelf and then hands over to ShowWays. That loop asks again and again where the player
 * should go next and moves one arrow there, until nothing is missing. What is missing comes from a
 * callback, so other lessons can use the same loop.
 */
#include "features/carrying/ShelfLessons.h"

#include <algorithm>
#include <vector>

#include "hotel/GameSession.h"
#include "hotel/Hotel.h"
#include "hotel/player/CharacterCarryHandler.h"
#include "hotel/player/CharacterItemsHolder.h"
#include "hotel/player/ItemsHoldersInteractionHandler.h"
#include "hotel/player/PlayerCharacter.h"
#include "hotel/player/TargetAmountHolder.h"
#include "hotel/rooms/BaseCabin.h"
#include "hotel/rooms/PoolShelf.h"
#include "hotel/rooms/StorageRoom.h"
#include "hotel/rooms/StorageShelf.h"
#include "hotel/rooms/TrashBin.h"
#include "hotel/tutorial/HotelTutorialState.h"
#include "hotel/tutorial/TutorialStage.h"
#include "hotel/upgrades/BaseUpgrader.h"
#include "hotel/upgrades/UpgradeEvents.h"
#include "hotel/upgrades/Upgraders.h"

namespace game::carrying {

namespace {

constexpr float kBesideShelf = 2;    // metres
constexpr double kItemFlight = 0.5;  // seconds

// The kind of room that uses up the goods, the items that can fill it in order of preference, and
// the hotels in which the lesson is given.
struct Supply {
  UpgradeEventType user = UpgradeEventType::None;
  std::vector<TransferableItemType> items;
  std::vector<HotelId> hotels;
};

engine::Ref<StorageShelf> FindShelf(const Supply& supply) {
  for (const TransferableItemType item : supply.items) {
    // The namespace is needed here, because this overload hides the outer one that takes an item.
    if (const auto shelf = carrying::FindShelf(item)) return shelf;
  }
  return nullptr;
}

/// Where this room has run out of goods, and how many it needs.
Need FindEmpty(const BaseUpgrader& user) {
  Need need;
  for (const BaseCabin* cabin : user.GetNode().GetAllBelow<BaseCabin>()) {
    if (cabin->CurrentState() != BaseCabin::State::OutOfResource) continue;
    // Counts one item for each empty cabin but keeps the first as the target: three empty cabins
    // give the first one's place and an amount of 3.
    if (++need.amount == 1) need.place = cabin->resourceHolder->interactionHandler->GetNode();
  }
  const auto* pool = user.GetNode().GetBelow<PoolShelf>();
  if (pool && pool->CurrentBoxesCount() == 0) {
    // An empty pool replaces whatever the cabins gave.
    need = {pool->interactionHandler->GetNode(), *pool->GetItemsLeft().Find(pool->itemType)};
  }
  return need;
}

/// The player carries enough or all he can, or has left the shelf with what he took.
bool IsLaden(const PlayerCharacter& player, const StorageShelf& shelf, int wanted) {
  const CharacterItemsHolder& hands = *player.carryHandler->holder;
  const auto held = std::ranges::count_if(
      hands.CurrentItems(), [&shelf](const auto& item) { return item && item->ItemType == shelf.itemType; });
  const bool isThere = glm::distance(player.GetNode().Position(), shelf.GetNode().Position()) < kBesideShelf;
  // With 3 wanted, holding 3 is enough anywhere. Holding 1 is enough only if the hands are full or
  // the player has walked away; beside the shelf with room left, he should take more.
  return held >= wanted || (held > 0 && (!isThere || hands.CurrentBoxesCount() >= hands.MaxItemsCount()));
}

void PointAt(TutorialStage& stage, const engine::Node& target) {
  const engine::vec3 place = target.Position();
  stage.RemoveArrows();
  stage.AddArrow({place.x, 0, place.z});
}

/// Leads from the new washroom, vending machine or pool to the shelf with its goods, and back with them.
engine::Task<> ShowShelf(TutorialStage& stage, engine::Ref<HotelTutorialState> lesson, const Supply& supply) {
  // Not checked for null here, because CanLaunch has already required such a room.
  const engine::Ref<BaseUpgrader> user = FindUnlockedRoomOfType(*The<GameSession>().Hotel, supply.user);
  stage.Follow(user->GetNode());
  co_await engine::RealSeconds(1.8);
  const auto shelf = FindShelf(supply);
  if (!shelf) co_return;
  stage.Follow(shelf->GetNode());
  // Runs beside the lesson: the arrows below start at once, while the camera stays on the shelf
  // for two more seconds.
  engine::CallAfter(stage, 2, [&stage] { stage.ToMainCamera(); }).IgnoreTimeScale();
  lesson->SendShown();
  co_await ShowWays(stage, shelf, [user] { return FindEmpty(*user); });
  lesson->SendMainPartCompleted();
}

/// One lesson for each kind: starts when the first washroom, vending machine or pool is bought, and ends once it has
/// been filled.
template <const Supply& supply>
class ShelfLesson : public HotelTutorialState {
  void Initialize() override {
    The<GameEventSystem>().Listener.Add({*this, [this](const IEvent& evt) {
                                           const auto* bought = evt.As<ItemUpgradeEvent>();
                                           const bool isUser = bought && bought->item->upgradeEventType == supply.user;
                                           // The event tells only the kind of room; CanLaunch also
                                           // checks that this hotel is one of those listed.
                                           if (isUser && CanLaunch()) SendTriggered();
                                         }});
  }
  bool CanLaunch() const override {
    const Hotel& hotel = *The<GameSession>().Hotel;
    return std::ranges::find(supply.hotels, hotel.id) != supply.hotels.end() &&
           FindUnlockedRoomOfType(hotel, supply.user);
  }
  /// A player who has already filled everything by himself needs no lesson.
  bool IsFinished() const override {
    // CanLaunch comes first because it guarantees the room that is dereferenced after it. As long
    // as no such room is unlocked, the lesson counts as unfinished.
    return CanLaunch() && !FindEmpty(*FindUnlockedRoomOfType(*The<GameSession>().Hotel, supply.user)).place;
  }
  engine::Task<> Enter(TutorialStage& stage) override { return ShowShelf(stage, *this, supply); }
};

using enum TransferableItemType;

// These are template arguments by reference, so they must be objects at namespace scope and not
// local ones.
const Supply kPaper{UpgradeEventType::Toilet, {ToiletPaper}, {HotelId::Hotel_1}};
// A shelf with cans is preferred; potions are looked for only if there is none.
const Supply kSnacks{UpgradeEventType::Vending, {Can, Potion}, {HotelId::Hotel_2, HotelId::Hotel_Halloween}};
const Supply kTowels{UpgradeEventType::Pool, {Towel}, {HotelId::Hotel_2}};

}  // namespace

engine::Ref<StorageShelf> FindShelf(TransferableItemType item) {
  for (const auto& storage : The<GameSession>().Hotel->storages) {
    for (const auto& shelf : storage->Shelves()) {
      if (shelf && shelf->itemType == item && shelf->IsActive()) return shelf;
    }
  }
  return nullptr;
}

engine::Task<> ShowWays(TutorialStage& stage, engine::Ref<StorageShelf> shelf, std::function<Need()> findNeed) {
  // Gives the target if the player is laden, otherwise a bin if his hands have to be emptied
  // first, otherwise the shelf. With nothing missing the place is null, which ends the loop below.
  const auto findGoal = [=, hotel = The<GameSession>().Hotel]() -> engine::Ref<engine::Node> {
    const Need need = findNeed();
    if (!need.place || IsLaden(*hotel->playerCharacter, *shelf, need.amount)) return need.place;
    const TrashBin* bin = FindBinForFullHands(*hotel);
    return bin ? bin->GetNode() : shelf->interactionHandler->GetNode();
  };
  while (const engine::Ref<engine::Node> goal = findGoal()) {
    PointAt(stage, *goal);
    // Waits for another goal, not for a certain act. With two cabins empty and two items in hand,
    // filling the first moves the arrow to the second, since one item is still enough for one
    // cabin.
    co_await engine::Until([=] { return findGoal() != goal; });
    // Gives items in flight time to arrive before the goal is worked out again.
    co_await engine::Seconds(kItemFlight);
  }
  stage.RemoveArrows();
}

void RegisterShelfLessons() {
  RegisterLesson<ShelfLesson<kPaper>>(TutorialStateNew::ToiletFill);
  RegisterLesson<ShelfLesson<kSnacks>>(TutorialStateNew::VendingServe);
  RegisterLesson<ShelfLesson<kTowels>>(TutorialStateNew::PoolTowelsServe);
}

}  // namespace game::carrying
