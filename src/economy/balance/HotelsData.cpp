/*
 * Answers questions about hotels: their currency, order, income limits, unlock conditions and
 * passive income upgrades. The authored file fills most tables through Describe,
 * AddPassiveIncomeUpgrades adds the upgrades of each hotel, and FillRemote then replaces single
 * parts with remote values. Which upgrades a player has used is not kept in this record but in
 * CloudPlayerPrefs, and is read again on each question. Most lookups answer a missing row with a
 * neutral value such as None, null or a default, and do not throw.
 */
#include "economy/balance/HotelsData.h"

#include <algorithm>

#include "core/CloudPlayerPrefs.h"
#include "core/Collections.h"
#include "core/EnumText.h"
#include "core/ICondition.h"
#include "core/SavedRecord.h"
#include "economy/balance/Limits.h"
#include "economy/balance/RemoteRows.h"
#include "economy/balance/TessomGameConfig.h"
#include "engine/base/Log.h"

namespace game {

namespace {

using UsedUpgrades = engine::OrderedMap<HotelId, std::vector<PassiveIncomeUpgradeType>>;
// Players' saves are stored under this key, so changing it would make used upgrades available
// again.
constexpr const char* kUsedUpgradesKey = "UsedPassiveIncomeUpgrades";

UsedUpgrades ReadUsedUpgrades() {
  UsedUpgrades used;
  ReadSavedRecord(kUsedUpgradesKey, CloudPlayerPrefs::GetString(kUsedUpgradesKey), used);
  return used;
}

// A hotel without an entry has used nothing yet.
bool IsUsed(const UsedUpgrades& used, HotelId hotel, PassiveIncomeUpgradeType type) {
  const auto* types = used.Find(hotel);
  return types && Contains(*types, type);
}

}  // namespace

void HotelsData::FillRemote(const TessomGameConfig& config) {
  // Each part has its own Attempt, so a document that can't be read costs only its own values and
  // the parts after it are still filled.
  Attempt("Exception filling hotels accumulation limit: ", [&] {
    auto byPrestige = engine::ParseJson<std::vector<int>>(config.hotelAccumulationLimits);
    // An empty list is refused because GetHotelLimitByPrestige would then return 0 for every
    // prestige. The current limits are replaced only after all new ones have passed the check.
    if (byPrestige.empty()) throw std::runtime_error("the list is empty");
    for (const int most : byPrestige) limits::kReward.Check(most);
    hotelAccumulationLimits = std::move(byPrestige);
  });
  hotelIncomeLimitToNotify = config.hotelIncomeNotificationThreshold;
  Attempt("Exception deserializing piggy unlock condition: ", [&] {
    const auto conditions =
        engine::ParseJson<engine::OrderedMap<std::string, std::string>>(config.featuresOpenConditions);
    for (const auto& [name, condition] : conditions) {
      const auto feature = engine::FromName<FeatureType>(name);
      // Parsed before the row is looked up, so a malformed condition ends the loop even under an
      // unknown feature name. Rows handled before it keep their new condition, and later ones keep
      // their old one.
      auto info = DeserializeOpenCondition(condition);
      auto* row = feature ? FindRow<&HotelFeatureUnlockInfo::featureType>(featuresConditions, *feature) : nullptr;
      // Only features that already have a row in the authored table can be changed; a remote
      // document can't add one.
      if (row) row->condition = std::move(info);
    }
  });
  Attempt("Exception filling productMarkers: ",
          [&] { productMarkers = engine::ParseJson<std::vector<ProductMarker>>(config.BankLotMarkers); });
}

void HotelsData::AddPassiveIncomeUpgrades(HotelId hotel, const std::vector<HotelBalance::IncomeUpgrade>& upgrades) {
  // A row is appended without looking for an existing one, so this should be called once per
  // hotel.
  PassiveInfoByHotel& row = passiveIncomeUpgradesInfos.emplace_back(PassiveInfoByHotel{hotel, {}});
  // The shorter list decides: five upgrades with three names give three entries. The names come
  // from the authored file, so it must be read before this is called, or nothing is added.
  for (std::size_t i = 0; i < std::min(upgrades.size(), passiveIncomeUpgradeNames.size()); ++i) {
    // The type follows from the position: the first upgrade gets enum value 1, the second 2. Saves
    // store these types, so reordering the designers' list would change which upgrades count as
    // used.
    const auto type = static_cast<PassiveIncomeUpgradeType>(i + 1);
    const Price cost = {Currency::Token, static_cast<float>(upgrades[i].price)};
    row.infos.push_back({type, passiveIncomeUpgradeNames[i], cost, upgrades[i].income});
  }
}

// The result points into this record, so writing through it changes the stored upgrade, and it
// must not outlive the record. Null when the hotel or the type has no row.
HotelsData::PassiveIncomeUpgradeInfo* HotelsData::FindPassiveIncomeUpgrade(HotelId hotel,
                                                                           PassiveIncomeUpgradeType type) {
  auto* row = FindRow<&PassiveInfoByHotel::id>(passiveIncomeUpgradesInfos, hotel);
  return row ? FindRow<&PassiveIncomeUpgradeInfo::type>(row->infos, type) : nullptr;
}

game::Currency HotelsData::GetCurrencyByHotel(HotelId id) const {
  const auto* row = FindRow<&MainCurrencyByHotel::id>(currecyForHotel, id);
  // A hotel that is not in the table earns dollars.
  return row ? row->currency : game::Currency::Dollar;
}

const HotelsData::HotelLocationInfo* HotelsData::GetHotelInfo(HotelId id) const {
  return FindRow<&HotelLocationInfo::id>(infos, id);
}

engine::SpriteRef HotelsData::GetHotelResultIcon(HotelId id) const {
  const HotelLocationInfo* info = GetHotelInfo(id);
  return info ? info->resultIcon : engine::SpriteRef();
}

HotelId HotelsData::GetSubsequentHotel(HotelId currentHotelId) const {
  const auto found = std::ranges::find(hotelsSequence, currentHotelId);
  // The last hotel and one that is not in the sequence both give None, so callers can't tell the
  // two apart.
  if (found == hotelsSequence.end() || std::next(found) == hotelsSequence.end()) return HotelId::None;
  return *std::next(found);
}

int HotelsData::GetHotelLimitByPrestige(int prestige) const {
  // This has to come before the clamp: with an empty list the upper bound would be -1, below the
  // lower bound of 0, which std::clamp does not allow.
  if (hotelAccumulationLimits.empty()) return 0;
  // A prestige beyond the list uses the last limit. With limits 100, 200 and 300, prestige 5 gives
  // 300 and prestige -1 gives 100.
  return hotelAccumulationLimits[std::clamp<int>(prestige, 0, static_cast<int>(hotelAccumulationLimits.size()) - 1)];
}

// Never returns null: a hotel without a row, or with a row that has no condition, gets an elevator
// that stays locked.
std::shared_ptr<ICondition> HotelsData::GetElevatorConditionByHotel(HotelId id) const {
  const auto* row = FindRow<&ElevatorUnlockConditionByHotel::id>(elevatorsConditions, id);
  if (row && row->unlockCondition) return row->unlockCondition;
  return std::make_shared<AlwaysLocked>();
}

// Here null is a possible answer, for a feature without a row or without a condition, so callers
// have to check for it.
std::shared_ptr<ConditionInfo> HotelsData::GetUnlockConditionByFeature(FeatureType feature) const {
  const auto* row = FindRow<&HotelFeatureUnlockInfo::featureType>(featuresConditions, feature);
  return row ? row->condition : nullptr;
}

MarkerType HotelsData::GetProductMarker(const std::string& productId) const {
  const auto* row = FindRow<&ProductMarker::productId>(productMarkers, productId);
  return row ? row->marker : MarkerType::none;
}

std::vector<HotelsData::PassiveIncomeUpgradeInfo> HotelsData::GetPassiveIncomeUpgradeInfos(HotelId hotel,
                                                                                           bool all) const {
  const auto* row = FindRow<&PassiveInfoByHotel::id>(passiveIncomeUpgradesInfos, hotel);
  if (!row) return {};
  // A copy, so that filtering out used upgrades leaves the shared table as it is.
  auto upgrades = row->infos;
  if (!all) {
    const UsedUpgrades used = ReadUsedUpgrades();
    std::erase_if(upgrades, [&](const auto& upgrade) { return IsUsed(used, hotel, upgrade.type); });
  }
  return upgrades;
}

std::vector<HotelsData::PassiveIncomeUpgradeInfo> HotelsData::GetUsedPassiveUpgrades(HotelId hotel) const {
  // Asks for all upgrades, because the default filter would already have removed the used ones
  // that are wanted here.
  auto upgrades = GetPassiveIncomeUpgradeInfos(hotel, true);
  const UsedUpgrades used = ReadUsedUpgrades();
  std::erase_if(upgrades, [&](const auto& upgrade) { return !IsUsed(used, hotel, upgrade.type); });
  return upgrades;
}

void HotelsData::SetPassiveGradeUsed(HotelId hotel, PassiveIncomeUpgradeType type) {
  UsedUpgrades used = ReadUsedUpgrades();
  // The first use in a hotel creates its list. Marking a type twice stores it twice, which changes
  // no answer, since IsUsed only asks whether the type is present.
  used[hotel].push_back(type);
  // The record is saved as a whole, which is why it is read again just before the change: the
  // entries of other hotels must be written back too.
  CloudPlayerPrefs::SetString(kUsedUpgradesKey, engine::ToJson(used));
}

// Reads two forms, told apart by what follows the first dot. "Hotel_2.5" means that Hotel_2 has
// reached level 5, and "Hotel_1.Zone_2.3" means that Zone_2 in Hotel_1 has reached level 3. The
// level is the last character alone, so it is a single digit.
std::shared_ptr<ConditionInfo> HotelsData::DeserializeOpenCondition(const std::string& condition) {
  const auto dot = condition.find('.');
  const char last = condition.empty() ? '\0' : condition.back();
  // This also rules out text that ends in the dot, so the rest below has at least one character.
  if (dot == std::string::npos || last < '0' || last > '9') {
    throw std::runtime_error("\"" + condition + "\" is no condition");
  }
  // An unknown hotel name doesn't throw; the condition is created for HotelId::None.
  const HotelId hotel = ParseEnum<HotelId>(condition.substr(0, dot)).value_or(HotelId::None);
  const std::string rest = condition.substr(dot + 1);
  if (rest.size() == 1) {
    auto info = std::make_shared<HotelLevelReachedConditionInfo>();
    info->hotel = hotel;
    info->level = last - '0';
    return info;
  }
  auto info = std::make_shared<UpgradeLevelReachedConditionInfo>();
  info->hotel = hotel;
  // Drops the last two characters, the dot and the digit: "Zone_2.3" becomes "Zone_2". An id with
  // dots of its own stays whole, so "Zone_1.Room_01.2" gives "Zone_1.Room_01".
  info->id = rest.substr(0, rest.size() - 2);
  info->level = last - '0';
  return info;
}

HotelId HotelIdFromString(const std::string& value) {
  // Accepts any letter case, and turns text that names no hotel into None.
  return ParseEnum<HotelId>(value, LetterCase::Ignored).value_or(HotelId::None);
}

void HotelsData::HotelLocationInfo::Describe(engine::Fields<HotelLocationInfo>& fields) {
  fields.Add<&HotelLocationInfo::id>("id")
      .Add<&HotelLocationInfo::icon>("icon")
      .Add<&HotelLocationInfo::resultIcon>("resultIcon")
      .Add<&HotelLocationInfo::description>("description");
}

void HotelsData::MainCurrencyByHotel::Describe(engine::Fields<MainCurrencyByHotel>& fields) {
  fields.Add<&MainCurrencyByHotel::id>("id").Add<&MainCurrencyByHotel::currency>("currency");
}

void HotelsData::ElevatorUnlockConditionByHotel::Describe(engine::Fields<ElevatorUnlockConditionByHotel>& fields) {
  fields.Add<&ElevatorUnlockConditionByHotel::id>("id").Add<&ElevatorUnlockConditionByHotel::unlockCondition>(
      "unlockCondition");
}

void HotelsData::LoadConditionInfo::Describe(engine::Fields<LoadConditionInfo>& fields) {
  fields.Add<&LoadConditionInfo::bundle>("bundle").Add<&LoadConditionInfo::condition>("condition");
}

void HotelsData::HotelFeatureUnlockInfo::Describe(engine::Fields<HotelFeatureUnlockInfo>& fields) {
  fields.Add<&HotelFeatureUnlockInfo::featureType>("featureType").Add<&HotelFeatureUnlockInfo::condition>("condition");
}

void HotelsData::ProductMarker::Describe(engine::Fields<ProductMarker>& fields) {
  fields.Add<&ProductMarker::productId>("productId").Add<&ProductMarker::marker>("marker");
}

// passiveIncomeUpgradesInfos is not listed because it is not part of this file:
// AddPassiveIncomeUpgrades builds it from the hotels' balance and the names read here.
void HotelsData::Describe(engine::Fields<HotelsData>& fields) {
  fields.Add<&HotelsData::infos>("infos")
      .Add<&HotelsData::hotelsSequence>("hotelsSequence")
      .Add<&HotelsData::hotelIncomeLimitToNotify>("hotelIncomeLimitToNotify")
      .Add<&HotelsData::hotelAccumulationLimits>("hotelAccumulationLimits")
      .Add<&HotelsData::passiveIncomeUpgradeNames>("passiveIncomeUpgradeNames")
      .Add<&HotelsData::currecyForHotel>("currecyForHotel")
      .Add<&HotelsData::elevatorsConditions>("elevatorsConditions")
      .Add<&HotelsData::bundlesLoadInfoForHotels>("bundlesLoadInfoForHotels")
      .Add<&HotelsData::featuresConditions>("featuresConditions")
      .Add<&HotelsData::productMarkers>("productMarkers");
}

}  // namespace game
