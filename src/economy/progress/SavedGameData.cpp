/*
 * Names the stored fields of the saved game and keeps its list of hotels complete. New and old
 * games both pass through `CheckOnNewHotels`; after it, `FindHotel` finds a record for each hotel
 * that `AllHotels` lists. The other methods only read.
 */
#include "economy/progress/SavedGameData.h"

#include <algorithm>

#include "core/Collections.h"

namespace game {

void SavedGameData::Describe(engine::Fields<SavedGameData>& fields) {
  fields.Add<&SavedGameData::unlockedHotels>("unlockedHotels")
      .Add<&SavedGameData::hotelData>("HotelData")
      .Add<&SavedGameData::unlockedTransport>("unlockedTransport")
      .Add<&SavedGameData::permanentTransport>("permanentTransport")
      .Add<&SavedGameData::playerSkin>("playerSkin")
      .Add<&SavedGameData::expirationPremiumDate>("expirationPremiumDate")
      .Add<&SavedGameData::lastCheckPremiumDate>("lastCheckPremiumDate")
      .Add<&SavedGameData::lastShownPremiumDate>("lastShownPremiumDate")
      .Add<&SavedGameData::lastShownNoAdsDate>("lastShownNoAdsDate")
      .Add<&SavedGameData::wasHalloweenUnlockedManualy>("wasHalloweenUnlockedManualy")
      .Add<&SavedGameData::isPremiumEnabled>("isPremiumEnabled");
}

SavedGameData SavedGameData::DefaultSettings() {
  SavedGameData game;
  game.CheckOnNewHotels();
  return game;
}

void SavedGameData::CheckOnNewHotels() {
  // This must come before records are added: afterwards no hotel would be without one, and a
  // record that lost its id could not be assigned.
  RestoreLostIds();
  for (const HotelId hotel : AllHotels()) {
    if (!FindHotel(hotel)) hotelData.emplace_back(std::make_shared<HotelData>())->id = hotel;
  }
  // Only a missing list is replaced; one that is stored but empty stays empty.
  if (!unlockedHotels) unlockedHotels = {HotelId::Hotel_1};
  std::erase(*unlockedHotels, HotelId::None);
}

/// Assigns a record without a valid id to the first hotel that has no record.
void SavedGameData::RestoreLostIds() {
  // With records for the first and third hotel and one without a valid id, that one becomes the
  // second hotel's. If no hotel is free, the id stays as it is.
  const std::vector<HotelId> all = AllHotels();
  for (const auto& record : hotelData) {
    if (Contains(all, record->id)) continue;
    for (const HotelId hotel : all) {
      if (FindHotel(hotel)) continue;
      record->id = hotel;
      break;
    }
  }
}

std::shared_ptr<HotelData> SavedGameData::FindHotel(HotelId id) const {
  // If two records share an id, the first one counts.
  const auto found = std::ranges::find(hotelData, id, [](const auto& hotel) { return hotel->id; });
  return found == hotelData.end() ? nullptr : *found;
}

bool SavedGameData::IsHotelUnlocked(HotelId id) const { return unlockedHotels && Contains(*unlockedHotels, id); }

engine::OrderedMap<HotelId, SavedGameData::StationStates> SavedGameData::GetAllStationsInAction() const {
  using enum SupplyStationState;
  engine::OrderedMap<HotelId, StationStates> hotels;
  for (const auto& hotel : hotelData) {
    // This access creates the entry, even for a hotel with no station in action.
    StationStates& states = hotels[hotel->id];
    for (const auto& station : hotel->supplyStations) {
      const auto state = station->supplyStationState;
      if (state == InProgress || state == BuildingComplete) states[station->id] = state;
    }
  }
  return hotels;
}

std::vector<HotelId> AllHotels() {
  std::vector<HotelId> hotels;
  for (const engine::EnumEntry& entry : TableOf(HotelId()).Entries()) {
    // The entry with number 0 stands for no hotel.
    if (entry.value) hotels.push_back(static_cast<HotelId>(entry.value));
  }
  return hotels;
}

}  // namespace game
