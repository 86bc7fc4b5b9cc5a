#pragma once

#include <memory>
#include <string>
#include <vector>

#include "core/PrefsValues.h"
#include "economy/SupplyType.h"
#include "economy/UpgradeEventType.h"
#include "economy/balance/GamePrices.h"
#include "economy/balance/RemoteData.h"
#include "economy/progress/SavedGameData.h"

namespace game {
struct BuilderConfig;
struct SupplyStationConfig;
class ICondition;
struct UpgradeLevelReachedConditionInfo;
struct IngameOfferData;
struct PlayerData;
class IncomeCalculator;
struct ItemsTransferData;
struct RoomUpgradeData;
struct Purchases;
class CurrencyData;
struct SoundData;

class HotelsData;
struct NetworkTimeData;

/// The configuration of the game and the only way to its saved progress. Changes of saved records are marked with
/// `Dirty`; the autosave then writes them within seconds. "Saves" below means: at once.
class GameData : public engine::Mortal {
 public:
  GameData();
  ~GameData() override;

  // --- Configuration: read from content, then overwritten by the remote values, once a start ---
  std::vector<RemoteData> remoteData;  // a balance for each hotel
  std::shared_ptr<HotelsData> hotelsData;
  std::shared_ptr<CurrencyData> currencyData;
  std::shared_ptr<game::BuilderConfig> builderConfig;
  std::shared_ptr<IngameOfferData> ingameOfferData;
  std::shared_ptr<game::RoomUpgradeData> roomUpgradeData;
  std::shared_ptr<NetworkTimeData> networkTimeData;
  std::shared_ptr<PlayerData> playerData;
  std::shared_ptr<ItemsTransferData> itemsTransferData;
  std::shared_ptr<SoundData> soundData;
  std::shared_ptr<game::Purchases> Purchases;
  GamePrices prices;

  void ReadContent();
  void FillRemoteBalance();
  RemoteData* FindBalance(HotelId id);
  const RemoteData* FindBalance(HotelId id) const { return const_cast<GameData*>(this)->FindBalance(id); }

  // --- Saved progress ---
  std::shared_ptr<SavedGameData> savedGameData;
  std::shared_ptr<HotelData> currentHotel;
  RemoteData* currentRemoteData = nullptr;  // its balance
  std::shared_ptr<game::IncomeCalculator> incomeCalculator;

  /// Reads the saved game. Once, after its migration and before anything else below.
  void Initialize();
  void Dirty() { _isDirty = true; }
  /// Writes the saved game if it is dirty.
  void Save();
  /// The last moment to put into the records what must not be lost.
  engine::Event<> OnSaving;

  HotelId CurrentHotelId() const;
  void SwitchCurrentHotel(HotelId hotel);
  std::shared_ptr<HotelData> FindHotel(HotelId id) const { return savedGameData->FindHotel(id); }

  // --- Hotels: level, prestige, stars ---
  /// Saves, unless it is unlocked already.
  void UnlockHotel(HotelId hotel);
  const std::vector<HotelId>& GetUnlockedHotels() const { return *savedGameData->unlockedHotels; }
  bool IsHotelUnlocked(HotelId id) const { return savedGameData->IsHotelUnlocked(id); }
  /// The saved level within the prestige, or counted over all (`full`).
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

  // --- Income of hotels that are not open ---
  /// The hotel was left now, or is open. Saves.
  void SaveHotelLeftTime(HotelId hotel, bool wasLeft);
  /// Universal time; 1970 when it is open or was never left.
  static engine::Date GetDateTime(HotelData& data);
  static void SetDateTime(HotelData& data, engine::Date time);
  /// Turns what the hotel earned since it was left into money on its stacks.
  void FillHotelIncome(HotelId id);
  void ResetHotelSavedMoney(HotelId hotel);
  float GetAllHotelIncome(HotelId hotel) const;
  float GetIncomePerSecond(HotelId hotel, bool useAdditional) const;

  // --- The player: vehicles, premium. All of these save ---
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

