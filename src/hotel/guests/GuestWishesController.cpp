/*
 * Carries a single wish from the choice of a shelf to the payment. Initialize gathers the shelves
 * and settles whether wishes are unlocked; OnUpdate then counts the time that HasWish checks,
 * along with a random draw. RunWish is the path of a wish: it begins it, waits until the guest's
 * holder is filled, pays, and frees the controller for the next one. _customerWithWish is set for
 * that whole time, _targetShelf only until the item is handed over, and FindNextPlace tells the
 * player's next step from both.
 */
#include "hotel/guests/GuestWishesController.h"

#include <algorithm>

#include "core/Collections.h"
#include "core/GameEventSystem.h"
#include "core/ItemDisabler.h"
#include "core/ServiceLocator.h"
#include "economy/Wallet.h"
#include "economy/balance/ItemsTransferData.h"
#include "economy/balance/RemoteData.h"
#include "economy/balance/TessomGameConfig.h"
#include "economy/progress/CostsAndRewards.h"
#include "economy/progress/GameData.h"
#include "engine/App.h"
#include "engine/camera/Camera.h"
#include "hotel/GameSession.h"
#include "hotel/Hotel.h"
#include "hotel/guests/Customer.h"
#include "hotel/guests/OrderBubble.h"
#include "hotel/hud/TargetPointer.h"
#include "hotel/money/Bills.h"
#include "hotel/player/CharacterCarryHandler.h"
#include "hotel/player/ItemsHoldersInteractionHandler.h"
#include "hotel/player/Orienting.h"
#include "hotel/player/PlayerCharacter.h"
#include "hotel/player/TargetAmountHolder.h"
#include "hotel/rooms/StorageShelf.h"
#include "hotel/rooms/TrashBin.h"
#include "hotel/tutorial/TutorialService.h"
#include "hotel/upgrades/UpgradeEvents.h"
#include "ui/Feedback.h"

namespace game {

namespace {

constexpr float kBubbleHeight = 2.3f;

/// What a guest shows while he has a wish: a bubble with the item's icon, and a holder that accepts one such item. Both
/// vanish with this object.
class Request {
 public:
  Request(GameSession& session, Customer& customer, TransferableItemType wished) : _customer(customer) {
    engine::Assets& assets = engine::App::Get().assets;
    _hand = assets.Clone(*assets.ReadPrefab("Hotel/WishHand"), customer.GetNode()).Need<TargetAmountHolder>();
    _hand->SetTargetItems(OrderBubble::Order{{wished, 1}});
    _hand->Initialize(session);
    _bubble = assets.Clone(*assets.ReadPrefab("Bubbles/Order"), customer.GetNode()).Need<OrderBubble>();
    _bubble->GetNode().SetLocalPosition(engine::kUp * kBubbleHeight);
    _bubble->Initialize({{wished, 1}});
    if (session.Hotel->worldCamera) AddFollowing(_bubble->GetNode(), session.Hotel->worldCamera->GetNode(), false);
    customer.SetWaving(true);
  }
  // A copy would stop the waving and destroy the hand a second time.
  Request(const Request&) = delete;
  ~Request() {
    // The hand and the bubble hang below the guest's node, so nothing is left to undo once he is
    // destroyed.
    if (!_customer) return;
    _customer->SetWaving(false);
    _bubble->Deinitialize();
    engine::Destroy(_hand->GetNode());
  }
  engine::Task<> Fulfilled() const {
    // A destroyed hand ends the wait too, so a guest who vanishes can't block wishes for good. The
    // caller has to check which of the two happened.
    co_await engine::Until([hand = _hand] { return !hand || hand->IsFilled(); });
  }

