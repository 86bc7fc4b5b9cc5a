#pragma once

#include <memory>
#include <string>
#include <vector>

#include "economy/ConditionInfo.h"
#include "economy/InAppShopItemType.h"
#include "economy/store/ProductOffer.h"
#include "engine/base/Enum.h"

namespace game {
struct TessomGameConfig;
}
namespace game::offers {

/// Saved by number, where 15 to 17 belong to live events; the names are keys of remote documents. `vip` and `noads` are
/// the products at their usual price.
// clang-format off
#define OFFERS_SPECIAL_TYPES(X)                                                                                       \
  X(None, 0) X(vip_10, 1) X(noads_15, 2) X(mtikets_30, 3) X(noads_30, 4) X(skit_20, 5) X(mkit_20, 6) X(lkit_30, 7)    \
  X(vip_20, 8) X(mkit_40, 9) X(lkit_50, 10) X(christmas_skit20, 11) X(christmas_lkit50, 12) X(vip, 13) X(noads, 14)
// clang-format on
ENGINE_ENUM(SpecialOfferType, OFFERS_SPECIAL_TYPES)

/// One product for less, for some hours.
struct SpecialOfferSettings {
  SpecialOfferType offerType = SpecialOfferType::None;
  InAppShopItemType inappShopBinding = InAppShopItemType::None;  // the shop's product of this kind has the usual price
  // the product with the usual price, unless `inappShopBinding` tells it
  std::string productWithoutDiscountID;
  LocalizationKeys key;                                          // its title
  engine::SpriteRef hudIcon;

  // From the remote documents.
  std::string productID;
  bool canBeRepeated = false;
  int activePeriod = 0;     // minutes
  float discountValue = 0;  // share of the price that is taken off

  static void Describe(engine::Fields<SpecialOfferSettings>& fields);
  std::string GetDefaultProductId() const;
};

struct LookOfOffers : OfferLook {
  std::vector<SpecialOfferType> offers;

  static void Describe(engine::Fields<LookOfOffers>& fields) {
    fields.Inherit<OfferLook>().Add<&LookOfOffers::offers>("offers");
  }
};

/// Read from content/config/SpecialOffersData.json, then completed by the remote documents.
struct SpecialOffersData {
  std::shared_ptr<ConditionInfo> offersUnlockCondition;                  // of the special offers
  std::shared_ptr<ConditionInfo> noAdsShowCondition, premShowCondition;  // of `ConstantOffers`
  std::vector<SpecialOfferSettings> offersSettings;
  std::vector<LookOfOffers> looks;
  std::vector<SpecialOfferType> offersSequence;  // the order in which they come
  int nextOfferCooldown = 0;                     // minutes from the end of one to the next

  static void Describe(engine::Fields<SpecialOffersData>& fields);

  /// Null for a type without settings.
  const SpecialOfferSettings* GetSpecialOfferSettings(SpecialOfferType type) const;
  const OfferLook* GetVisualScheme(SpecialOfferType type) const;

  /// An invalid document leaves the current values, and the other documents are still read.
  void FillRemoteBalance(const TessomGameConfig& config);
};

}  // namespace game::offers
