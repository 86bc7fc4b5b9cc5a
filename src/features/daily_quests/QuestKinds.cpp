/*
 * Defines every kind of daily quest as a row of one table: a name, a function that turns a game
 * event into steps done, and a function that tells how many steps the open hotel can still offer.
 * The counters look only at the event they are given, while the second functions read the hotel's
 * progress, the object list and the remote settings. Most rows are built from a few shared helpers
 * for purchases and ownership. FindKind is the way in from outside and looks a row up by its name.
 */
#include "features/daily_quests/QuestKinds.h"

#include <algorithm>
#include <stdexcept>

#include "core/Collections.h"
#include "core/ServiceLocator.h"
#include "economy/balance/RemoteData.h"
#include "economy/balance/TessomGameConfig.h"
#include "economy/progress/GameData.h"
#include "economy/progress/HotelData.h"
#include "hotel/Events.h"
#include "hotel/GameSession.h"
#include "hotel/Hotel.h"
#include "hotel/guests/GuestWishesController.h"
#include "hotel/guests/VipCustomerController.h"
#include "hotel/money/MoneyEvents.h"
#include "hotel/money/StackOfMoney.h"
#include "hotel/player/ItemTransferEvents.h"
#include "hotel/player/ItemsHolderBase.h"
#include "hotel/player/PlayerTransportController.h"
#include "hotel/rooms/Apartment.h"
#include "hotel/rooms/Restaurant.h"
#include "hotel/upgrades/BaseUpgrader.h"
#include "hotel/upgrades/StarsAddEvent.h"
#include "hotel/upgrades/UpgradeEvents.h"
#include "hotel/upgrades/UpgradeHotelEvent.h"

