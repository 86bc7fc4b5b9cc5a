/*
 * Holds the settings, looks and order of the special offers, and lays the balance documents over
 * what the asset contains. `Describe` names the fields that come from the asset, while
 * `FillRemoteBalance` supplies products, periods, discounts, the sequence and the pause. It
 * changes existing rows and adds none, so a type without a row in the asset can't be configured
 * remotely. The lookups return pointers into these lists, or null.
 */
#include "features/offers/special/SpecialOffersData.h"

#include <algorithm>

#include "core/Collections.h"
#include "core/ServiceLocator.h"
#include "economy/balance/Limits.h"
#include "economy/balance/RemoteRows.h"
#include "economy/balance/TessomGameConfig.h"
#include "economy/store/Purchases.h"
#include "engine/base/Log.h"
#include "engine/data/Records.h"

namespace game::offers {

namespace {

struct SpecialOfferRemoteInfo {
  int repeat = 0, activePeriod = 0, discount = 0;  // 1 or 0, minutes, percent
  std::string inappId;
  int isSpecial = 0;

  static void Describe(engine::Fields<SpecialOfferRemoteInfo>& fields) {
    using T = SpecialOfferRemoteInfo;
    fields.Add<&T::repeat>("repeat").Add<&T::activePeriod>("activePeriod").Add<&T::discount>("discount");
    fields.Add<&T::inappId>("inappId").Add<&T::isSpecial>("isSpecial");
  }
};

// Both checks stand before the first assignment, so a row rejected there by an exception leaves
// the settings as they were, not half replaced. A remote discount of 30 is stored as 0.3.
void Fill(SpecialOfferSettings& settings, const SpecialOfferRemoteInfo& remote) {
  const auto discount = static_cast<float>(limits::kDiscount.Check(remote.discount / 100.0));
  limits::kOfferMinutes.Check(remote.activePeriod);
  settings.productID = remote.inappId;
  settings.activePeriod = remote.activePeriod;
  settings.canBeRepeated = remote.repeat == 1;
  settings.discountValue = discount;
}

}  // namespace

void SpecialOfferSettings::Describe(engine::Fields<SpecialOfferSettings>& fields) {
  using T = SpecialOfferSettings;
  fields.Add<&T::offerType>("offerType").Add<&T::inappShopBinding>("inappShopBinding");
  fields.Add<&T::productWithoutDiscountID>("productWithoutDiscountID").Add<&T::key>("key").Add<&T::hudIcon>("hudIcon");
}

// A binding wins over `productWithoutDiscountID`: the shop is asked at each call, so the usual
// price follows the product it has for that kind.
std::string SpecialOfferSettings::GetDefaultProductId() const {
  if (inappShopBinding == InAppShopItemType::None) return productWithoutDiscountID;
  return The<Purchases>().GetSpecialIdForInappType(inappShopBinding);
}

void SpecialOffersData::Describe(engine::Fields<SpecialOffersData>& fields) {
  using T = SpecialOffersData;
  fields.Add<&T::offersUnlockCondition>("offersUnlockCondition").Add<&T::noAdsShowCondition>("noAdsShowCondition");
  fields.Add<&T::premShowCondition>("premShowCondition").Add<&T::offersSettings>("offersSettings");
  fields.Add<&T::looks>("looks");
}

const SpecialOfferSettings* SpecialOffersData::GetSpecialOfferSettings(SpecialOfferType type) const {
  return FindRow<&SpecialOfferSettings::offerType>(offersSettings, type);
}

// The first look that lists the type wins if several do.
const OfferLook* SpecialOffersData::GetVisualScheme(SpecialOfferType type) const {
  const auto look = std::ranges::find_if(
      looks, [type](const LookOfOffers& each) { return std::ranges::count(each.offers, type) > 0; });
  return look == looks.end() ? nullptr : &*look;
}

void SpecialOffersData::FillRemoteBalance(const TessomGameConfig& config) {
  ForEachRow(config.specialOffersSettings,
             "Problem filling special offers settings: ", [this](const std::string& name, const engine::Json& row) {
               const auto remote = engine::ReadJson<SpecialOfferRemoteInfo>(row);
               const auto type = engine::FromName<SpecialOfferType>(name);
               auto* settings = type ? FindRow<&SpecialOfferSettings::offerType>(offersSettings, *type) : nullptr;
               // Names that aren't a type, types without settings and rows with `isSpecial` at 0
               // are passed over without an error.
               if (settings && remote.isSpecial != 0) Fill(*settings, remote);
             });
  Attempt("Problem filling special offers sequence: ", [&] {
    // Built apart and moved in at the end, so a document that fails to parse keeps the former
    // sequence. Unknown names drop out and the rest keep their order: vip_10, an unknown name,
    // skit_20 becomes vip_10, skit_20.
    std::vector<SpecialOfferType> sequence;
    for (const auto& name : engine::ParseJson<std::vector<std::string>>(config.specialOffersSequence)) {
      if (const auto type = engine::FromName<SpecialOfferType>(name)) sequence.push_back(*type);
    }
    offersSequence = std::move(sequence);
  });
  // Taken over at every call, even when a document above was invalid, so the last config decides.
  nextOfferCooldown = config.nextSpecialOfferCooldown;
}

}  // namespace game::offers
