/*
 * Decides from the live state of the hotel where the bot walks next and which pixel it presses.
 * Small functions add candidate chores for one sort of work, and `ChooseChore` asks them group by
 * group until one group yields a chore. A chore pairs a place with a predicate that reads the game
 * again later, so it can close while the bot is still on its way. The last functions turn widgets
 * into pixels and pick a button. Functions that deal with carried goods reach through the player's
 * carry handler, so `CanCarry` must hold before they are called.
 */
#include "app/sim/Chores.h"

#include <algorithm>
#include <cmath>
#include <set>
#include <vector>

#include "app/sim/Creatures.h"
#include "app/sim/InHotel.h"
#include "app/sim/Offers.h"
#include "app/sim/OnScreen.h"
#include "app/sim/Stations.h"
#include "app/sim/Tasks.h"
#include "core/GameStateService.h"
#include "core/ServiceLocator.h"
#include "economy/Wallet.h"
#include "engine/App.h"
#include "engine/camera/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/ui/Button.h"
#include "hotel/GameSession.h"
#include "hotel/Hotel.h"
#include "hotel/guests/GuestWishesController.h"
#include "hotel/guests/Reception.h"
#include "hotel/guests/VipCustomerController.h"
#include "hotel/hud/RewardedButton.h"
#include "hotel/hud/StorePanel.h"
#include "hotel/money/Money.h"
#include "hotel/money/StackOfMoney.h"
#include "hotel/player/CharacterCarryHandler.h"
#include "hotel/player/CharacterItemsHolder.h"
#include "hotel/player/ItemsHoldersInteractionHandler.h"
#include "hotel/player/PlayerCharacter.h"
#include "hotel/player/TargetAmountHolder.h"
#include "hotel/rooms/Apartment.h"
#include "hotel/rooms/BaseCabin.h"
#include "hotel/rooms/Hallway.h"
#include "hotel/rooms/ParkerBase.h"
#include "hotel/rooms/PoolShelf.h"
#include "hotel/rooms/Restaurant.h"
#include "hotel/rooms/RestaurantTable.h"
#include "hotel/rooms/SimpleQueueRoomController.h"
#include "hotel/rooms/StorageShelf.h"
#include "hotel/rooms/TrashBin.h"
#include "hotel/staff/CleanerBasePoint.h"
#include "hotel/staff/CleanerUpgrader.h"
#include "hotel/staff/CrewUpgrader.h"
#include "hotel/staff/WaiterBase.h"
#include "hotel/tutorial/TutorialUIHelper.h"
#include "hotel/upgrades/UnlockZone.h"
#include "ui/PopupManager.h"
#include "ui/UIController.h"

