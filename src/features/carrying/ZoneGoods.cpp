/*
 * Starts and runs the lessons on wings whose next level costs goods. Both lesson classes look for
 * a wing already on sale when they initialize and then listen for one being revealed.
 * IsTaughtInFull divides the players: those in the full group see the way to the goods first and
 * get the popup after buying the wing, while the others get the popup as soon as such a wing is
 * there. Register also adds the shelf lessons, whose arrows ShowWay reuses.
 */
#include <algorithm>

#include "economy/balance/TessomGameConfig.h"
#include "features/carrying/ShelfLessons.h"
#include "hotel/Feature.h"
#include "hotel/GameSession.h"
#include "hotel/Hotel.h"
#include "hotel/player/ItemsHoldersInteractionHandler.h"
#include "hotel/rooms/StorageRoom.h"
#include "hotel/rooms/StorageShelf.h"
#include "hotel/tutorial/HotelTutorialState.h"
#include "hotel/tutorial/TutorialService.h"
#include "hotel/tutorial/TutorialStage.h"
#include "hotel/upgrades/BaseUpgrader.h"
#include "hotel/upgrades/ResourcesPriceDiscountHandler.h"
#include "hotel/upgrades/UpgradeEvents.h"
#include "ui/ExplainingPopup.h"

/// Two lessons about wings that cost goods: where the goods come from, and that gems can pay in their place. Players
/// who had passed the first levels before wings cost goods get only the second lesson, which then also shows them the
/// wing.
namespace game::carrying {
namespace {

using Reports = TutorialEventsListener;

// Carries no data; the type alone links the call of Ask to the popup registered below.
struct ExplainZoneGoods {};

// True if no hotel has the discount on base resources. One hotel in that list is enough to put the
// player in the group that gets only the second lesson.
bool IsTaughtInFull() { return ResourcesZoneUnlockSharedSaves::GetHotelsWithBaseResourcesDiscount().empty(); }
bool AreGoodsAsked() { return Remote().enableResourcesZoneUnlock == 1; }

void Report(Reports::TutorialStates step) {
  The<TutorialService>().EventsListener().TrackNewState(Reports::TutorialType::Zone_Unlock, step);
}

bool AsksForGoods(const BaseUpgrader& zone) {
  // There may be no next cost at all, so it is tested before it is read.
  const auto cost = zone.NextUpgradeCost();
  return zone.upgradeEventType == UpgradeEventType::Zone && cost && !cost->IsZeroResources();
}

engine::Ref<BaseUpgrader> RevealedZone(const IEvent& evt) {
  const auto* revealed = evt.As<ItemUpgradeUnlockedEvent>();
  return revealed && revealed->upgrader && AsksForGoods(*revealed->upgrader) ? revealed->upgrader : nullptr;
}

// Catches a wing that was revealed before the lessons began to listen, for which no event will
// come any more.
engine::Ref<BaseUpgrader> FindZoneForSale() {
  const auto& objects = The<GameSession>().Hotel->UpgradableObjects;
  const auto found = std::ranges::find_if(
      objects, [](const auto& upgrader) { return upgrader->CanUpgrade() && AsksForGoods(*upgrader); });
  return found == objects.end() ? nullptr : *found;
}

// --- Where goods come from ---

engine::Task<> ShowWay(TutorialStage& stage, engine::Ref<HotelTutorialState> lesson, engine::Ref<BaseUpgrader> zone) {
  The<UIController>().PopupManager().CloseAll();
  // Popups stay off during the camera trip and must be allowed again once it is over.
  stage.SetPopupsAllowed(false);
  Report(Reports::TutorialStates::zone_tutorial_started);
  const int level = zone->Level();  // the player may buy the next level while the lesson runs
  // Only the first kind of goods in the price is taught, here and in findNeed below.
  const TransferableItemType item = zone->NextUpgradeCost()->transferItems.front().type;
  const engine::Ref<StorageShelf> shelf = FindShelf(item);
  stage.Follow(*zone->ActiveZoneCachedTransform(), true);
  co_await engine::RealSeconds(1.8);
  // Without a shelf the camera returns from the wing directly, and no arrows follow.
  if (shelf) {
    stage.Follow(shelf->GetNode());
    co_await engine::RealSeconds(0.5);
    const engine::vec3 place = shelf->interactionHandler->GetNode().Position();
    stage.AddArrow({place.x, 0, place.z});
    co_await engine::RealSeconds(1.2);
  }
  stage.ToMainCamera();
  stage.SetPopupsAllowed(true);
  lesson->SendMainPartCompleted();  // counts as taught from here on, even if the player quits now
  const auto findNeed = [zone, level]() -> Need {
    // The cost is read anew on each call, so the amount follows the price as it stands. Once the
    // level has changed the cost isn't touched: it would belong to the next level, or not exist.
    // The empty need then ends ShowWays.
    const int missing = zone->Level() == level ? zone->NextUpgradeCost()->transferItems.front().value : 0;
    return missing > 0 ? Need{*zone->ActiveZoneCachedTransform(), missing} : Need{};
  };
  if (shelf) co_await ShowWays(stage, shelf, findNeed);
}

class ResourceZoneUnlockShowTutorial : public HotelTutorialState {
 public:
  void Initialize() override {
    if (!AreGoodsAsked()) return;
    _zone = FindZoneForSale();
    if (_zone) SendTriggered();
    The<GameEventSystem>().Listener.Add({*this, [this](const IEvent& evt) { Hear(evt); }});
  }
  // Players outside the full group count as done with this lesson, which leaves them the second
  // one.
  bool IsFinished() const override { return !IsTaughtInFull(); }
  // The wing is checked again, because it may have been bought since it was remembered.
  bool CanLaunch() const override { return AreGoodsAsked() && _zone && AsksForGoods(*_zone); }
  engine::Task<> Enter(TutorialStage& stage) override { return ShowWay(stage, *this, _zone); }

