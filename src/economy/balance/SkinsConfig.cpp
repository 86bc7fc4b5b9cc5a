/*
 * Combines the authored skins with the remote document that decides which of them are in play. The
 * content file gives the looks through Describe, while LoadRemoteConfig matches remote rows to the
 * authored skins by name and copies the unlock rules, prices and boosts into them. Skin lookups by
 * type and by level skip whatever isn't available, and a skin starts as not included, so they find
 * nothing until a remote document has been read successfully. Skins are changed in place and never
 * added or removed here, so pointers handed out earlier stay valid across a load, though the
 * values behind them can change.
 */
#include "economy/balance/SkinsConfig.h"

#include <algorithm>

#include "core/Collections.h"
#include "core/EnumText.h"
#include "economy/balance/Limits.h"
#include "economy/balance/RemoteRows.h"
#include "engine/base/Log.h"
#include "engine/data/Records.h"

namespace game {

namespace {

// A remote row as it is written, before it is checked. Enumerations are kept as text so that Apply
// can match them regardless of case and choose what an unknown name means. The quoted names in
// Describe are the keys of the remote format and must stay as they are.
struct RemoteSkin {
  std::string skinId;
  int sortingNumber = 0;
  std::string unlockType, priceCurrency, iapId, hotel, rewardCurrency;
  int price = 0, level = 0;
  float speedBoost = 0, moneyBoost = 0, rewardValue = 0;

