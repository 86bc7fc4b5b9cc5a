/*
 * Owns the saved game: loads it, converts older records, credits what the hotels earned during an
 * absence, and answers questions about levels, stars, prestige, premium and vehicles. Initialize
 * has to run before the other methods, as it creates the stores and the income calculator they
 * use. Changes go into savedGameData in memory; Dirty marks them and Save writes them out.
 * Absences hang on timeHotelWasLeftTicks, where 0 means that no absence is running:
 * SaveHotelLeftTime sets it, and FillHotelIncome pays for it and clears it.
 */
#include "economy/progress/GameData.h"

#include <algorithm>
#include <chrono>

#include "core/CloudPlayerPrefs.h"
#include "core/Collections.h"
#include "core/SavedRecord.h"
#include "core/ServiceLocator.h"
#include "economy/ConditionInfo.h"
#include "economy/balance/HotelsData.h"
#include "economy/balance/RemoteData.h"
#include "economy/progress/IncomeCalculator.h"
#include "economy/progress/SaveCheck.h"
#include "economy/progress/SaveTimes.h"
#include "economy/progress/StoredMoney.h"
#include "engine/App.h"
#include "engine/base/Log.h"
#include "kit/Kit.h"

namespace game {

namespace {

engine::Date UniversalNow() { return engine::App::Get().clock.UtcNow(); }
// The start of the day by the device's clock. The daily checks below store this value and compare
// it for equality, so two calls on the same day agree.
std::int64_t Midnight() { return engine::App::Get().clock.DeviceNow().Midnight().ticks; }

std::string NameOf(HotelId hotel) { return std::string(engine::ToName(hotel)); }

const RemoteData* FindBalance(HotelId id) { return The<HotelBalances>().Find(id); }

/// How many levels each prestige has; 0 without a balance.
int LevelsOf(const RemoteData* balance) {
  return balance ? static_cast<int>(balance->hotelStarsInfoByPrestige.size()) : 0;
}

/// How many stars it takes to complete one prestige.
int StarsOfPrestige(const RemoteData* balance) {
  // The last row's count is the total, not a sum over the rows: rows of 10, 25 and 45 stars make a
  // prestige of 45.
  return LevelsOf(balance) ? balance->hotelStarsInfoByPrestige.back().starsCount : 0;
}

}  // namespace

GameData::GameData() = default;
GameData::~GameData() = default;

// The order matters. CheckHalloween needs the income calculator and may replace the open hotel's
// record, so it runs between creating the one and registering the other in OpenRecords.
// MoveVehicles reads The<HotelData>, so it follows OpenRecords.
void GameData::Initialize() {
  _currentHotelId = std::make_unique<PrefsString>("currentHotelId", NameOf(HotelId::Hotel_1));
  _savedGame = std::make_unique<PrefsJson<SavedGameData>>(
      "savedGame", std::make_shared<SavedGameData>(SavedGameData::DefaultSettings()));
  WasPremiumShownInSession = WasNoAdsShownInSession = false;
  savedGameData = _savedGame->Value();
  savedGameData->CheckOnNewHotels();
  BringIntoRange(*savedGameData);
  MoveTextDates();
  // An open hotel without a record would leave OpenRecords with nothing to register.
  if (!FindHotel(CurrentHotelId())) _currentHotelId->SetValue(NameOf(HotelId::Hotel_1));
  _savedGame->Save();

  incomeCalculator = std::make_unique<game::IncomeCalculator>(*this);
  CheckHalloween();
  OpenRecords();
  MoveVehicles();
  FillHotelsIncome();
  CheckStars();
  // Premium players see no adverts, but after an older release the publisher's kit may not know of it yet.
  if (savedGameData->isPremiumEnabled == 1 && kit::Kit::Exists()) kit::Kit::Get().publisher.SetPremium(true);
}

/// Registers the open hotel's saved record and balance as services; they stay the same objects while it is open.
void GameData::OpenRecords() {
  const auto& balances = ServiceLocator<HotelBalances>::Shared();
  ServiceLocator<HotelData>::Replace(FindHotel(CurrentHotelId()));
  // The balance lies inside HotelBalances, so this pointer shares ownership of the whole table
  // while pointing at one entry.
  ServiceLocator<RemoteData>::Replace({balances, balances->Find(CurrentHotelId())});
}

/// Older releases stored the time at which a hotel was left as text.
void GameData::MoveTextDates() {
  for (const auto& hotel : savedGameData->hotelData) {
    if (!hotel->timeHotelWasLeft || hotel->timeHotelWasLeft->empty()) continue;
    engine::Date left;
    const bool isRead = ReadSavedRecord("TimeHotelWasLeft", *hotel->timeHotelWasLeft, left);
    // A time already stored as ticks wins over the text. The text is emptied below even if it
    // could not be read, so it is tried once.
    if (isRead && hotel->timeHotelWasLeftTicks == 0) SetDateTime(*hotel, engine::App::Get().clock.ToUtc(left));
    hotel->timeHotelWasLeft = "";
  }
}

/// Locks and clears the seasonal hotel again, unless the player unlocked it himself.
void GameData::CheckHalloween() {
  constexpr HotelId kSeasonal = HotelId::Hotel_Halloween;
  if (!IsHotelUnlocked(kSeasonal) || savedGameData->wasHalloweenUnlockedManualy != 0) return;
  if (CurrentHotelId() == kSeasonal) _currentHotelId->SetValue(NameOf(HotelId::Hotel_1));
  incomeCalculator->TryResetHotelSavedMoney(kSeasonal);
  std::erase(*savedGameData->unlockedHotels, kSeasonal);
  std::erase_if(savedGameData->hotelData, [](const auto& hotel) { return hotel->id == kSeasonal; });
  // The list keeps an entry for the hotel, with nothing but its id filled in, so FindHotel goes on
  // finding it while it is locked.
  savedGameData->hotelData.emplace_back(std::make_shared<HotelData>())->id = kSeasonal;
  SaveNow();
}

/// Older releases kept the vehicles with the hotel. The player keeps those of both lists.
void GameData::MoveVehicles() {
  HotelData& hotel = The<HotelData>();
  // An unset list means that this hotel's vehicles were moved before. Just the open hotel is
  // handled here.
  if (!hotel.unlockedTransport) return;
  if (!savedGameData->unlockedTransport) savedGameData->unlockedTransport.emplace();
  if (hotel.unlockedTransport->empty()) return;
  auto& vehicles = *savedGameData->unlockedTransport;
  for (const TransportType vehicle : *hotel.unlockedTransport) {
    // Vehicles in both lists are kept once: A, B joined with B, C gives A, B, C.
    AddOnce(vehicles, vehicle);
  }
  hotel.unlockedTransport.reset();
  _savedGame->Save();
}

/// The earnings of a few minutes would be rounded to nothing at each start, so they are left to add up first.
bool GameData::WasJustLeft(HotelId hotel) const {
  constexpr auto kLeast = engine::TimeSpan::FromMinutes(10);
  const auto data = FindHotel(hotel);
  if (!data || data->timeHotelWasLeftTicks <= 0) return false;
  const engine::TimeSpan away = UniversalNow() - GetDateTime(*data);
  // 4 minutes away counts as just left, exactly 10 does not. Neither does a negative time, which
  // arises when the clock was set back; such a hotel is filled and its time stamped anew.
  return away >= engine::TimeSpan() && away < kLeast;
}

void GameData::FillHotelsIncome() {
  if (!WasGameSaved()) return;
  const auto start = std::chrono::steady_clock::now();
  incomeCalculator->absenceEnd = UniversalNow();  // the hotels went on earning while the game was closed
  // Loops over a copy, because saving raises OnSaving inside the loop and a listener that unlocked
  // a hotel would otherwise invalidate the iteration.
  for (const HotelId hotel : std::vector(GetUnlockedHotels())) {
    // A skipped hotel keeps its old leaving time, so its 4 minutes count towards the next start.
    if (hotel != CurrentHotelId() && WasJustLeft(hotel)) continue;
    FillHotelIncome(hotel);
    // FillHotelIncome has cleared the time. The other hotels need a new one to go on earning
    // unattended; the open one stays at 0.
    if (hotel != CurrentHotelId()) SaveHotelLeftTime(hotel, true);
  }
  incomeCalculator->absenceEnd.reset();
  const auto length = std::chrono::steady_clock::now() - start;
  engine::LogInfo("Hotels income fill time: {}", std::chrono::duration_cast<std::chrono::milliseconds>(length).count());
  SaveNow();
}

/// Gives each hotel at least the stars that its level requires, in case the balance has changed since.
void GameData::CheckStars() {
  for (const HotelId id : GetUnlockedHotels()) {
    const auto hotel = FindHotel(id);
    const RemoteData* balance = FindBalance(id);
    if (!hotel || !balance || balance->hotelStarsInfoByPrestige.empty() || hotel->upgradeLevel == 0) continue;
    // A hotel at level 2 has completed rows 0 and 1, so row 1 counts. With rows of 10, 25 and 45
    // at prestige 1, that is 25 + 45 = 70 stars.
    const int owed = GetTargetStarsCountForLevel(id, hotel->upgradeLevel - 1, false);
    if (hotel->startsCount >= owed) continue;
    hotel->startsCount = owed;
    SaveNow();
  }
}

void GameData::Save() {
  // Raised before the check, so that listeners can still write their state into the record and
  // mark it dirty for this very save.
  OnSaving.Raise();
  if (!_isDirty) return;
  _savedGame->Save();
  _isDirty = false;
}

void GameData::SaveNow() {
  Dirty();
  Save();
}

HotelId GameData::CurrentHotelId() const { return HotelIdFromString(_currentHotelId->Value()); }

// References taken earlier from The<HotelData> or The<RemoteData> still mean the previous hotel
// afterwards. Leaving times and income are not touched here.
void GameData::SwitchCurrentHotel(HotelId hotel) {
  _currentHotelId->SetValue(NameOf(hotel));
  OpenRecords();
}

void GameData::UnlockHotel(HotelId hotel) {
  if (hotel == HotelId::None || IsHotelUnlocked(hotel)) return;
  savedGameData->unlockedHotels->push_back(hotel);
  if (hotel == HotelId::Hotel_Halloween) savedGameData->wasHalloweenUnlockedManualy = 1;
  SaveNow();
}

int GameData::GetHotelLevel(HotelId id, bool full) const {
  const auto hotel = FindHotel(id);
  if (!hotel) return 0;
  // With 8 levels to a prestige, level 3 at prestige 2 is 19 in full and 3 otherwise.
  return hotel->upgradeLevel + (full ? hotel->prestigeLevel * LevelsOf(FindBalance(id)) : 0);
}

int GameData::GetHotelMaxLevel(HotelId id, bool full) const {
  const auto hotel = FindHotel(id);
  if (!hotel) return 0;
  // One more than the number of rows: with 8 levels this is 9, or 8 * 3 + 1 = 25 in full at
  // prestige 2.
  return LevelsOf(FindBalance(id)) * (full ? hotel->prestigeLevel + 1 : 1) + 1;
}

int GameData::GetHotelPrestige(HotelId id) const {
  const auto hotel = FindHotel(id);
  return hotel ? hotel->prestigeLevel : 0;
}

void GameData::UpdateHotelLevel(HotelId id, int amount) {
  if (const auto hotel = FindHotel(id)) hotel->upgradeLevel += amount;
  Dirty();
}

bool GameData::IsHotelFullyUpgraded(HotelId id) const {
  const auto hotel = FindHotel(id);
  const RemoteData* balance = FindBalance(id);
  return hotel && balance && hotel->upgradeLevel >= LevelsOf(balance);
}

bool GameData::CanUpgradePrestige(HotelId id) const {
  // The first test also guarantees a balance, so the pointer can be followed. Three scalers allow
  // a rise up to prestige 3, the last that GetPrestigeScaler can look up.
  return IsHotelFullyUpgraded(id) && GetHotelPrestige(id) < static_cast<int>(FindBalance(id)->prestigeScalers.size());
}

// Swaps the hotel's record for a new one, so whatever is not copied here starts from its default.
// The caller has to ask CanUpgradePrestige first, as nothing here checks it.
void GameData::UpHotelPrestige(HotelId id) {
  const auto old = FindHotel(id);
  if (!old) return;
  ResetHotelSavedMoney(id);
  const auto next = std::make_shared<HotelData>();
  next->id = id;
  next->prestigeLevel = old->prestigeLevel + 1;
  // Has to be read before the replacement below, while the old record with its upgrades is still
  // the one found by id. The sum carries the income of earlier prestiges along.
  next->savedIncomePerSec = old->savedIncomePerSec + GetIncomePerSecond(id, false);
  next->supplyStations = old->supplyStations;
  next->startsCount = GetStarsCountByPrestigeLevel(id, next->prestigeLevel);
  std::ranges::replace(savedGameData->hotelData, old, next);
  SetHotelToReset(id);
  SaveNow();
}

int GameData::GetStarsCountByPrestigeLevel(HotelId id, int prestigeLevel) const {
  return prestigeLevel * StarsOfPrestige(FindBalance(id));
}

int GameData::GetTargetStarsCountForLevel(HotelId id, int level, bool fullLevel) const {
  const RemoteData* balance = FindBalance(id);
  const int levels = LevelsOf(balance);
  if (!levels) return 0;
  const int prestige = GetHotelPrestige(id);
  // A full level counts through all prestiges: with 8 levels, 19 at prestige 2 becomes 3. The
  // clamp below gives a fully upgraded hotel the last row.
  if (fullLevel) level -= prestige * levels;
  return balance->hotelStarsInfoByPrestige[std::clamp(level, 0, levels - 1)].starsCount +
         GetStarsCountByPrestigeLevel(id, prestige);
}

int GameData::GetTargetStarsCount(HotelId id, bool fullLevel) const {
  return GetTargetStarsCountForLevel(id, GetHotelLevel(id, false), fullLevel);
}

bool GameData::IsUpgradeLevelReached(const UpgradeLevelReachedConditionInfo& info) const {
  return IsUpgradeLevelReached(info.hotel, info.id, info.level);
}
bool GameData::IsUpgradeLevelReached(HotelId hotelId, const std::string& objectId, int level) const {
  const auto hotel = FindHotel(hotelId);
  return hotel && hotel->IsUpgradeLevelReached(objectId, level);
}

void GameData::SaveHotelLeftTime(HotelId hotel, bool wasLeft) {
  const auto data = FindHotel(hotel);
  if (!data) return;
  SetDateTime(*data, wasLeft ? UniversalNow() : engine::Date());
  SaveNow();
}

engine::Date GameData::GetDateTime(HotelData& data) { return engine::Date::FromUnixTicks(data.timeHotelWasLeftTicks); }

void GameData::SetDateTime(HotelData& data, engine::Date time) {
  // Times before the Unix epoch become 0, which the other methods take as not left.
  data.timeHotelWasLeftTicks = std::max<std::int64_t>(0, time.UnixTicks());
}

void GameData::FillHotelIncome(HotelId id) {
  const auto hotel = FindHotel(id);
  if (!hotel || hotel->timeHotelWasLeftTicks <= 0) return;
  for (const auto& [objectId, amount] : incomeCalculator->CalculatePassiveIncome(id)) {
    SetStoredMoney(objectId, NameOf(id), amount);
  }
  // Cleared so that the same absence is not paid twice. Saving is left to the caller.
  hotel->timeHotelWasLeftTicks = 0;
}

void GameData::ResetHotelSavedMoney(HotelId hotel) {
  // The absence restarts from now if there was something to reset; otherwise the old leaving time
  // stands.
  if (incomeCalculator->TryResetHotelSavedMoney(hotel)) SaveHotelLeftTime(hotel, true);
}

float GameData::GetAllHotelIncome(HotelId hotel) const { return incomeCalculator->GetAllHotelIncome(hotel); }

float GameData::GetIncomePerSecond(HotelId hotel, bool useAdditional) const {
  return incomeCalculator->GetIncomePerSecond(hotel, useAdditional, false);
}

void GameData::UnlockTransport(TransportType type) {
  if (!savedGameData->unlockedTransport) savedGameData->unlockedTransport.emplace();
  auto& vehicles = *savedGameData->unlockedTransport;
  AddOnce(vehicles, type);
  SaveNow();
}

const std::vector<TransportType>& GameData::GetUnlockedTransport() const {
  // Static because a reference is returned, which must outlive the call even when no list has been
  // saved.
  static const std::vector<TransportType> none;
  return savedGameData->unlockedTransport ? *savedGameData->unlockedTransport : none;
}

void GameData::SetPermanentTransport(TransportType type) {
  if (type == savedGameData->permanentTransport) return;
  savedGameData->permanentTransport = type;
  SaveNow();
}

bool GameData::IsPremiumEnabled() const {
  // The date is held in Date::ticks, in UTC, unlike the leaving times, which are Unix ticks; the
  // two must not be mixed. Either the date or the flag is enough.
  return savedGameData->expirationPremiumDate > UniversalNow().ticks || savedGameData->isPremiumEnabled == 1;
}

void GameData::SetExpirationPremiumDate(std::int64_t ticks) {
  savedGameData->expirationPremiumDate = ticks;
  SaveNow();
}

void GameData::SetPremiumActive(bool isActive) {
  savedGameData->isPremiumEnabled = isActive;
  SaveNow();
}

void GameData::SetCheckedPremium() {
  savedGameData->lastCheckPremiumDate = Midnight();
  SaveNow();
}
bool GameData::IsCheckedPremiumToday() const { return savedGameData->lastCheckPremiumDate == Midnight(); }

// Recorded twice: the date survives a restart and answers for the day, while the session flag is
// cleared by Initialize.
void GameData::SetPremiumShownToday() {
  savedGameData->lastShownPremiumDate = Midnight();
  WasPremiumShownInSession = true;
  SaveNow();
}
bool GameData::WasPremiumShownToday() const { return savedGameData->lastShownPremiumDate == Midnight(); }

void GameData::SetNoAdsShownToday() {
  savedGameData->lastShownNoAdsDate = Midnight();
  WasNoAdsShownInSession = true;
  SaveNow();
}
bool GameData::WasNoAdsShownToday() const { return savedGameData->lastShownNoAdsDate == Midnight(); }

}  // namespace game
