/*
 * Plays two lessons as coroutines that steer the real guest controllers instead of a scripted
 * scene. Initialize triggers a lesson once its conditions hold. Enter then makes the guest or the
 * wish come, takes over camera and popups, and puts up arrows and hints while it waits on the
 * controllers' state. A wait for an event that a forced step may raise is set up before that step,
 * so that the event can't slip by.
 */
#include "hotel/guests/GuestLessons.h"

#include "core/ServiceLocator.h"
#include "hotel/GameSession.h"
#include "hotel/Hotel.h"
#include "hotel/guests/GuestWishesController.h"
#include "hotel/guests/Reception.h"
#include "hotel/guests/VipCustomerController.h"
#include "hotel/hud/HudScreen.h"
#include "hotel/hud/TargetPointer.h"
#include "hotel/hud/TargetPointingControllerUI.h"
#include "hotel/player/ItemsHoldersInteractionHandler.h"
#include "hotel/rooms/StorageShelf.h"
#include "hotel/tutorial/TutorialStage.h"
#include "ui/Feedback.h"
#include "ui/UIController.h"

namespace game {

namespace {

void TakeOverScreen(TutorialStage& stage) {
  The<UIController>().PopupManager().CloseAll();
  stage.SetPopupsAllowed(false);
}

// --- The special guest ---

VipCustomerController* Vips() { return The<GameSession>().Hotel->vipController.Get(); }

engine::Task<> WelcomeVip(TutorialStage& stage, engine::Ref<HotelTutorialState> lesson) {
  const engine::Ref<VipCustomerController> vips = Vips();
  const auto isPast = [vips](VipClientState state) {
    // Relies on the order of the VipClientState values. None counts as past every state, so a wait
    // ends as well when the visit is over; that is why Vip() is checked again after the waits.
    return [vips, state] { return vips->CurrentVipState() == VipClientState::None || vips->CurrentVipState() > state; };
  };
  // Listens from before the guest is sent, so an approach during the camera shots counts too, and
  // the last wait then ends at once.
  const auto approached = stage.Next<PlayerApproachedVipEvent>();
  vips->ForceSendVip();
  co_await engine::Until(isPast(VipClientState::Create));
  co_await engine::RealSeconds(0.5);
  if (!vips->Vip()) co_return;
  TakeOverScreen(stage);
  PlaySound(SoundType::appear_vip_guest);
  stage.Follow(vips->Vip()->GetNode());
  co_await engine::RealSeconds(0.3);
  stage.SetMusicLevel(0.2f);

  co_await engine::Until(isPast(VipClientState::Come));
  if (!vips->Vip()) co_return;
  // IsFinished reads this flag. It is set only after the guest has come, so a visit that broke off
  // earlier doesn't finish the lesson.
  VipCustomerController::WasVipLaunched.Set(true);
  stage.AddArrow(vips->Vip()->zone->GetNode().Position());
  lesson->SendMainPartCompleted();
  co_await engine::RealSeconds(0.5);
  stage.SetMusicLevel(1);
  co_await engine::RealSeconds(0.3);
  stage.ToMainCamera();
  stage.SetPopupsAllowed(true);
  // The player may never walk up to the guest, so the end of his waiting ends the lesson too.
  co_await engine::Until([approached, gone = isPast(VipClientState::Wait)] { return approached.IsSet() || gone(); });
}

// --- The first wish ---

GuestWishesController* Wishes() { return The<GameSession>().Hotel->wishesController.Get(); }

/// Points the hand at the HUD button that shows where to go for the wish.
void PointAtButton(TutorialStage& stage) {
  stage.ShowOnHud([](HudScreen& hud) {
    const auto* button = hud.GetNode().GetBelow<TargetPointingControllerUI>();
    return button ? PressHere(button->GetNode()) : TutorialUIInfo();
  });
}

engine::Task<> ShowGuest(TutorialStage& stage, engine::Ref<Customer> guest) {
  TakeOverScreen(stage);
  stage.Show({.blockTouches = true});
  stage.Follow(guest->GetNode());
  co_await engine::RealSeconds(1.8);
  stage.ToMainCamera();
  co_await engine::RealSeconds(1);
}

/// Shows an arrow over each place on the way, until the guest has his item.
engine::Task<> LeadToGuest(TutorialStage& stage, engine::Ref<GuestWishesController> wishes) {
  // Each pass leads to one place and lasts until the controller names another. With full hands the
  // passes are bin, shelf, guest; with a free hand, shelf, guest.
  while (const engine::Ref<engine::Node> place = wishes->FindNextPlace()) {
    const bool isGuest = place == &wishes->CustomerWithWish()->GetNode();
    stage.AddArrow(place->Position());
    if (isGuest) PointAtButton(stage);
    const auto asked = stage.Next<PlayerClickToTargetPointerEvent>();
    const auto isOver = [wishes, place] { return !wishes || wishes->FindNextPlace() != place.Get(); };
    // At the guest, a click on the button clears the hint early, but the arrow stays until the
    // place changes.
    co_await engine::Until([=] { return isOver() || (isGuest && asked.IsSet()); });
    stage.ClearScreen();
    co_await engine::Until(isOver);
    stage.RemoveArrows();
    // The loop condition calls into the controller, so the loop has to end here if it was
    // destroyed during the wait.
    if (!wishes) co_return;
  }
}

engine::Task<> TeachWish(TutorialStage& stage, engine::Ref<HotelTutorialState> lesson) {
  const engine::Ref<GuestWishesController> wishes = Wishes();
  const auto begun = stage.Next<GuestWishEvent>();
  wishes->ForceSendNextCustomer();
  const GuestWishEvent wish = co_await begun;
  wishes->SetShelfOpen(false);  // so that the player can't take the item before he knows what it is for
  // Covers a lesson that ends before the shelf is opened below. Opening it twice does no harm.
  stage.AtEnd([wishes] {
    if (wishes) wishes->SetShelfOpen(true);
  });
  co_await ShowGuest(stage, wish.client);

  const auto askedWhere = stage.Next<PlayerClickToTargetPointerEvent>();
  stage.AddArrow(wish.targetShelf->interactionHandler->GetNode().Position());
  PointAtButton(stage);
  co_await askedWhere;
  stage.ClearScreen();
  stage.SetPopupsAllowed(true);
  wishes->SetShelfOpen(true);
  lesson->SendMainPartCompleted();

  // LeadToGuest sets its own arrows, and its first place may be the bin instead of this shelf.
  stage.RemoveArrows();
  co_await LeadToGuest(stage, wishes);
}

engine::Task<> WaitForMoment(SpecialGuestServe& lesson) {
  co_await engine::Until([&lesson] { return lesson.CanLaunch(); });
  lesson.SendTriggered();
}

}  // namespace

void VipServe::Initialize() {
  // The conditions may hold already, so they are checked before relying on the event.
  if (CanLaunch()) return SendTriggered();
  if (Vips()) Vips()->OnVipConditionFulfilled.Add({*this, [this] { SendTriggered(); }});
}

bool VipServe::IsFinished() const { return VipCustomerController::WasVipLaunched.Get(); }
bool VipServe::CanLaunch() const { return Vips() && Vips()->CanShowVip(); }
engine::Task<> VipServe::Enter(TutorialStage& stage) { return WelcomeVip(stage, *this); }

void SpecialGuestServe::Initialize() { WaitForMoment(*this).Detach(); }

/// Not while a special guest is here: his time would run out during the lesson.
bool SpecialGuestServe::CanLaunch() const {
  const Reception* desk = The<GameSession>().Hotel->reseption.Get();
  const bool hasVip = Vips() && Vips()->CurrentVipState() != VipClientState::None;
  return Wishes() && Wishes()->CanShowWish() && Wishes()->HasShelf() && !hasVip && desk && desk->HasFreeApartment() &&
         desk->HasConcierges();
}
engine::Task<> SpecialGuestServe::Enter(TutorialStage& stage) { return TeachWish(stage, *this); }

}  // namespace game