namespace sim {

using namespace engine;

namespace {

constexpr float kWorthAWalk = 8;  // smallest stack of money worth walking to: one bill in the first hotel

}  // namespace

// Works on the remainder of the game time: with 20 and 60, second 130 leaves 10 and is true,
// second 50 is false. Calls with the same stretch share their phase, so their true spans begin
// together.
bool IsNowAndThen(double seconds, double stretch) { return std::fmod(App::Get().time.now, stretch) < seconds; }

bool IsAboveHotels() { return game::The<game::GameStateService>().CurrentState() == game::GameStateType::Map; }

// Looks at the first price only. The order of the tests matters, since a tag may have no cost or
// an empty price list. A first price of 0 passes only if `IsZero()` holds for the whole cost;
// otherwise a tag whose money is paid but whose goods are missing would count as a purchase.
bool CanPay(const game::UnlockZone& zone) {
  const game::Cost* cost = zone.Cost();
  return cost && zone.IsShown() && !cost->prices.empty() && (cost->prices[0].value > 0 || cost->IsZero()) &&
         game::The<game::Wallet>().GetValue(cost->prices[0].currency) >= cost->prices[0].value;
}

void AddMoney(const game::Hotel& hotel, std::vector<Chore>& chores) {
  for (const auto& stack : All<game::StackOfMoney>(hotel)) {
    // The threshold decides only whether a stack is offered. Once chosen, the chore stays open
    // until the stack is empty, so one that shrinks from 9 to 3 on the way is still fetched.
    if (stack->CurrentValue() < kWorthAWalk) continue;
    chores.push_back({stack->GetNode().Position(), [stack] { return stack && stack->CurrentValue() > 0; }});
  }
  for (const auto& bill : All<game::Money>(hotel)) {
    if (bill->IsCanCollect && !bill->IsTaken()) {
      chores.push_back({bill->GetNode().Position(), [bill] { return bill && !bill->IsTaken(); }, Chore::Kind::Trifle});
    }
  }
}

namespace {

// Picks a single tag: those that `IsTask` accepts first, then the lowest price. On a tie the tag
// found first stays.
std::optional<Chore> Buy(const game::Hotel& hotel) {
  Ref<game::UnlockZone> best;
  const auto saved = PriceToSaveFor();
  // Pairs compare by their first member, and false sorts before true: a task for 500 gives (false,
  // 500) and beats an ordinary tag for 50, which gives (true, 50). Reads the cost unchecked, so it
  // may be used only on tags that have passed `CanPay`.
  const auto rank = [](const game::UnlockZone& zone) { return std::pair(!IsTask(zone), zone.Cost()->prices[0].value); };
  for (const auto& zone : All<game::UnlockZone>(hotel)) {
    // While there is a price to save for, tags dearer than that are passed over, even if the
    // wallet holds enough.
    if (!CanPay(*zone) || (saved && zone->Cost()->prices[0].value > *saved)) continue;
    if (!best || rank(*zone) < rank(*best)) best = zone;
  }
  if (!best) return std::nullopt;
  return Chore{best->GetNode().Position(), [best] { return best && CanPay(*best); }, Chore::Kind::Purchase};
}

void AddService(const game::Hotel& hotel, std::vector<Chore>& chores) {
  const Ref<game::Reception> desk = hotel.reseption;
  if (!desk || !desk->zone) return;
  // Serves twice: now, to decide whether to add the chore, and later as its `isOpen`. A desk
  // without an upgrader counts as one where the player must serve.
  const auto isNeeded = [desk] {
    return desk && desk->HasFreeApartment() && !(desk->upgrader && desk->upgrader->IsUnlocked());
  };
  if (isNeeded()) chores.push_back({desk->zone->GetNode().Position(), isNeeded});
}

/// Adds waiting cars, and guests who wait at the bar.
void AddQueues(const game::Hotel& hotel, std::vector<Chore>& chores) {
  for (const auto& queue : All<game::SimpleQueueRoomController>(hotel)) {
    const auto isNeeded = [queue] {
      // A queue needs the player if it has no parker base, or if the base has no parker yet.
      return queue && queue->IsClientWaiting() && !(queue->parker && queue->parker->Parker());
    };
    if (isNeeded()) chores.push_back({queue->interactiveZone->GetNode().Position(), isNeeded});
  }
}

/// Whether the spot is in a room that staff cleans. The player then leaves it alone, unless a daily quest asks him to
/// clean.
bool HasCleaner(const game::CleaningZone& spot) {
  // A spot outside an apartment has no hallway here, so it counts as having no cleaner and is left
  // to the player.
  const game::Hallway* hallway = spot.Apartment() ? spot.Apartment()->ApartmentZone() : nullptr;
  return hallway && hallway->CleanerBase && hallway->CleanerBase->upgrader->IsUnlocked();
}

bool IsDirty(const game::CleaningZone& spot) {
  return spot.CurrentState() == game::CleaningZone::FurnitureState::Dirty;
}

Chore Clean(engine::Ref<game::CleaningZone> spot) {
  // Ends on another condition than it starts: callers add the chore only for a dirty spot, but it
  // stays open until the spot is ready. A state that is neither therefore doesn't send the bot
  // away halfway.
  return {spot->TargetPoint(), [spot] { return spot && !spot->IsReady(); }, Chore::Kind::Trifle};
}

void AddCleaning(const game::Hotel& hotel, std::vector<Chore>& chores) {
  for (const auto& spot : All<game::CleaningZone>(hotel)) {
    if (IsDirty(*spot) && !HasCleaner(*spot)) chores.push_back(Clean(spot));
  }
}

/// Adds the spots that a daily quest asks the player to clean, before the staff does it.
void AddCleaningTasks(const game::Hotel& hotel, std::vector<Chore>& chores) {
  // Spots with an apartment belong to the first task, those without one to the second. Unlike
  // `AddCleaning`, this doesn't ask whether staff cleans the room.
  const bool areRooms = IsTask("CleanRoom"), areRestPlaces = IsTask("CleanSpecialRoomZone");
  if (!areRooms && !areRestPlaces) return;
  for (const auto& spot : All<game::CleaningZone>(hotel)) {
    if (IsDirty(*spot) && (spot->Apartment() ? areRooms : areRestPlaces)) chores.push_back(Clean(spot));
  }
}

/// Brings goods from their shelf to where they are needed, as many at once as are wanted and the hands hold.
void AddCarrying(const game::Hotel& hotel, const game::TransferableItemSet& goods, vec3 to,
                 std::function<bool()> isNeeded, std::vector<Chore>& chores) {
  // Splits an errand into two chores that follow each other over several calls: first to a shelf,
  // then, once something is held, to the goal. With 3 wanted and room for 2, the shelf's chore
  // closes at 2 items, the next choice finds them in his hands and delivers, and another trip
  // brings the third.
  const Ref<game::CharacterItemsHolder> hands = hotel.playerCharacter->carryHandler->holder;
  const auto held = [hands, kind = goods.type] {
    return hands ? std::ranges::count_if(hands->CurrentItems(),
                                         [kind](const auto& item) { return item && item->ItemType == kind; })
                 : 0;
  };
  const auto canTakeMore = [hands, held, isNeeded, wanted = goods.value] {
    // Compares the wanted number with items of this kind only, but the room in his hands with
    // everything he carries.
    return hands && isNeeded() && held() < wanted && hands->CurrentBoxesCount() < hands->MaxItemsCount();
  };
  if (held() > 0) chores.push_back({to, [held, isNeeded] { return held() > 0 && isNeeded(); }});
  // With even one fitting item in hand he delivers before he fetches more; the shelves are offered
  // only to hands that hold none of this kind.
  if (!canTakeMore() || held() > 0) return;
  for (const auto& shelf : All<game::StorageShelf>(hotel)) {
    if (shelf->itemType == goods.type) chores.push_back({shelf->interactionHandler->GetNode().Position(), canTakeMore});
  }
}

bool CanCarry(const game::Hotel& hotel) { return hotel.playerCharacter && hotel.playerCharacter->carryHandler; }

void AddCarrying(const game::Hotel& hotel, std::vector<Chore>& chores) {
  for (const auto& cabin : All<game::BaseCabin>(hotel)) {
    const auto isEmpty = [cabin] { return cabin && cabin->CurrentState() == game::BaseCabin::State::OutOfResource; };
    if (!isEmpty() || !cabin->resourceHolder) continue;
    // Asks for one item at a time, which is enough to end the state `OutOfResource` being worth a
    // trip only if the cabin then leaves it; `isEmpty` decides that anew.
    AddCarrying(hotel, {cabin->resourceHolder->itemType, 1}, cabin->resourceHolder->GetNode().Position(), isEmpty,
                chores);
  }
  const bool isTask = IsTask("SupplySpecialRoomItem");
  for (const auto& shelf : All<game::PoolShelf>(hotel)) {
    const auto isWanting = [shelf, isTask] {
      // Without the task a shelf is refilled only when it is empty; with it, until it is full. A
      // shelf with 2 of 5 items gives 2 < 1, so no chore, but 2 < 5 during the task.
      return shelf && (shelf->CurrentBoxesCount() < (isTask ? shelf->MaxItemsCount() : 1));
    };
    if (!isWanting()) continue;
    AddCarrying(hotel, {shelf->itemType, 1}, shelf->interactionHandler->GetNode().Position(), isWanting, chores);
  }
  for (const auto& table : All<game::RestaurantTable>(hotel)) {
    const auto isWaiting = [table] {
      return table && table->State() == game::RestaurantTable::TableState::ClientWaiting;
    };
    const bool hasWaiter = hotel.restaurant && hotel.restaurant->waiterBase->upgrader->IsUnlocked();
    // A waiter takes this work off the player, except while the task asks him to serve guests
    // himself.
    if (!isWaiting() || (hasWaiter && !IsTask("ServeRestaurantGuest"))) continue;
    const vec3 place = table->platesHolder->interactionHandler->GetNode().Position();
    // Each dish that is still missing becomes an errand of its own, since `AddCarrying` counts
    // what is held by kind.
    for (const auto& [dish, count] : table->platesHolder->GetItemsLeft()) {
      if (count > 0) AddCarrying(hotel, {dish, count}, place, isWaiting, chores);
    }
  }
}

void ThrowAway(const game::Hotel& hotel, std::vector<Chore>& chores) {
  const Ref<game::CharacterItemsHolder> hands = hotel.playerCharacter->carryHandler->holder;
  for (const auto& bin : All<game::TrashBin>(hotel)) {
    // Stays open until his hands are empty, not just until there is room for one more item.
    chores.push_back({bin->GetNode().Position(), [hands] { return hands && hands->CurrentBoxesCount() > 0; }});
  }
}

/// Throws away what the player carries when his hands are full: otherwise he can't take anything else.
void AddThrowingAway(const game::Hotel& hotel, std::vector<Chore>& chores) {
  const Ref<game::CharacterItemsHolder> hands = hotel.playerCharacter->carryHandler->holder;
  if (hands && hands->CurrentBoxesCount() >= hands->MaxItemsCount()) ThrowAway(hotel, chores);
}

/// Guests who pay for being looked after: a special guest, who doesn't wait for ever, and one with a wish.
void AddSpecialGuests(const game::Hotel& hotel, std::vector<Chore>& chores) {
  const auto vips = hotel.vipController;
  const auto isWaiting = [vips] { return vips && vips->CurrentVipState() == game::VipClientState::Wait; };
  // Waiting alone isn't enough: the guest must exist too, since the place comes from his zone.
  if (isWaiting() && vips->Vip()) chores.push_back({vips->Vip()->zone->GetNode().Position(), isWaiting});
  const auto wishes = hotel.wishesController;
  if (!wishes || wishes->IsFree() || !CanCarry(hotel)) return;
  const Ref<game::Customer> guest = wishes->CustomerWithWish();
  // Compares the guest himself, so the errand closes when the wish is gone or has passed to
  // somebody else.
  const auto isWishing = [wishes, guest] { return guest && wishes && wishes->CustomerWithWish() == guest.Get(); };
  AddCarrying(hotel, {wishes->WishedType(), 1}, guest->GetNode().Position(), isWishing, chores);
  // Nothing was added, so neither a special guest nor a way to fulfil the wish was found. Full
  // hands can be the cause, as they rule out every shelf.
  if (chores.empty()) AddThrowingAway(hotel, chores);
}

void AddWaitingGuests(const game::Hotel& hotel, std::vector<Chore>& chores) {
  AddQueues(hotel, chores);
  if (CanCarry(hotel)) AddCarrying(hotel, chores);
}

void AddWork(const game::Hotel& hotel, std::vector<Chore>& chores) {
  AddService(hotel, chores);
  AddCleaning(hotel, chores);
  // Remembered so that only chores from `AddWaitingGuests` count below. Desk work or a dirty spot
  // must not keep full hands from being emptied, but a waiting car or a delivery does.
  const std::size_t others = chores.size();
  AddWaitingGuests(hotel, chores);
  if (!CanCarry(hotel)) return;
  if (chores.size() == others) AddThrowingAway(hotel, chores);
}

/// Adds the largest stack of money if all the money lying about, together with the wallet, would pay for something that
/// is for sale. Any player fetches it then, however far away it is and whatever small change is nearer.
void AddWantedMoney(const game::Hotel& hotel, std::vector<Chore>& chores) {
  float lying = 0;
  Ref<game::StackOfMoney> largest;
  for (const auto& stack : All<game::StackOfMoney>(hotel)) {
    // Small stacks count towards the sum as well, though only the largest is fetched. With 40 in
    // the wallet and stacks of 30, 20 and 10, a price of 100 is within reach, and the bot walks to
    // the 30.
    lying += stack->CurrentValue();
    if (!largest || stack->CurrentValue() > largest->CurrentValue()) largest = stack;
  }
  if (!largest || largest->CurrentValue() < kWorthAWalk) return;
  const bool isWanted = std::ranges::any_of(All<game::UnlockZone>(hotel), [&](const auto& zone) {
    const game::Cost* cost = zone->Cost();
    // Prices below 1 are skipped: with nothing left to pay, any sum would seem to suffice and
    // money would always look wanted.
    if (!cost || !zone->IsShown() || cost->prices.empty() || cost->prices[0].value < 1) return false;
    return game::The<game::Wallet>().GetValue(cost->prices[0].currency) + lying >= cost->prices[0].value;
  });
  if (!isWanted) return;
  chores.push_back({largest->GetNode().Position(), [largest] { return largest && largest->CurrentValue() > 0; }});
}

}  // namespace

// Collects the errands apart from `chores`, because whether they are of use is known only after
// all wanted kinds have been gathered.
void AddGoodsOfPrices(const game::Hotel& hotel, std::vector<Chore>& chores) {
  std::vector<Chore> errands;
  std::set<game::TransferableItemType> wanted;
  for (const auto& zone : All<game::UnlockZone>(hotel)) {
    const game::Cost* cost = zone->Cost();
    if (!cost || !zone->IsShown() || cost->IsZeroResources()) continue;
    for (const game::TransferableItemSet& goods : cost->transferItems) {
      // Tests the tag before the cost, which is a plain pointer obtained from that tag.
      const auto isDue = [zone, cost] { return zone && zone->IsShown() && !cost->IsZeroResources(); };
      if (goods.value <= 0) continue;
      wanted.insert(goods.type);
      AddCarrying(hotel, goods, zone->GetNode().Position(), isDue, errands);
    }
  }
  if (wanted.empty()) return;
  const Ref<game::CharacterItemsHolder> hands = hotel.playerCharacter->carryHandler->holder;
  const auto isInTheWay = [&](const auto& item) { return item && !wanted.contains(item->ItemType); };
  // One item of a kind that no price asks for is enough to drop all errands and offer only the
  // bins, so that unneeded goods don't take up room in his hands.
  if (hands && std::ranges::any_of(hands->CurrentItems(), isInTheWay)) return ThrowAway(hotel, chores);
  chores.insert(chores.end(), errands.begin(), errands.end());
}

// Goes through the groups in order of rank, and a lower group is reached only if those above it
// yield nothing. Within a group the straight distance decides, not the length of the way.
std::optional<Chore> ChooseChore(vec3 from, const std::vector<vec3>& butNotAt) {
  const auto* session = game::ServiceLocator<game::GameSession>::Get();
  if (!session || !session->Hotel) return std::nullopt;
  const game::Hotel& hotel = *session->Hotel;
  const auto isGivenUp = [&](const Chore& chore) {
    // Chores are recognised by place, so a different chore less than half a metre from a given-up
    // place is dropped too. If he gave up at x = 4, one at 4.3 is left out and one at 4.6 stays.
    return std::ranges::any_of(butNotAt, [&](vec3 place) { return distance(place, chore.place) < 0.5f; });
  };
  const auto chooseNearest = [&](std::vector<Chore>& chores) {
    // Removes given-up chores from the caller's list itself. When this returns none, the list is
    // therefore empty, which lets `chores` be reused for one group after another below.
    std::erase_if(chores, isGivenUp);
    const auto nearest =
        std::ranges::min_element(chores, {}, [from](const Chore& c) { return distance(from, c.place); });
    return nearest == chores.end() ? std::nullopt : std::optional(*nearest);
  };
  std::vector<Chore> guests;
  AddSpecialGuests(hotel, guests);
  if (const auto guest = chooseNearest(guests)) return guest;
  // Waiting guests come first now and then: otherwise those far away would never get their turn.
  std::vector<Chore> waiting;
  if (IsNowAndThen(20, 60)) AddWaitingGuests(hotel, waiting);
  if (const auto guest = chooseNearest(waiting)) return guest;
  std::vector<Chore> creatures;
  AddCreatures(hotel, from, creatures);
  if (const auto creature = chooseNearest(creatures)) return creature;
  std::vector<Chore> offers;
  AddOffers(hotel, offers);
  if (const auto offer = chooseNearest(offers)) return offer;
  // Only this one purchase is considered. If it has been given up, the choice moves on to other
  // work and not to the next tag.
  auto purchase = Buy(hotel);
  if (purchase && !isGivenUp(*purchase)) return purchase;  // if he gave up on it, he must first step off the price tag
  std::vector<Chore> errands;
  if (CanCarry(hotel)) AddGoodsOfPrices(hotel, errands);
  // Chosen here but used at two ranks: before the wanted money while the clock allows it, after it
  // otherwise. At second 95 the remainder is 5 and the errand wins; at second 50 money comes
  // first.
  const auto errand = chooseNearest(errands);
  // For a third of the time, fetching goods for a purchase comes before money: otherwise only purchases that need goods
  // would be left at the end of a level.
  if (errand && IsNowAndThen(30, 90)) return errand;
  std::vector<Chore> chores;
  AddWantedMoney(hotel, chores);
  if (const auto money = chooseNearest(chores)) return money;
  if (errand) return errand;
  // Cleaning for a daily quest often goes before other work: otherwise the staff cleans every room before the bot gets
  // there.
  if (IsNowAndThen(40, 60)) AddCleaningTasks(hotel, chores);
  if (const auto task = chooseNearest(chores)) return task;
  // The last group mixes loose money with all ordinary work, so only distance ranks them.
  AddMoney(hotel, chores);
  AddWork(hotel, chores);
  return chooseNearest(chores);
}

// Scales the position in the viewport by the size of the screen: (0.5, 0.25) on 1000 by 2000
// pixels gives (500, 500).
vec2 PixelOf(const Node& widget) {
  const Renderer& screen = App::Get().renderer;
  const vec3 point = game::The<game::UIController>().UiCamera().WorldToViewport(widget.Position());
  return vec2(point) * vec2(screen.Width(), screen.Height());
}

std::optional<vec2> PixelOfButton(const Node& where, std::string_view path) {
  const Node* button = where.Find(path);
  const bool isThere = button && button->IsActive() && button->Need<Button>().isInteractable;
  return isThere ? std::optional(PixelOf(*button)) : std::nullopt;
}

std::optional<vec2> FindStoreButton() {
  const auto* store = FindOnScreen<game::StorePanel>();
  return store ? std::optional(PixelOf(*store->GetNode().Find("Card/Buttons/Later"))) : std::nullopt;
}

std::optional<vec2> FindLessonButton() {
  const auto* lesson = FindOnScreen<game::TutorialUIHelper>();
  return lesson && lesson->Finger() ? std::optional(PixelOf(*lesson->Finger())) : std::nullopt;
}

namespace {

/// Whether pressing the button costs an advert, money or gems.
bool IsPaid(const Button& button) {
  const Node& node = button.GetNode();
  return node.Get<game::RewardedButton>() || node.Get<game::CurrencyButton>() || node.Get<game::ButtonWithPrice>();
}

}  // namespace

const game::PopupBase* OpenPopup() {
  const auto& popups = game::The<game::UIController>().PopupManager().ActivePopups();
  const auto asks = [](const auto& popup) { return popup && !popup->IsHint(); };  // a hint closes when he walks away
  // Searches from the back, where the topmost popup stands. Hints are passed over, so one that
  // lies on top doesn't hide a popup that waits for an answer.
  const auto last = std::ranges::find_if(popups.rbegin(), popups.rend(), asks);
  return last == popups.rend() ? nullptr : last->Get();
}

std::optional<vec2> FindPopupButton() {
  if (!game::ServiceLocator<game::UIController>::Get()) return std::nullopt;
  if (const auto store = FindStoreButton()) return store;
  const game::PopupBase* popup = OpenPopup();
  if (!popup) return std::nullopt;
  // Kept apart so that paid buttons serve only as a fallback: with one free button and two paid
  // ones, just the free one can be drawn. In an offer all of them land in `buttons`.
  std::vector<vec2> buttons, paidButtons;
  const bool isTempting = popup->PopupType() == game::PopupType::OfferPopup;
  const Renderer& screen = App::Get().renderer;
  for (const Button* button : popup->GetNode().GetAllBelow<Button>()) {
    if (!button->isInteractable) continue;
    const vec2 pixel = PixelOf(button->GetNode());
    // Leaves out buttons beyond the edges of the screen, which a finger couldn't reach.
    if (pixel.x > 0 && pixel.x < screen.Width() && pixel.y > 0 && pixel.y < screen.Height()) {
      (IsPaid(*button) && !isTempting ? paidButtons : buttons).push_back(pixel);
    }
  }
  // A "no thanks" appears only after a while; until then the bot presses nothing.
  if (buttons.empty() && !popup->GetNode().GetBelow<game::NoThanks>(true)) buttons = paidButtons;
  // Must come before the draw at the end, which has no valid index for an empty list.
  if (buttons.empty()) return std::nullopt;
  Random& random = App::Get().effectsRandom;
  const auto close = PixelOfButton(popup->GetNode(), "Card/CloseButton");
  // Sometimes closes the popup: one with many buttons would otherwise stay open for minutes.
  if (close && random.Range(0, 3) == 0) return close;
  return buttons[random.Range(0, static_cast<int>(buttons.size()))];
}

}  // namespace sim