 private:
  engine::Ref<Customer> _customer;
  engine::Ref<TargetAmountHolder> _hand;
  engine::Ref<OrderBubble> _bubble;
};

}  // namespace

void GuestWishesController::Describe(engine::Fields<GuestWishesController>& fields) {
  fields.Add<&GuestWishesController::possibleWishItems>("possibleWishItems");
  fields.Add<&GuestWishesController::wishAppearCondition>("wishAppearCondition");
}

void GuestWishesController::Initialize(GameSession& session) {
  _session = session;
  const bool isEnabled = Remote().areGuestsWishesEnabled != 0;
  for (StorageShelf* shelf : session.Hotel->GetNode().GetAllBelow<StorageShelf>(true)) {
    if (!Contains(possibleWishItems, shelf->itemType)) continue;
    if (!isEnabled) {
      if (auto* disabler = shelf->GetNode().GetAbove<ItemDisabler>())
        Destroy(*disabler);  // it would show the shelf later
      shelf->GetNode().SetActive(false);
      continue;
    }
    shelf->Initialize(session);
    // Shelves stay closed to the player until BeginWish opens the one that is wished from.
    shelf->interactionHandler->GetNode().SetActive(false);
    _shelves.emplace_back(shelf);
  }
  if (!isEnabled) return;
  const auto* lessons = ServiceLocator<TutorialService>::Get();
  // Until the lesson is completed OnUpdate doesn't count, so the first wish is left to
  // ForceSendNextCustomer. Without a tutorial service the lesson counts as completed.
  _wasTutorialCompleted = !lessons || lessons->WasTutorialCompleted(TutorialStateNew::SpecialGuestServe);
  const bool isKnown = The<GameData>().GetHotelPrestige(session.hotel) > 0;
  if (isKnown) PutUpShelves();
  if (isKnown || !wishAppearCondition) return Unlock();
  wishAppearCondition->Initialize();
  if (wishAppearCondition->IsTrue()) return Unlock();
  wishAppearCondition->OnConditionFullfiled.Add({*this, [this](ICondition&) {
                                                   // Unlocking a second time would set the countdown to
                                                   // 0, and during a wish that would start it too
                                                   // early.
                                                   if (_canShowWish) return;
                                                   Unlock();
                                                   OnWishUnlocked.Raise();
                                                 }});
}

void GuestWishesController::Unlock() {
  _canShowWish = true;
  // Leaving the negative range is what lets OnUpdate count.
  _customerSendCooldown = 0;
}

/// Shows the shelves at once, whatever their `ItemDisabler` waits for.
void GuestWishesController::PutUpShelves() {
  for (const auto& shelf : _shelves) {
    auto* disabler = shelf->GetNode().GetAbove<ItemDisabler>();
    if (!disabler) continue;
    disabler->rootForDisable->SetActive(true);
    Destroy(*disabler);
  }
}

void GuestWishesController::OnDisabled() {
  if (wishAppearCondition && _session) wishAppearCondition->Deinitialize();
}

void GuestWishesController::OnUpdate() {
  if (_canShowWish && _wasTutorialCompleted && _customerSendCooldown >= 0) {
    _customerSendCooldown += engine::App::Get().time.delta;
  }
}

void GuestWishesController::ForceSendNextCustomer() {
  _wasTutorialCompleted = true;
  // Stays set until a wish begins, so the request isn't lost if the next guest comes while no
  // shelf is open.
  _shouldSendCustomerForce = true;
}

// --- A wish ---

std::vector<engine::Ref<StorageShelf>> GuestWishesController::ActiveShelves() const {
  std::vector<engine::Ref<StorageShelf>> active;
  std::ranges::copy_if(_shelves, std::back_inserter(active),
                       [](const auto& shelf) { return shelf && shelf->GetNode().IsActive(); });
  return active;
}

bool GuestWishesController::HasWish() const {
  if (!IsFree() || !HasShelf()) return false;
  // A forced wish skips the countdown and the draw, but still needs a free controller and an open
  // shelf.
  if (_shouldSendCustomerForce) return true;
  const RemoteData& balance = The<RemoteData>();
  // With a countdown of 60 and a probability of 0.25, a guest at 59 seconds gets no wish, and from
  // 60 on about one in four does. A failed draw doesn't reset the time, so the next guest draws
  // again.
  return _customerSendCooldown >= static_cast<float>(balance.nextWishCountdown) &&
         engine::App::Get().random.Range(0.0f, 1.0f) <= balance.guestWishProbability;
}

engine::Task<> GuestWishesController::RunWish(engine::Ref<Customer> customer) {
  if (!customer || !HasWish()) co_return;
  BeginWish(*customer);
  {
    // The block ends the request before the payment, so the hand goes and the bubble starts to
    // shrink first.
    const Request request(*_session, *customer, _wishedType);
    co_await request.Fulfilled();
    // Has to come before the target is cleared, because SetShelfOpen finds the shelf through it.
    SetShelfOpen(false);
    _targetShelf = nullptr;
    if (customer) {
      The<GameEventSystem>().Emit(GuestWishEvent{false, _wishedType, nullptr, customer});
      co_await engine::Seconds(0.4);
    }
  }
  // Checked again, since the guest may have been destroyed during the pause.
  if (customer) Pay(*customer);
  _customerSendCooldown = 0;
  // Takes the guest from _customerWithWish, so that is cleared only afterwards.
  Announce(false);
  _customerWithWish = nullptr;
  if (customer) co_await engine::Seconds(1);
}

void GuestWishesController::BeginWish(Customer& customer) {
  _shouldSendCustomerForce = false;
  _customerSendCooldown = -1;
  _customerWithWish = customer;
  const auto shelves = ActiveShelves();
  // HasWish has made sure that the list isn't empty. The draw is among shelves, not items: with
  // two shelves of one item and one of another, the first item comes up twice as often.
  _targetShelf = shelves[engine::App::Get().random.Range(0, static_cast<int>(shelves.size()))];
  _wishedType = _targetShelf->itemType;
  customer.SetStay(CustomerStay::HasWish);
  // Comes before the event, because the lesson closes the shelf again when it hears of the wish.
  SetShelfOpen(true);
  Announce(true);
  PlaySound(SoundType::appear_new_bonus);
  The<GameEventSystem>().Emit(GuestWishEvent{true, _wishedType, _targetShelf, customer});
}

void GuestWishesController::SetShelfOpen(bool isOpen) {
  if (_targetShelf) _targetShelf->interactionHandler->GetNode().SetActive(isOpen);
}

/// Shows or removes the HUD button for the wish. Its first click shows the guest and the next place to go, later ones
/// only that place.
void GuestWishesController::Announce(bool isShown) {
  UITargetStateChangedEvent news{.isShown = isShown};
  if (_customerWithWish) news.followTarget = _customerWithWish->GetNode();
  if (isShown) {
    news.sprite = The<ItemsTransferData>().GetItemIcon(_wishedType);
    news.clickAction = [self = engine::Ref(this)](const TargetPointerData& data) {
      // The HUD holds this action, so it must not count on the controller being alive.
      if (self) self->ShowWish(data);
    };
  }
  The<GameEventSystem>().Emit(news);
}

void GuestWishesController::ShowWish(const TargetPointerData& player) const {
  const auto show = [](engine::Node& target) {
    The<GameEventSystem>().Emit(SimpleShowEvent{.target = target, .canBeQueued = true});
  };
  engine::Node* next = FindNextPlace();
  if (!next) return;
  // Skipped when the guest himself is the next place, or he would be shown twice. Otherwise the
  // second event can queue behind this one.
  if (player.IsFirstClick && next != &_customerWithWish->GetNode()) show(_customerWithWish->GetNode());
  show(*next);
}

engine::Node* GuestWishesController::FindNextPlace() const {
  if (!_customerWithWish) return nullptr;
  const Hotel& hotel = *_session->Hotel;
  const bool hasThing = hotel.playerCharacter->carryHandler->ItemsInHands().Contains(_wishedType);
  // The item comes before the check for full hands, or a player who carries it could be sent to
  // the bin. Without a target shelf the guest has just got the item, and he remains the place
  // until the wish is over.
  if (hasThing || !_targetShelf) return &_customerWithWish->GetNode();
  const TrashBin* bin = FindBinForFullHands(hotel);
  return bin ? &bin->GetNode() : &_targetShelf->interactionHandler->GetNode();
}

void GuestWishesController::Pay(const Customer& customer) const {
  constexpr int kBills = 6;
  const engine::vec3 head = customer.GetNode().Position() + engine::kUp;
  _session->Hotel->bills->DropFixedMoney({.price = GetGuestReward(),
                                          .from = head,
                                          .source = MoneySourceTarget::Guest_Wish,
                                          .collectDelay = 0.5f,
                                          .force = 2.5f},
                                         kBills);
  const RemoteData& balance = The<RemoteData>();
  const std::string place = "customer_wish";
  _session->CollectStars(balance.wishFullfillStarsReward, head, place, 0);
  // Tokens are paid from the first prestige on; bills and stars are given for every wish paid
  // here.
  if (The<GameData>().GetHotelPrestige(_session->hotel) > 0) {
    The<Wallet>().Accrue({Currency::Token, static_cast<float>(balance.wishFullfillTokensReward)}, {.place = place});
  }
}

}  // namespace game
