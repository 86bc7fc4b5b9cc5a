/*
 * Works out which water and electricity stations of the open hotel are worth the simulated
 * player's attention. UsefulStations builds the list from the builder's configuration;
 * PriceToSaveFor searches that list, using IsWorthATrip to tell what can be done now from what
 * needs more money. Nothing is kept between calls, so each answer reflects the state of the game's
 * services at that moment.
 */
#include "app/sim/Stations.h"

#include <algorithm>

#include "core/ServiceLocator.h"
#include "economy/CurrencyEvents.h"
#include "economy/MoneySourceTarget.h"
#include "economy/Wallet.h"
#include "economy/progress/GameData.h"
#include "hotel/rooms/RoomResourcesManagementService.h"

namespace sim {

using game::The;
using game::builder::Station;

namespace {

constexpr auto kResting = game::SupplyStationState::None;
constexpr auto kReady = game::SupplyStationState::BuildingComplete;

std::vector<Station> StationsOf(game::HotelId hotel) {
  std::vector<Station> found;
  for (const auto& config : The<game::BuilderConfig>().stations) {
    if (config.hotelId == hotel) found.emplace_back(config);
  }
  return found;
}

/// Whether the hotel will still lack water or electricity when all stations under construction have been opened.
bool Lacks(game::HotelId hotel, game::SupplyType type, const std::vector<Station>& stations) {
  const auto balance = The<game::RoomResourcesManagementService>().GetResourcesBalanceForHotel(hotel);
  // A supply without an entry in the balance counts as 0, which is no shortage.
  int left = balance.Find(type) ? *balance.Find(type) : 0;
  for (const Station& station : stations) {
    // Counting stations already begun keeps one shortage from calling for two of them: with a
    // balance of -3 and a station under way that adds 5, left becomes 2 and no other is wanted.
    if (station.Config().type == type && station.State() != kResting) left += station.Build()->rewardAmountAdditive;
  }
  return left < 0;
}

}  // namespace

std::vector<Station> UsefulStations() {
  if (!game::builder::IsBuilderOn()) return {};
  const game::HotelId hotel = The<game::GameData>().CurrentHotelId();
  const std::vector<Station> all = StationsOf(hotel);
  std::vector<Station> useful;
  for (const Station& station : all) {
    const bool isForSale = station.State() == kResting && station.Next() == game::NextLevel::Open;
    const bool isWanted = isForSale && Lacks(hotel, station.Config().type, all);
    if (station.State() == kReady || isWanted) useful.push_back(station);
  }
  // Ready stations sort as 0, ahead of those with a price; the stable sort keeps the configured
  // order among equals.
  const auto price = [](const Station& station) { return station.State() == kReady ? 0 : station.BuildPrice().value; };
  std::ranges::stable_sort(useful, {}, price);
  return useful;
}

bool IsWorthATrip(const Station& station) {
  const game::Price price = station.BuildPrice();
  return station.State() == kReady || The<game::Wallet>().GetValue(price.currency) >= price.value;
}

std::optional<float> PriceToSaveFor() {
  const std::vector<Station> useful = UsefulStations();
  const auto dear = std::ranges::find_if(useful, [](const Station& station) { return !IsWorthATrip(station); });
  return dear == useful.end() ? std::nullopt : std::optional(dear->BuildPrice().value);
}

bool IsForStation(const game::CurrencyChangeEvent& change) {
  using enum game::MoneySourceTarget;
  // Compares only the start of the place, so a suffix such as a level doesn't matter.
  return change.amount < 0 && (change.place.starts_with(game::PlaceOf(water_suply)) ||
                               change.place.starts_with(game::PlaceOf(electricity_supply)));
}

}  // namespace sim