namespace game::daily_quests {

namespace {

using Kind = UpgradeEventType;

// Stands for "no limit worth counting", both as a number of steps left and as the highest level in
// a range.
constexpr int kPlenty = 1000;

// These two lists share no kind. FillVending and CleanSpecialRoomZone make the same test on the
// same event, so a kind in both lists would count for both quests.
constexpr Kind kMachines[] = {Kind::Toilet, Kind::Vending, Kind::Coffee};
constexpr Kind kRestPlaces[] = {
    Kind::Sunbed,       Kind::Fireplace,          Kind::YogaPlace,        Kind::CinemaSeat,        Kind::Grave,
    Kind::LunaparkSeat, Kind::FestivalScenePlace, Kind::FishingRoomPlace, Kind::AmphitheaterPlace, Kind::SPASeat};

bool IsMachine(Kind kind) { return std::ranges::count(kMachines, kind) > 0; }
bool IsRestPlace(Kind kind) { return std::ranges::count(kRestPlaces, kind) > 0; }

bool IsForRestPlaces(TransferableItemType item) {
  using enum TransferableItemType;
  constexpr TransferableItemType kItems[] = {Towel,   Wood,       Mat,    CinemaPillow,       GraveyardRug,
                                             Battery, PartyGlove, Bucket, AmphitheaterPillow, JacuzziTowel};
  return std::ranges::count(kItems, item) > 0;
}

// --- Levels that are bought ---

/// `Kind::None` matches anything that can be bought.
bool IsBought(const IEvent& evt, Kind kind, int from, int to = kPlenty) {
  // An event of another type gives null here, which is how every counter ignores what doesn't
  // concern it.
  const auto* bought = evt.As<ItemUpgradeEvent>();
  if (!bought || !bought->item) return false;
  const BaseUpgrader& item = *bought->item;
  // Both ends of the range are included: 1 to 1 is a first purchase, from 2 on it is an
  // improvement of something owned.
  return (kind == Kind::None || item.upgradeEventType == kind) && item.currentLevel >= from && item.currentLevel <= to;
}

/// Counts the upgrades that are open at the hotel's present level and not bought yet.
int CountForSale(Kind kind, int from, int to = kPlenty) {
  const HotelData& hotel = The<HotelData>();
  int count = 0;
  for (const ObjectInfo& object : The<RemoteData>().objects) {
    if (kind != Kind::None && object.kind != kind) continue;
    // Levels count from 1 and the array from 0, so `from` must be at least 1. The cap at the
    // array's size keeps an open-ended `to` from reading past its end.
    for (int level = from; level <= std::min(to, static_cast<int>(object.hotelLevels.size())); ++level) {
      // The entry is the hotel level that this upgrade needs, one higher than the numbering of
      // upgradeLevel. With upgradeLevel 2, an entry of 3 is open and an entry of 4 isn't.
      const bool isOpen = object.hotelLevels[level - 1] <= hotel.upgradeLevel + 1;
      count += isOpen && !hotel.IsUpgradeLevelReached(object.id, level);
    }
  }
  return count;
}

// The kind is a template argument so that each one yields a plain function, which the table can
// hold as a pointer.
template <Kind kind>
int CountNew(const IEvent& evt) {
  return IsBought(evt, kind, 1, 1);
}
template <Kind kind>
int CountTrained(const IEvent& evt) {
  return IsBought(evt, kind, 2);
}
template <Kind kind>
int NewLeft() {
  return CountForSale(kind, 1, 1);
}
template <Kind kind>
int TrainedLeft() {
  return CountForSale(kind, 2);
}

// --- What the hotel has ---

template <class IsKind>
bool Owns(IsKind isKind, int level = 1) {
  // One object of a fitting kind at this level is enough.
  return std::ranges::any_of(The<RemoteData>().objects, [&](const ObjectInfo& object) {
    return isKind(object.kind) && The<HotelData>().IsUpgradeLevelReached(object.id, level);
  });
}
bool Owns(Kind kind, int level = 1) {
  // The lambda isn't a Kind, so this calls the template above and not itself.
  return Owns([kind](Kind other) { return other == kind; }, level);
}

// Used directly for collecting money, which stays possible when a supplier does the refills.
int MachinesLeft() { return Owns(IsMachine) ? kPlenty : 0; }
int SuppliesLeft() { return Owns(IsRestPlace) ? kPlenty : 0; }

// Nothing is left once the staff is quick enough: it would always get there before the player.
int RefillsLeft() { return Owns(Kind::Supplier) ? 0 : MachinesLeft(); }
// The staff counts as quick enough at different levels: the supplier as soon as there is one, the
// pool cleaner from level 2, the waiter from level 3.
int RestPlacesLeft() { return Owns(Kind::PoolCleaner, 2) ? 0 : SuppliesLeft(); }
int MealsLeft() { return Owns(Kind::Restaurant) && !Owns(Kind::Waiter, 3) ? kPlenty : 0; }

// Reports one level at most, however many remain, because UpgradeLevel can't promise more.
// GetStars multiplies this by kPlenty, so 1 becomes 1000 and 0 stays 0.
int LevelsLeft() { return The<GameData>().IsHotelFullyUpgraded(The<GameSession>().hotel) ? 0 : 1; }
int Always() { return kPlenty; }

// --- All of them ---

constexpr QuestKind kKinds[] = {
    {"UnlockRoom", CountNew<Kind::Room>, NewLeft<Kind::Room>},
    {"UpgradeLevel", [](const IEvent& evt) -> int { return evt.As<UpgradeHotelEvent>() != nullptr; }, LevelsLeft},
    {"UnlockZone", [](const IEvent& evt) -> int { return IsBought(evt, Kind::Zone, 1); },
     [] { return CountForSale(Kind::Zone, 1); }},
    {"ServeVip",
     [](const IEvent& evt) -> int {
       // The int return type is spelled out in these lambdas because a function returning bool
       // doesn't convert to the table's pointer type. Of all the state changes, only the one to
       // GoToRoom counts, not the guest's other steps.
       const auto* vip = evt.As<OnVipCustomerStateChanged>();
       return vip && vip->newState == VipClientState::GoToRoom;
     },
     [] { return VipCustomerController::WasVipLaunched.Get() && Remote().isVipEnabled != 0 ? kPlenty : 0; }},
    {"UnlockCleaner", CountNew<Kind::Cleaner>, NewLeft<Kind::Cleaner>},
    {"CleanRoom",
     [](const IEvent& evt) -> int {
       const auto* clean = evt.As<ApartmentIsFree>();
       return clean && clean->wasCleanedByPlayer && clean->room;
     },
     Always},
    {"FillVending",
     [](const IEvent& evt) -> int {
       // Counts when the alert is off and the event names a player; without a player it gives
       // nothing.
       const auto* zone = evt.As<ZoneStateEvent>();
       return zone && zone->player && !zone->isAlertActive && IsMachine(zone->type);
     },
     RefillsLeft},
    {"UpgradeRoom", CountTrained<Kind::None>, TrainedLeft<Kind::None>},
    {"UpgradeCleaner", CountTrained<Kind::Cleaner>, TrainedLeft<Kind::Cleaner>},
    {"UpgradeSupplier", CountTrained<Kind::Supplier>, TrainedLeft<Kind::Supplier>},
    {"GetTransport",
     [](const IEvent& evt) -> int {
       const auto* ride = evt.As<TransportStateChangedEvent>();
       return ride && ride->wasUsed;
     },
     [] { return The<GameData>().GetUnlockedTransport().empty() || Remote().isTransportEnabled == 0 ? 0 : kPlenty; }},
    {"UnlockVending", CountNew<Kind::Vending>, NewLeft<Kind::Vending>},
    {"GetStars",
     [](const IEvent& evt) {
       // The one counter that can add more than one step for an event: 3 stars are 3 steps.
       const auto* stars = evt.As<StarsAddEvent>();
       return stars ? stars->amount : 0;
     },
     [] { return LevelsLeft() * kPlenty; }},
    {"CompleteGuestWish",
     [](const IEvent& evt) -> int {
       // A wish sends an event with hasStarted set as well; that one gives no step.
       const auto* wish = evt.As<GuestWishEvent>();
       return wish && !wish->hasStarted;
     },
     [] {
       // The controller can be null, and then the hotel offers no wishes.
       const auto& wishes = The<GameSession>().Hotel->wishesController;
       return wishes && wishes->CanShowWish() ? kPlenty : 0;
     }},
    {"ServeRestaurantGuest",
     [](const IEvent& evt) -> int {
       const auto* order = evt.As<RestaurantOrderStateEvent>();
       return order && !order->isActive && order->isPlayer;
     },
     MealsLeft},
    {"SupplySpecialRoomItem",
     [](const IEvent& evt) -> int {
       // Only the way from the player's hands to a shelf counts, so picking the item up gives no
       // step. Both holders are tested for null before their types are read.
       const auto* transfer = evt.As<ItemTransferEvent>();
       return transfer && IsForRestPlaces(transfer->itemType) && transfer->fromHolder && transfer->toHolder &&
              transfer->fromHolder->holderType == ItemsHolderType::Player &&
              transfer->toHolder->holderType == ItemsHolderType::Shelf;
     },
     SuppliesLeft},
    {"CleanSpecialRoomZone",
     [](const IEvent& evt) -> int {
       const auto* zone = evt.As<ZoneStateEvent>();
       return zone && zone->player && !zone->isAlertActive && IsRestPlace(zone->type);
     },
     RestPlacesLeft},
    {"UpgradeWaiter", CountTrained<Kind::Waiter>, TrainedLeft<Kind::Waiter>},
    {"CollectVendingMoney",
     [](const IEvent& evt) -> int {
       using enum MoneySourceTarget;
       // One step for each emptied stack, whatever sum was in it.
       const auto* empty = evt.As<StackOfMoneyEmptyEvent>();
       if (!empty || !empty->stack) return 0;
       const MoneySourceTarget place = empty->stack->Placement;
       // The same three machines as in kMachines, but in another enum, so a new machine has to be
       // added in both places.
       return place == Toilet || place == Vending || place == Coffee;
     },
     MachinesLeft},
};

}  // namespace

const QuestKind& FindKind(std::string_view name) {
  // The name must match exactly, including its case. The table is constant, so callers may keep
  // the address of the row, as QuestsData::ReadQuest does.
  const auto* kind = std::ranges::find(kKinds, name, &QuestKind::name);
  if (kind == std::end(kKinds)) throw std::runtime_error(fmt::format("there are no quests of the kind {}", name));
  return *kind;
}

}  // namespace game::daily_quests
