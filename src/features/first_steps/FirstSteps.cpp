/*
 * Runs four tutorial lessons, each a small class that decides whether it applies and hands its
 * work to a coroutine from Enter. The coroutines ask the stage for an event before they start
 * anything that takes time, and await it later, so a quick player cannot get ahead of them. Camera
 * trips, arrows and hints run detached beside that wait. FirstRoom is the shared landmark: whether
 * it is unlocked decides which lessons are still needed.
 */
#include <algorithm>

#include "core/ServiceLocator.h"
#include "economy/balance/TessomGameConfig.h"
#include "economy/progress/GameData.h"
#include "hotel/Events.h"
#include "hotel/Feature.h"
#include "hotel/GameSession.h"
#include "hotel/Hotel.h"
#include "hotel/SpecialHotelsService.h"
#include "hotel/guests/Customer.h"
#include "hotel/guests/Reception.h"
#include "hotel/hud/HudScreen.h"
#include "hotel/player/PlayerCharacter.h"
#include "hotel/rooms/Apartment.h"
#include "hotel/rooms/Room.h"
#include "hotel/tutorial/HotelTutorialState.h"
#include "hotel/tutorial/TutorialHotelRootsHelper.h"
#include "hotel/tutorial/TutorialService.h"
#include "hotel/tutorial/TutorialStage.h"
#include "hotel/upgrades/BaseUpgrader.h"
#include "hotel/upgrades/UnlockZone.h"
#include "hotel/upgrades/UpgradeEvents.h"
#include "hotel/upgrades/UpgraderLockStateHandler.h"
#include "ui/UIController.h"

