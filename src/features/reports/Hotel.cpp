/*
 * Turns events of the open hotel into reports about stars, levels, hints, guests' wishes, goods
 * brought to zones, days and event quests. HearOfHotel offers an event to the handlers in turn,
 * and the one for its type picks the fields and sends them through Publisher(). Two saved values
 * carry state between calls: the hotels whose start was told, and the running number of wishes.
 * TellOfStart adds to that list, and a rise in prestige takes the hotel off it.
 */
#include "core/Collections.h"
#include "core/Saved.h"
#include "economy/DayEvents.h"
#include "economy/balance/HotelsData.h"
#include "economy/progress/GameData.h"
#include "features/reports/Context.h"
#include "features/reports/Telling.h"
#include "hotel/HotelStats.h"
#include "hotel/guests/GuestWishesController.h"
#include "hotel/tutorial/CharacterGoalsHandler.h"
#include "hotel/upgrades/StarsAddEvent.h"
#include "hotel/upgrades/UnlockZone.h"
#include "hotel/upgrades/UpgradeEvents.h"
#include "hotel/upgrades/UpgradeHotelEvent.h"

/// Reports about the player's progress in the hotels, and about what happens in the open one.
namespace game::reports {

namespace {

const Saved<std::vector<HotelId>> kStartedHotels{"StartedHotels"};
const Saved<int> kWishNumber{"WishNumber"};

/// The hotel's place in the order of all hotels, counted from 1; that of the season comes last.
int PlaceOf(HotelId hotel) {
  const auto& order = The<HotelsData>().hotelsSequence;
  // A hotel that isn't in the sequence makes find return the end, so with 5 hotels listed it gets
  // place 6.
  return static_cast<int>(std::ranges::find(order, hotel) - order.begin()) + 1;
}

void StarsCame(const StarsAddEvent& stars) {
  Publisher().Track("stars_income", {stars.amount, stars.previousAmount}, {stars.placement});
}

void LevelReached(const UpgradeHotelEvent& level) {
  const HotelId hotel = *engine::FromName<HotelId>(level.id);
  // The event counts levels from 0 and the report from 1, so upgradeLevel 0 is sent as 1.
  Publisher().Track("level_up", {level.upgradeLevel + 1, 0});
  if (!The<GameData>().IsHotelFullyUpgraded(hotel)) return;
  Publisher().Track("hotel_completed", {PlaceOf(hotel), 0}, {NameOfRound(hotel)});
}

/// The hotel begins anew, so its start is reported again.
void PrestigeRose(const UpHotelPrestigeEvent& rise) {
  auto started = kStartedHotels.Get();
  // erase returns how many entries it removed, so nothing is written when the hotel wasn't listed.
  if (std::erase(started, rise.hotel) > 0) kStartedHotels.Set(started);
}

void HintWasUsed(const AnalyticsGoalHintUsed& hint) { Publisher().Track("hint_click", {0, 0}, {hint.itemName}); }

void GemsWereOffered(const GemsUnlockPopupShowEvent& offer) {
  Publisher().Track("hard_upgrade_bubble", {}, {offer.upgradeItemName});
}

void GuestWished(const GuestWishEvent& wish) {
  // Only a wish that begins raises the number, and it does so before the report. A fulfilled wish
  // carries the number of the wish that began last.
  if (wish.hasStarted) kWishNumber.Set(kWishNumber.Get() + 1);
  Publisher().Track(wish.hasStarted ? "wish_available" : "wish_fulfilled", {0, kWishNumber.Get()},
                    {"bring_" + ToLower(engine::ToName(wish.targetType))});
}

void ItemsWereBrought(const OnPlayerAddedResourcesToZone& items) {
  // The zone is the number after the first underscore: "Zone_14" gives 14. Without an underscore
  // npos + 1 wraps to 0, and the whole id is parsed.
  const engine::Json extra = {{"name", engine::ToName(items.type)},
                              {"type", fmt::format("item{}", items.index + 1)},
                              {"amount", items.totalPrice},
                              {"zone", std::atoi(items.zoneId.substr(items.zoneId.find('_') + 1).c_str())}};
  Publisher().Track("resources_outcome", {items.amount, items.amountLeft}, {extra.dump()});
}

void DayEnded(const OnDayEndedEvent& day) {
  engine::Json results = engine::Json::object();
  for (const auto& [type, count] : day.info) results[ToLower(engine::ToName(type))] = count;
  // Halves go to the even neighbour: 2.5 becomes 2, and 3.5 becomes 4.
  results["total"] = static_cast<std::int64_t>(engine::RoundHalfEven(day.totalMoney.value));
  Publisher().Track("day_results", {day.dayNumber}, {results.dump()});
}

void EventQuestWasClaimed(const EventQuestClaimedEvent& quest) {
  Publisher().TrackAlone("event_quest_completed", {quest.number});
}

}  // namespace

void TellOfStart(HotelId hotel) {
  auto started = kStartedHotels.Get();
  // Either sign means that the hotel isn't new. After a rise in prestige the start is therefore
  // told again only if the hotel's level is 0 too.
  if (Contains(started, hotel) || The<GameData>().GetHotelLevel(hotel, false) > 0) return;
  Publisher().Track("hotel_started", {PlaceOf(hotel), 0}, {NameOfRound(hotel)});
  started.push_back(hotel);
  kStartedHotels.Set(started);
}

void HearOfHotel(const IEvent& evt) {
  On(evt, StarsCame);
  On(evt, LevelReached);
  On(evt, PrestigeRose);
  On(evt, HintWasUsed);
  On(evt, GemsWereOffered);
  On(evt, GuestWished);
  On(evt, ItemsWereBrought);
  On(evt, DayEnded);
  On(evt, EventQuestWasClaimed);
}

}  // namespace game::reports