  static void Describe(engine::Fields<RemoteSkin>& fields) {
    fields.Add<&RemoteSkin::skinId>("SkinId").Add<&RemoteSkin::sortingNumber>("SortingNumber");
    fields.Add<&RemoteSkin::unlockType>("UnlockType").Add<&RemoteSkin::priceCurrency>("PriceCurrencyCondition");
    fields.Add<&RemoteSkin::price>("PriceValueCondition").Add<&RemoteSkin::iapId>("IapPurchaseIdCondition");
    fields.Add<&RemoteSkin::hotel>("ProgressHotelIdCondition").Add<&RemoteSkin::level>("ProgressHotelLevelCondition");
    fields.Add<&RemoteSkin::speedBoost>("SpeedBoost").Add<&RemoteSkin::moneyBoost>("MoneyBoost");
    fields.Add<&RemoteSkin::rewardCurrency>("RewardCurrency").Add<&RemoteSkin::rewardValue>("RewardValue");
  }
};

// The rows sit in a list under one key of the root object, so this wrapper gives the reader a type
// for that root.
struct RemoteSkins {
  std::vector<RemoteSkin> skins;
  static void Describe(engine::Fields<RemoteSkins>& fields) { fields.Add<&RemoteSkins::skins>("SkinsConfigs"); }
};

// Turns an unknown name into None without a log, so it suits fields where None is a usable answer.
// Case doesn't matter: "progress" and "Progress" give the same value. E must have a member None.
template <class E>
E ParseOrNone(const std::string& name) {
  return ParseEnum<E>(name, LetterCase::Ignored).value_or(E::None);
}

// Copies a remote row over an authored skin. Fields that describe the look aren't touched.
void Apply(const RemoteSkin& remote, CharacterSkinData& skin) {
  // All limits are checked before the first assignment. A value out of range throws, so a refused
  // row leaves the skin with the values it had before instead of a mixture of old and new. Keep
  // new checks above the assignments.
  limits::kStock.Check(remote.price);
  limits::kStat.Check(remote.speedBoost);
  limits::kAbility.Check(remote.moneyBoost);
  limits::kTokens.Check(remote.rewardValue);
  skin.sortingNumber = remote.sortingNumber;
  skin.unlockType = ParseOrNone<SkinUnlockType>(remote.unlockType);
  // A currency matters only for skins that are bought, so the other unlock types leave the price
  // as it was. Here an unknown currency is an error and not None, since the skin would otherwise
  // be offered without a usable price.
  if (skin.unlockType == SkinUnlockType::Price) {
    if (const auto currency = ParseEnum<Currency>(remote.priceCurrency, LetterCase::Ignored)) {
      skin.price = {*currency, static_cast<float>(remote.price)};
    } else {
      engine::LogError("Could not get currency type for skin {}", engine::ToName(skin.skinType));
      // With None the skin fails IsAvailable and drops out of the lookups, while the rest of the
      // row is still copied below.
      skin.unlockType = SkinUnlockType::None;
    }
  }
  skin.iapId = remote.iapId;
  // An unknown hotel becomes None, so a Progress skin with a misspelt hotel doesn't turn up in
  // FindSkinsOfLevel for a real one.
  skin.hotel = ParseOrNone<HotelId>(remote.hotel);
  skin.level = remote.level;
  skin.rewardCurrency = ParseOrNone<Currency>(remote.rewardCurrency);
  skin.rewardValue = remote.rewardValue;
  skin.speedBoost = remote.speedBoost;
  skin.moneyBoost = remote.moneyBoost;
}

}  // namespace

// Lists only the authored members. Those set by the remote document are left out on purpose of the
// split: the content file can't put a skin into play or give it a price.
void CharacterSkinData::Describe(engine::Fields<CharacterSkinData>& fields) {
  using T = CharacterSkinData;
  fields.Add<&T::skinType>("skinType").Add<&T::skinName>("skinName").Add<&T::lockReason>("lockReason");
  fields.Add<&T::model>("model").KeyIn("models").Required();
  fields.Add<&T::picture>("picture").Add<&T::targetEventType>("targetEventType");
  fields.Add<&T::linkedToMultiOffer>("linkedToMultiOffer");
}

// Boosts of 0 are left out, so a caller can list the result as it is. With speedBoost 10 and
// moneyBoost 0 the result is the single entry Speed 10; with both set, Speed comes before Income.
std::vector<StatInfo> CharacterSkinData::StatBoosts() const {
  std::vector<StatInfo> boosts;
  if (speedBoost != 0) boosts.push_back({PlayerStatsType::Speed, speedBoost});
  if (moneyBoost != 0) boosts.push_back({PlayerStatsType::Income, moneyBoost});
  return boosts;
}

void SkinBundleData::Describe(engine::Fields<SkinBundleData>& fields) {
  fields.Add<&SkinBundleData::bundle>("bundle").Add<&SkinBundleData::skins>("skins");
  fields.Add<&SkinBundleData::rewardSprite>("rewardSprite");
  fields.Add<&SkinBundleData::rewardDescription>("rewardDescription");
}

void SkinsConfig::Describe(engine::Fields<SkinsConfig>& fields) {
  fields.Add<&SkinsConfig::skins>("skins").Add<&SkinsConfig::bundles>("bundles");
}

// Can be called again with a newer document: a skin that is no longer listed is taken out of play,
// and one that returns is put back.
void SkinsConfig::LoadRemoteConfig(const std::string& document) {
  RemoteSkins remote;
  std::string problem;
  // Returning before the loop keeps the included flags of the last good document. Going on with an
  // empty list would take every skin out of play.
  if (!engine::FromJson(document, remote, &problem)) {
    return engine::LogError("The skins can't be read: {}", problem);
  }
  // The loop runs over the authored skins and not over the remote rows, so a row for a skin
  // without authored content has no effect.
  for (CharacterSkinData& skin : skins) {
    const RemoteSkin* found = FindRow<&RemoteSkin::skinId>(remote.skins, engine::ToName(skin.skinType));
    // Set for both outcomes, since a skin missing from a newer document must lose the flag that an
    // earlier one gave it. It is set before the row is checked: if the row is then refused, the
    // skin keeps its earlier unlock type. On a first load that is None, so the skin stays
    // unavailable.
    skin.included = found != nullptr;
    // Each row gets its own Attempt, so a refused one doesn't keep the following skins from being
    // updated.
    if (found) Attempt("A skin is refused: ", [&] { Apply(*found, skin); });
  }
}

// Availability is part of the search condition and isn't tested afterwards, so an unavailable
// entry doesn't hide a later available one of the same type.
const CharacterSkinData* SkinsConfig::GetSkinData(PlayerSkinType type) const {
  const auto found = std::ranges::find_if(
      skins, [type](const CharacterSkinData& skin) { return skin.skinType == type && skin.IsAvailable(); });
  return found == skins.end() ? nullptr : &*found;
}

// Only skins unlocked by Progress count. The level is compared for equality, so a skin of level 5
// is returned for 5 and not for 6; a caller that skips levels has to ask for each of them. The
// result follows the order of the authored list, not sortingNumber, and is empty when nothing
// matches.
std::vector<const CharacterSkinData*> SkinsConfig::FindSkinsOfLevel(HotelId hotel, int level) const {
  std::vector<const CharacterSkinData*> found;
  for (const CharacterSkinData& skin : skins) {
    const bool comes = skin.IsAvailable() && skin.unlockType == SkinUnlockType::Progress;
    if (comes && skin.hotel == hotel && skin.level == level) found.push_back(&skin);
  }
  return found;
}

// Null when there is no such bundle. Bundles aren't filtered by availability, so one can name a
// skin for which GetSkinData returns null.
const SkinBundleData* SkinsConfig::GetSkinBundle(SkinsBundleType type) const {
  return FindRow<&SkinBundleData::bundle>(bundles, type);
}

}  // namespace game