/// The first minutes in the first hotel: serve a guest, clean his room, buy another room, serve the next guest. And the
/// welcome in the second hotel.
namespace game::first_steps {
namespace {

constexpr int kOn = 1;

Hotel& OpenHotel() { return *The<GameSession>().Hotel; }

/// The first room that the player unlocks.
BaseUpgrader* FirstRoom() {
  // Null if the hotel has no helper node or the helper names no room, so callers must check it or
  // rely on a CanLaunch that did.
  const auto* places = OpenHotel().GetNode().GetBelow<TutorialHotelRootsHelper>();
  return places ? places->firstUnlockRoom.Get() : nullptr;
}

class FirstStep : public HotelTutorialState {
 public:
  bool CanLaunch() const override { return OpenHotel().id == HotelId::Hotel_1; }
  /// A player who comes back with a room bought needs none of these lessons.
  bool IsFinished() const override {
    // Outside Hotel_1 the lesson counts as finished. Inside it, a hotel without a first room
    // leaves the lesson unfinished, unless the debug setting ends it.
    const BaseUpgrader* room = FirstRoom();
    return !CanLaunch() || Remote().specialOffersDebugOn == kOn || (room && room->IsUnlocked());
  }
};

// --- The first guest ---

void SetHandShown(bool isShown) {
  if (auto* hud = HudScreen::FindOpen()) hud->SetFingerTutorialState(isShown, false);
}

void PointAtDesk(TutorialStage& stage) {
  const engine::Ref<Reception> desk = OpenHotel().reseption;
  stage.AddArrow(desk->zone->GetNode().Position());
  desk->SetZoneBounce(true);
  // The desk is held by a Ref and tested again, because it may be gone by the time the stage ends.
  stage.AtEnd([desk] {
    if (desk) desk->SetZoneBounce(false);
  });
}

engine::Task<> AwaitGuest(TutorialStage& stage) {
  // If a guest has already been at the desk, his event has passed and waiting for the next one
  // could hold back the hint, so the wait is skipped.
  if (!OpenHotel().reseption->HasHadGuest()) co_await stage.Next<CustomerAtReception>();
  SetHandShown(true);
  PointAtDesk(stage);
}

/// One arrow at a time: three of them would hide the room.
void PointAtNearest(TutorialStage& stage, const std::vector<engine::Ref<CleaningZone>>& spots) {
  // The old arrow goes first, even when no spot is left: min_element then returns end() and no new
  // arrow is added.
  stage.RemoveArrows();
  const engine::vec3 from = OpenHotel().playerCharacter->GetNode().Position();
  const auto nearest = std::ranges::min_element(
      spots, {}, [from](const auto& spot) { return glm::distance(from, spot->TargetPoint()); });
  if (nearest != spots.end()) stage.AddArrow((*nearest)->TargetPoint());
}

engine::Task<> MarkDirt(TutorialStage& stage, engine::Ref<Apartment> room) {
  stage.Follow(room->GetNode());
  std::vector<engine::Ref<CleaningZone>> spots = room->GetCleaningZones();
  PointAtNearest(stage, spots);
  // The camera shows the room for two seconds and goes back while the loop below is already
  // listening for cleaned spots.
  engine::CallAfter(stage, 2, [&stage] { stage.ToMainCamera(); }).IgnoreTimeScale();
  while (!spots.empty()) {
    const ClearedZoneEvent cleared = co_await stage.Next<ClearedZoneEvent>();
    // The event may concern a zone that is not in this room's list; then nothing is erased and the
    // wait goes on. With three spots, the arrows reported after each cleaning are 2, 1 and 0.
    if (std::erase(spots, cleared.Zone) == 0) continue;
    PointAtNearest(stage, spots);
    The<TutorialService>().EventsListener().TrackTutorialArrows(static_cast<int>(spots.size()));
  }
}

engine::Task<> ServeFirstGuest(TutorialStage& stage, engine::Ref<HotelTutorialState> lesson) {
  // All three events are requested up front. The guest could leave, or the room be cleaned, while
  // the code is still waiting for something earlier, and a later request would miss that.
  const auto served = stage.Next<ServeCustomerCompleteEvent>();
  const auto left = stage.Next<CustomerLeaveRoomEvent>();
  const auto cleaned = stage.Next<ApartmentIsFree>();
  AwaitGuest(stage).Detach();

  const engine::Ref<Customer> guest = (co_await served).customer;
  // Takes down what AwaitGuest put up. The end of the stage would stop the bounce too, but only
  // after the room has been cleaned.
  SetHandShown(false);
  stage.RemoveArrows();
  OpenHotel().reseption->SetZoneBounce(false);
  stage.Follow(guest->GetNode());
  lesson->SendMainPartCompleted();

  // The guest may disappear without an event for leaving a room. Watching his Ref as well keeps
  // the lesson from waiting forever; it then ends without the cleaning part.
  co_await engine::Until([left, guest] { return left.IsSet() || !guest; });
  if (left.IsSet()) {
    MarkDirt(stage, left.Value().apart).Detach();
    co_await cleaned;
  }
}

class FirstCustomerServe : public FirstStep {
  engine::Task<> Enter(TutorialStage& stage) override { return ServeFirstGuest(stage, *this); }
};

// --- The first room ---

engine::Task<> ShowRoom(TutorialStage& stage, engine::Ref<UnlockZone> zone) {
  // The tour takes three seconds of real time: 1 before the camera moves, 0.8 until the arrow and
  // the tag appear, and 1.2 before the camera returns.
  co_await engine::RealSeconds(1);
  stage.Follow(zone->GetNode());
  co_await engine::RealSeconds(0.8);
  stage.AddArrow(zone->GetNode().Position());
  zone->Show(false);
  co_await engine::RealSeconds(1.2);
  stage.ToMainCamera();
}

engine::Task<> SellRoom(TutorialStage& stage, engine::Ref<HotelTutorialState> lesson) {
  // Requested before the tour, which runs detached, so a purchase made during those three seconds
  // still completes the lesson. Without a room or a zone the tour is skipped and only the purchase
  // is awaited.
  const auto bought = stage.Next<ItemUpgradeEvent>();
  if (FirstRoom() && FirstRoom()->activateZone) ShowRoom(stage, FirstRoom()->activateZone).Detach();
  co_await bought;
  lesson->SendMainPartCompleted();
}

void SetTagsShown(bool areShown) {
  for (const auto& upgrader : OpenHotel().UpgradableObjects) {
    // Objects without a zone handler have no tag to switch and are passed over.
    if (auto* zones = upgrader->ZonesStateHandler()) zones->ForceHideShowActiveZone(areShown);
  }
}

/// Hides all price tags until the player has been shown that of the first room, and then shows only that one: otherwise
/// his first money would go to a tag on which he happened to stand.
class BuyNewRoom : public FirstStep {
  void Initialize() override {
    // Without a first room no tag could be brought back by the tour, so none is hidden.
    if (FirstRoom()) SetTagsShown(false);
  }
  void Deinitialize(bool) override {
    // The argument is ignored: the tags come back whether or not the lesson was completed, or the
    // player could buy nothing more.
    if (CanLaunch() && FirstRoom()) SetTagsShown(true);
  }
  engine::Task<> Enter(TutorialStage& stage) override { return SellRoom(stage, *this); }
};

// --- The next guest ---

engine::Task<> ServeSecondGuest(TutorialStage& stage, engine::Ref<HotelTutorialState> lesson) {
  // Requested before the pause, so that a guest served within those 0.7 seconds counts.
  const auto served = stage.Next<ServeCustomerCompleteEvent>();
  co_await engine::RealSeconds(0.7);
  PointAtDesk(stage);
  stage.Follow(OpenHotel().reseption->zone->GetNode());
  engine::CallAfter(stage, 2, [&stage] { stage.ToMainCamera(); }).IgnoreTimeScale();
  // The main part is reported as soon as the desk has been pointed out; the stage itself stays
  // open, with its arrow, until the guest is served.
  lesson->SendMainPartCompleted();
  co_await served;
}

class SecondCustomerServe : public FirstStep {
  engine::Task<> Enter(TutorialStage& stage) override { return ServeSecondGuest(stage, *this); }
};

// --- The second hotel ---

void GiveFirstRoom() {
  // Both Welcome and Deinitialize may come here, and the check keeps the second call from
  // unlocking again. The first room must exist, and its linked object must be a Room, or the cast
  // throws.
  if (!FirstRoom()->IsUnlocked()) dynamic_cast<Room&>(*FirstRoom()->LinkedObject()).ForceUnlock();
}

engine::Task<> Welcome(TutorialStage& stage, engine::Ref<HotelTutorialState> lesson) {
  // Popups are barred before the open ones are closed, so that none covers the tour. The tour
  // shows the entrance for 2.6 seconds and the room for 1.2, unlocks it in view, and stays 2
  // seconds more.
  stage.SetPopupsAllowed(false);
  The<UIController>().PopupManager().CloseAll();
  The<TutorialService>().EventsListener().TrackNewHotel();
  stage.Follow(*OpenHotel().tutorialEntrance);
  co_await engine::RealSeconds(2.6);
  stage.ToMainCamera();
  stage.Follow(FirstRoom()->GetNode());
  co_await engine::RealSeconds(1.2);
  GiveFirstRoom();
  lesson->SendMainPartCompleted();
  co_await engine::RealSeconds(2);
}

/// The second hotel's first room is a gift. A player who misses the camera's tour gets the room all the same.
class SecondHotelShow : public HotelTutorialState {
  bool CanLaunch() const override {
    return OpenHotel().id == HotelId::Hotel_2 && The<GameData>().GetHotelPrestige(HotelId::Hotel_2) == 0 &&
           FirstRoom() && !FirstRoom()->IsUnlocked();
  }
  bool IsFinished() const override {
    // In Hotel_2 the room decides. Hotel_1 comes before this lesson, and a special hotel says
    // nothing about it, so both leave it unfinished; any other hotel means that the player is past
    // it.
    const HotelId hotel = OpenHotel().id;
    if (hotel == HotelId::Hotel_2) return FirstRoom() && FirstRoom()->IsUnlocked();
    return hotel != HotelId::Hotel_1 && !The<SpecialHotelsService>().Data().IsSpecialHotel(hotel);
  }
  void Initialize() override {
    if (!CanLaunch()) return;
    // The tag is hidden at once, so that the player does not pay for a room he is about to be
    // given.
    FirstRoom()->ZonesStateHandler()->ForceHideShowActiveZone(false);
    SendTriggered();
  }
  void Deinitialize(bool completed) override {
    // CanLaunch requires the room to be locked, so this acts only when the lesson was completed
    // without Welcome reaching its gift.
    if (completed && CanLaunch()) GiveFirstRoom();
  }
  engine::Task<> Enter(TutorialStage& stage) override { return Welcome(stage, *this); }
};

}  // namespace

void Register(Feature&) {
  RegisterLesson<FirstCustomerServe>(TutorialStateNew::FirstCustomerServe);
  RegisterLesson<BuyNewRoom>(TutorialStateNew::BuyNewRoom);
  RegisterLesson<SecondCustomerServe>(TutorialStateNew::SecondCustomerServe);
  RegisterLesson<SecondHotelShow>(TutorialStateNew::SecondHotelShow);
}

}  // namespace game::first_steps