 private:
  void Hear(const IEvent& evt) {
    if (const auto zone = RevealedZone(evt)) {
      // A wing revealed later replaces the remembered one, unlike in the second lesson, which
      // keeps its first.
      _zone = zone;
      SendTriggered();
    }
    const auto* bought = evt.As<ItemUpgradeEvent>();
    // Buying the wing without the lesson makes it pointless, so it is finished. While it is being
    // taught, ShowWay notices the new level and ends by itself.
    if (_zone && bought && bought->item == _zone && !IsTeaching()) SendFinished();
  }

  engine::Ref<BaseUpgrader> _zone;
};

// --- What else pays for them ---

engine::Task<> Explain(TutorialStage& stage, engine::Ref<HotelTutorialState> lesson, engine::Ref<BaseUpgrader> zone) {
  The<UIController>().PopupManager().CloseAll();
  stage.SetPopupsAllowed(false);
  // The full group has just bought the wing and knows where it is; the others are led to it first.
  if (IsTaughtInFull()) {
    Report(Reports::TutorialStates::zone_unlock);
  } else {
    Report(Reports::TutorialStates::zone_tutorial_started);
    stage.Follow(*zone->ActiveZoneCachedTransform(), true);
    co_await engine::RealSeconds(0.5);
    stage.AddArrow(zone->ActiveZoneCachedTransform()->Position());
    co_await engine::RealSeconds(1.2);
    stage.ToMainCamera();
    co_await engine::RealSeconds(0.5);
  }
  stage.SetPopupsAllowed(true);
  const auto read = Ask(ExplainZoneGoods());
  Report(Reports::TutorialStates::info_shown);
  // Sent before the answer is awaited, so the lesson counts even if the player quits with the
  // popup open.
  lesson->SendMainPartCompleted();
  co_await read;
}

class ResourceZoneUnlockPopupShowTutorial : public HotelTutorialState {
 public:
  void Initialize() override {
    if (!AreGoodsAsked()) return;
    _zone = FindZoneForSale();
    // The full group isn't triggered here, since its popup waits for the purchase.
    if (_zone && !IsTaughtInFull()) SendTriggered();
    The<GameEventSystem>().Listener.Add({*this, [this](const IEvent& evt) { Hear(evt); }});
  }
  bool CanLaunch() const override { return AreGoodsAsked() && _zone && (_wasBought || !IsTaughtInFull()); }
  engine::Task<> Enter(TutorialStage& stage) override { return Explain(stage, *this, _zone); }

 private:
  void Hear(const IEvent& evt) {
    const auto* bought = evt.As<ItemUpgradeEvent>();
    // Only the remembered wing counts; buying another one doesn't start the popup.
    if (_zone && bought && bought->item == _zone && IsTaughtInFull()) {
      _wasBought = true;
      SendTriggered();
    }
    // Keeps the first wing, so later ones neither replace it nor trigger again.
    if (_zone) return;
    _zone = RevealedZone(evt);
    if (_zone && !IsTaughtInFull()) SendTriggered();
  }

  engine::Ref<BaseUpgrader> _zone;
  bool _wasBought = false;
};

}  // namespace

void Register(Feature&) {
  RegisterShelfLessons();
  RegisterLesson<ResourceZoneUnlockShowTutorial>(TutorialStateNew::ResourceZoneUnlockShowTutorial);
  RegisterLesson<ResourceZoneUnlockPopupShowTutorial>(TutorialStateNew::ResourceZoneUnlockPopupShowTutorial);
  RegisterPopup<ExplainingPopup<ExplainZoneGoods>>("ZoneUnlockResourcesTutorialPopup", "Popups/ZoneGoodsLesson");
}

}  // namespace game::carrying