  // --- Objects of the open hotel. Whoever calls marks the game dirty, but for those that say so ---
  bool IsUnlockedItem(const std::string& id) const;
  void UnlockItem(const std::string& id);
  const std::vector<game::ConciergeId>& GetUnlockConcierges() const { return currentHotel->unlockConcierge; }
  void UnlockConcierge(game::ConciergeId id);
  int GetConciergeUpgrades() const { return static_cast<int>(currentHotel->unlockConcierge.size()); }
  const std::vector<CleanerId>& GetUnlockCleaners() const { return currentHotel->unlockCleaner; }
  void UnlockCleaner(CleanerId id);
  void UpgradeSupplier(const std::string& name, int level);  // marks dirty
  CleanerUnlockInfo* GetSupplierUnlockInfo(const std::string& name) const;
  void UpgradeCleaner(const std::string& id, int level);  // marks dirty
  CleanerUnlockInfo* GetCleanerUpgrades(const std::string& id) const;
  const ConciergeUpgradeSpeedData& GetConciergeData() const;
  const CleanerUpgradeSpeedData& GetCleanerData() const;
  void UpgradeRoom(const std::string& id, int level, int variationNumber);
  /// Of the open hotel for `None`.
  RoomUnlockInfo* GetRoomUpgrades(const std::string& id, HotelId hotelId = HotelId::None) const;
  const SavedList<RoomUnlockInfo>& GetAllUnlockedRooms(HotelId id) const { return FindHotel(id)->unlockedRooms; }
  const std::vector<RoomUnlockOrderInfo>& GetRoomsUpgradeOrder(HotelId id) const {
    return FindHotel(id)->roomsUpgradeOrder;
  }
  bool IsUpgradeLevelReached(const UpgradeLevelReachedConditionInfo& info) const;
  bool IsUpgradeLevelReached(HotelId hotelId, const std::string& objectId, int level) const {
    return IsUpgradeLevelReached(*savedGameData, hotelId, objectId, level);
  }
  static bool IsUpgradeLevelReached(const SavedGameData& game, HotelId hotelId, const std::string& objectId, int level);

  // --- Water and electricity. What changes a station saves ---
  SupplyStationInfo& GetSupplyStationInfo(HotelId hotelId, const std::string& id);
  void LevelUpSupplyStation(HotelId hotelId, const std::string& id);
  void SetSupplyActionsTimes(HotelId hotelId, const std::string& id, engine::Date startTime, engine::Date endTime);
  void SetSupplySkippedRwTime(HotelId hotelId, const std::string& id, int time);
  void SetSupplySkippedHardTime(HotelId hotelId, const std::string& id, int time);
  void SetSupplyCompleteState(HotelId hotelId, const std::string& id);
  int GetCurrentSupplyValue(HotelId hotelId, SupplyType supplyType) const;
  using StationStates = engine::OrderedMap<std::string, SupplyStationState>;
  /// Being built or just finished; every hotel has an entry.
  engine::OrderedMap<HotelId, StationStates> GetAllStationsInAction() const;
  StationStates GetAllStationsInProgressByType(HotelId hotelId, SupplyType type) const;
  const std::vector<SupplyStationConfig>& GetAllStations() const;
  /// What a level of an object needs at the hotel's prestige; none when it needs nothing.
  const ResourcesConditionInfoByLevel* GetResourcesByLevel(HotelId hotel, const std::string& itemId, int level) const;
  float GetRoomDecreaseCoeffForHotel(HotelId hotel) const;

  // --- Costs and rewards, by the prestige of the hotel ---
  /// What is left to pay for an object of the open hotel: the saved record itself, brought in line with the price list.
  /// None, with a log line, when there is no price.
  std::shared_ptr<CostData> GetRoomUnlockData(const std::string& id);
  /// A copy of its price; none when there is none.
  std::optional<CostData> GetRoomUnlockDataRemote(const std::string& id) const;
  float GetPrestigeScaler(HotelId hotel) const;
  int MoneyCountInStack() const;
  RoomIncomeInfo GetUpgradeRoomData(int roomLevel, bool isPremium) const;
  Price Tips(int roomLevel, bool isPremium) const { return GetUpgradeRoomData(roomLevel, isPremium).tips; }
  float GetServiceUseReward(UpgradeEventType type) const;
  Price GetVipReward() const;
  Price GetGuestReward() const;
  Price ConvertPriceByPrestige(const Price& price) const;
  /// -1 when there are none.
  int GetStarsForItemUpgrade(UpgradeEventType type, int currentLevel) const;
  std::vector<Price> GetHotelLevelReachReward() const;
  std::vector<Price> GetPrestigeUpgradeRewardByLevel(HotelId hotel, int prestige) const;

 private:
  void SaveNow();
  void CheckHalloween();
  void MoveVehicles();
  void FillHotelsIncome();
  void CheckStars();

  std::unique_ptr<PrefsString> _currentHotelId;
  std::unique_ptr<PrefsJson<SavedGameData>> _savedGame;
  bool _isDirty = false;
};

}  // namespace game
