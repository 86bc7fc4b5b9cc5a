#pragma once

#include "economy/PlayerSkinType.h"
#include "economy/progress/HotelData.h"

namespace game {

/// The saved game: the preference "savedGame". Dates in ticks since the year 1. Stored by the names and in the order of
/// `Describe`: never change those.
struct SavedGameData {
  std::optional<std::vector<HotelId>> unlockedHotels;  // in the order of unlocking
  SavedList<HotelData> hotelData;
  std::optional<std::vector<TransportType>> unlockedTransport;
  TransportType permanentTransport = TransportType::None;
  PlayerSkinType playerSkin = PlayerSkinType::PlayerSkinDefault;
  std::int64_t expirationPremiumDate = 0;  // universal time; the next three are local dates
  std::int64_t lastCheckPremiumDate = 0;
  std::int64_t lastShownPremiumDate = 0;
  std::int64_t lastShownNoAdsDate = 0;
  int wasHalloweenUnlockedManualy = 0;
  int isPremiumEnabled = 0;

  static void Describe(engine::Fields<SavedGameData>& fields);

  /// The saved game of a new player.
  static SavedGameData DefaultSettings();
  /// Adds what a game saved by an older release lacks: a record for each hotel, and the first hotel.
  void CheckOnNewHotels();

  std::shared_ptr<HotelData> FindHotel(HotelId id) const;
  bool IsHotelUnlocked(HotelId id) const;

  using StationStates = engine::OrderedMap<std::string, SupplyStationState>;
  /// The stations that are being built, or are finished and wait to be opened; every hotel has an entry.
  engine::OrderedMap<HotelId, StationStates> GetAllStationsInAction() const;

 private:
  void RestoreLostIds();
};

/// All hotels, in order of their numbers.
std::vector<HotelId> AllHotels();

}  // namespace game
