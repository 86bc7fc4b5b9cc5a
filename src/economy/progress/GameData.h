#pragma once

#include <memory>
#include <string>
#include <vector>

#include "core/PrefsValues.h"
#include "economy/progress/SavedGameData.h"

namespace game {
class IncomeCalculator;
struct UpgradeLevelReachedConditionInfo;

/// The only way to the saved progress. Changes of saved records are marked with `Dirty`; the autosave then writes them
/// within seconds. "Saves" in a comment below means that the function puts them into the preferences at once; these
/// reach the disk with the next autosave.
///
/// For the open hotel there are two more services: `The<HotelData>()`, its saved progress, and `The<RemoteData>()`, its
/// prices and other balance values.
class GameData : public engine::Mortal {
 public:
  GameData();
  ~GameData() override;

  std::shared_ptr<SavedGameData> savedGameData;
  std::unique_ptr<game::IncomeCalculator> incomeCalculator;

  /// Reads the saved game. Call it once, after the migration and before anything else below.
  void Initialize();
  void Dirty() { _isDirty = true; }
  /// Puts the saved game into the preferences if it is dirty.
  void Save();
  /// Raised by each `Save`: the last chance to put into the records what must not be lost.
  engine::Event<> OnSaving;

  HotelId CurrentHotelId() const;
  void SwitchCurrentHotel(HotelId hotel);
  std::shared_ptr<HotelData> FindHotel(HotelId id) const { return savedGameData->FindHotel(id); }

  // --- Hotels: level, prestige, stars ---
  /// Saves, unless it is unlocked already.
  void UnlockHotel(HotelId hotel);
  const std::vector<HotelId>& GetUnlockedHotels() const { return *savedGameData->unlockedHotels; }
  bool IsHotelUnlocked(HotelId id) const { return savedGameData->IsHotelUnlocked(id); }
  /// The saved level within the prestige, or with `full` counted over all prestiges.
  int GetHotelLevel(HotelId id, bool full) const;
  int GetHotelMaxLevel(HotelId id, bool full) const;
  int GetHotelPrestige(HotelId id) const;
  void UpdateHotelLevel(HotelId id, int amount);
  bool IsHotelFullyUpgraded(HotelId id) const;
  bool CanUpgradePrestige(HotelId id) const;
  /// The hotel starts anew on the next prestige. Saves.
  void UpHotelPrestige(HotelId id);
  int GetStarsCountByPrestigeLevel(HotelId id, int prestigeLevel) const;
  /// The stars at which the level after this one is reached.
  int GetTargetStarsCountForLevel(HotelId id, int level, bool fullLevel) const;
  int GetTargetStarsCount(HotelId id, bool fullLevel) const;
  bool IsUpgradeLevelReached(const UpgradeLevelReachedConditionInfo& info) const;
  bool IsUpgradeLevelReached(HotelId hotelId, const std::string& objectId, int level) const;

  // --- Income of hotels that are not open ---
  /// Notes that the hotel was left just now, or that it is open. Saves.
  void SaveHotelLeftTime(HotelId hotel, bool wasLeft);
  /// Universal time; 1970 when it is open or was never left.
  static engine::Date GetDateTime(HotelData& data);
  static void SetDateTime(HotelData& data, engine::Date time);
  /// Turns what the hotel earned since it was left into money on its stacks.
  void FillHotelIncome(HotelId id);
  void ResetHotelSavedMoney(HotelId hotel);
  float GetAllHotelIncome(HotelId hotel) const;
  float GetIncomePerSecond(HotelId hotel, bool useAdditional) const;

  // --- The player: vehicles, premium. All that change something save ---
  void UnlockTransport(TransportType type);
  const std::vector<TransportType>& GetUnlockedTransport() const;
  TransportType GetPermanentTransport() const { return savedGameData->permanentTransport; }
  void SetPermanentTransport(TransportType type);
  bool IsPremiumEnabled() const;
  /// In ticks since the year 1, universal time.
  void SetExpirationPremiumDate(std::int64_t ticks);
  void SetPremiumActive(bool isActive);
  void SetCheckedPremium();
  bool IsCheckedPremiumToday() const;
  void SetPremiumShownToday();
  bool WasPremiumShownToday() const;
  void SetNoAdsShownToday();
  bool WasNoAdsShownToday() const;
  bool WasPremiumShownInSession = false;
  bool WasNoAdsShownInSession = false;

 private:
  void SaveNow();
  void OpenRecords();
  void MoveTextDates();
  void CheckHalloween();
  void MoveVehicles();
  bool WasJustLeft(HotelId hotel) const;
  void FillHotelsIncome();
  void CheckStars();

  std::unique_ptr<PrefsString> _currentHotelId;
  std::unique_ptr<PrefsJson<SavedGameData>> _savedGame;
  bool _isDirty = false;
};

}  // namespace game
