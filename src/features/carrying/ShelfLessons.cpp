#include "features/carrying/ShelfLessons.h"

#include <algorithm>
#include <vector>

#include "hotel/GameSession.h"
#include "hotel/Hotel.h"
#include "hotel/player/CharacterCarryHandler.h"
#include "hotel/player/CharacterItemsHolder.h"
#include "hotel/player/PlayerCharacter.h"
#include "hotel/player/ItemsHoldersInteractionHandler.h"
#include "hotel/player/TargetAmountHolder.h"
#include "hotel/rooms/BaseCabin.h"
#include "hotel/rooms/PoolShelf.h"
#include "hotel/rooms/StorageRoom.h"
#include "hotel/rooms/StorageShelf.h"
#include "hotel/tutorial/HotelTutorialState.h"
#include "hotel/tutorial/TutorialStage.h"
#include "hotel/upgrades/BaseUpgrader.h"
#include "hotel/upgrades/UpgradeEvents.h"

namespace game::carrying {

namespace {

struct Supply {
  UpgradeEventType user = UpgradeEventType::None;
  std::vector<TransferableItemType> items;
  std::vector<HotelId> hotels;
};

engine::Ref<StorageShelf> FindShelf(const Supply& supply) {
  for (const TransferableItemType item : supply.items) {
    if (const auto shelf = carrying::FindShelf(item)) return shelf;
  }
  return nullptr;
}

/// Where the guests of this room find nothing any more.
engine::Ref<ItemsHolderBase> FindEmpty(const BaseUpgrader& user) {
  const auto cabins = user.GetNode().GetAllBelow<BaseCabin>();
  const auto cabin = std::ranges::find(cabins, BaseCabin::State::OutOfResource, &BaseCabin::CurrentState);
  if (cabin != cabins.end()) return (*cabin)->resourceHolder;
  auto* pool = user.GetNode().GetBelow<PoolShelf>();
  return pool && pool->CurrentBoxesCount() == 0 ? pool : nullptr;
}

bool Holds(const CharacterItemsHolder& hands, TransferableItemType item) {
  return std::ranges::any_of(hands.CurrentItems(), [item](const auto& held) { return held && held->ItemType == item; });
}

void PointAt(TutorialStage& stage, const engine::Node& target) {
  const engine::vec3 place = target.Position();
  stage.RemoveArrows();
  stage.AddArrow({place.x, 0, place.z});
}

/// With empty hands to the shelf, laden to what has run out, until all is filled.
engine::Task<> ShowWays(TutorialStage& stage, engine::Ref<BaseUpgrader> user, engine::Ref<StorageShelf> shelf) {
  const engine::Ref<CharacterItemsHolder> hands = The<GameSession>().Hotel->playerCharacter->carryHandler->holder;
  const TransferableItemType item = shelf->itemType;
  while (const engine::Ref<ItemsHolderBase> empty = FindEmpty(*user)) {
    const bool isLaden = Holds(*hands, item);
    PointAt(stage, isLaden ? empty->interactionHandler->GetNode() : shelf->GetNode());
    co_await engine::Until([=] { return empty->CurrentBoxesCount() > 0 || Holds(*hands, item) != isLaden; });
  }
}

/// From the thing that was bought to the shelf that fills it, and back with what lay there.
engine::Task<> ShowShelf(TutorialStage& stage, engine::Ref<HotelTutorialState> lesson, const Supply& supply) {
  const engine::Ref<BaseUpgrader> user = The<GameSession>().Hotel->FindUnlockedRoomOfType(supply.user);
  stage.Follow(user->GetNode());
  co_await engine::RealSeconds(1.8);
  const auto shelf = FindShelf(supply);
  if (!shelf) co_return;
  stage.Follow(shelf->GetNode());
  engine::CallAfter(stage, 2, [&stage] { stage.ToMainCamera(); }).IgnoreTimeScale();
  lesson->SendShown();
  co_await ShowWays(stage, user, shelf);
  lesson->SendMainPartCompleted();
}

/// Comes with the first purchase of its kind, and is over once that has what it needs.
template <const Supply& supply>
class ShelfLesson : public HotelTutorialState {
  void Initialize() override {
    The<GameEventSystem>().Listener.Add({*this, [this](const IEvent& evt) {
                                           const auto* bought = evt.As<ItemUpgradeEvent>();
                                           const bool isUser = bought && bought->item->upgradeEventType == supply.user;
                                           if (isUser && CanLaunch()) SendTriggered();
                                         }});
  }
  bool CanLaunch() const override {
    const Hotel& hotel = *The<GameSession>().Hotel;
    return std::ranges::find(supply.hotels, hotel.id) != supply.hotels.end() &&
           hotel.FindUnlockedRoomOfType(supply.user);
  }
  /// Who comes back and has filled everything knows how.
  bool IsFinished() const override {
    return CanLaunch() && !FindEmpty(*The<GameSession>().Hotel->FindUnlockedRoomOfType(supply.user));
  }
  engine::Task<> Enter(TutorialStage& stage) override { return ShowShelf(stage, *this, supply); }
};

using enum TransferableItemType;

const Supply kPaper{UpgradeEventType::Toilet, {ToiletPaper}, {HotelId::Hotel_1}};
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

void RegisterShelfLessons() {
  RegisterLesson<ShelfLesson<kPaper>>(TutorialStateNew::ToiletFill);
  RegisterLesson<ShelfLesson<kSnacks>>(TutorialStateNew::VendingServe);
  RegisterLesson<ShelfLesson<kTowels>>(TutorialStateNew::PoolTowelsServe);
}

}  // namespace game::carrying
