#pragma once

#include <memory>
#include <string>
#include <vector>

#include "builder/SupplyType.h"
#include "core/PrefsValues.h"
#include "progression/UpgradeEventType.h"
#include "startup/GamePrices.h"
#include "startup/RemoteData.h"
#include "startup/SavedGameData.h"

namespace builder {
struct BuilderConfig;
struct SupplyStationConfig;
}  // namespace builder
namespace core {
class ICondition;
struct UpgradeLevelReachedConditionInfo;
}  // namespace core
namespace passes {
struct IngameOfferData;
}
namespace player {
struct PlayerData;
}
namespace progression {
class IncomeCalculator;
struct ItemsTransferData;
struct RoomUpgradeData;
}  // namespace progression
namespace store {
struct Purchases;
}
namespace ui {
class CurrencyData;
class SocialNetworksData;
struct SoundData;
class Wallet;
}  // namespace ui

namespace startup {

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
  std::shared_ptr<ui::CurrencyData> currencyData;
  std::shared_ptr<builder::BuilderConfig> builderConfig;
  std::shared_ptr<passes::IngameOfferData> ingameOfferData;
  std::shared_ptr<progression::RoomUpgradeData> roomUpgradeData;
  std::shared_ptr<NetworkTimeData> networkTimeData;
  std::shared_ptr<player::PlayerData> playerData;
  std::shared_ptr<progression::ItemsTransferData> itemsTransferData;
  std::shared_ptr<ui::SoundData> soundData;
  std::shared_ptr<store::Purchases> Purchases;
  std::shared_ptr<ui::SocialNetworksData> socialNetworksData;
  GamePrices prices;

  void ReadContent();
  void FillRemoteBalance();
  RemoteData* FindBalance(HotelId id);
  const RemoteData* FindBalance(HotelId id) const { return const_cast<GameData*>(this)->FindBalance(id); }

  // --- Saved progress ---
  std::shared_ptr<ui::Wallet> wallet;
  std::shared_ptr<SavedGameData> savedGameData;
  std::shared_ptr<HotelData> currentHotel;
  RemoteData* currentRemoteData = nullptr;  // its balance
  std::shared_ptr<progression::IncomeCalculator> incomeCalculator;

  /// Reads the saved game. Once, after its migration and before anything else below.
  void Initialize();
  void Dirty() { _isDirty = true; }
  /// Writes the saved game if it is dirty.
  void Save();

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
  void UnlockTransport(player::TransportType type);
  const std::vector<player::TransportType>& GetUnlockedTransport() const;
  player::TransportType GetPermanentTransport() const { return savedGameData->permanentTransport; }
  void SetPermanentTransport(player::TransportType type);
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
  const std::vector<staff::ConciergeId>& GetUnlockConcierges() const { return currentHotel->unlockConcierge; }
  void UnlockConcierge(staff::ConciergeId id);
  int GetConciergeUpgrades() const { return static_cast<int>(currentHotel->unlockConcierge.size()); }
  const std::vector<staff::CleanerId>& GetUnlockCleaners() const { return currentHotel->unlockCleaner; }
  void UnlockCleaner(staff::CleanerId id);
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
  bool IsUpgradeLevelReached(const core::UpgradeLevelReachedConditionInfo& info) const;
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
  int GetCurrentSupplyValue(HotelId hotelId, builder::SupplyType supplyType) const;
  using StationStates = engine::OrderedMap<std::string, builder::SupplyStationState>;
  /// Being built or just finished; every hotel has an entry.
  engine::OrderedMap<HotelId, StationStates> GetAllStationsInAction() const;
  StationStates GetAllStationsInProgressByType(HotelId hotelId, builder::SupplyType type) const;
  const std::vector<builder::SupplyStationConfig>& GetAllStations() const;
  /// What a level of an object needs at the hotel's prestige; none when it needs nothing.
  const ResourcesConditionInfoByLevel* GetResourcesByLevel(HotelId hotel, const std::string& itemId, int level) const;
  float GetRoomDecreaseCoeffForHotel(HotelId hotel) const;

  // --- Costs and rewards, by the prestige of the hotel ---
  /// What is left to pay for an object of the open hotel: the saved record itself, brought in line with the price list.
  /// None, with a log line, when there is no price.
  std::shared_ptr<ui::CostData> GetRoomUnlockData(const std::string& id);
  /// A copy of its price; none when there is none.
  std::optional<ui::CostData> GetRoomUnlockDataRemote(const std::string& id) const;
  float GetPrestigeScaler(HotelId hotel) const;
  int MoneyCountInStack() const;
  RoomIncomeInfo GetUpgradeRoomData(int roomLevel, bool isPremium) const;
  ui::Price Tips(int roomLevel, bool isPremium) const { return GetUpgradeRoomData(roomLevel, isPremium).tips; }
  float GetServiceUseReward(progression::UpgradeEventType type) const;
  ui::Price GetVipReward() const;
  ui::Price GetGuestReward() const;
  ui::Price ConvertPriceByPrestige(const ui::Price& price) const;
  /// -1 when there are none.
  int GetStarsForItemUpgrade(progression::UpgradeEventType type, int currentLevel) const;
  std::vector<ui::Price> GetHotelLevelReachReward() const;
  std::vector<ui::Price> GetPrestigeUpgradeRewardByLevel(HotelId hotel, int prestige) const;

 private:
  void SaveNow();
  void CheckHalloween();
  void MoveVehicles();
  void FillHotelsIncome();
  void CheckStars();

  std::unique_ptr<core::PrefsString> _currentHotelId;
  std::unique_ptr<core::PrefsJson<SavedGameData>> _savedGame;
  bool _isDirty = false;
};

}  // namespace startup
