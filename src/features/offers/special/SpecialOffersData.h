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
  InAppShopItemType inappShopBinding = InAppShopItemType::None;  // what the shop sells as this costs as usual
  std::string productWithoutDiscountID;                          // or this product does
  LocalizationKeys key;                                          // its title
  engine::SpriteRef hudIcon;

  // From the remote documents.
  std::string productID;
  bool canBeRepeated = false;
  int activePeriod = 0;     // minutes
  float discountValue = 0;  // a part of the price

  static void Describe(engine::Fields<SpecialOfferSettings>& fields);
  std::string GetDefaultProductId() const;
};

struct LookOfOffers : OfferLook {
  std::vector<SpecialOfferType> offers;

  static void Describe(engine::Fields<LookOfOffers>& fields) {
    fields.Inherit<OfferLook>().Add<&LookOfOffers::offers>("offers");
  }
};

/// content/config/SpecialOffersData.json, and what the remote documents lay over it.
struct SpecialOffersData {
  std::shared_ptr<ConditionInfo> offersUnlockCondition;                  // of the special offers
  std::shared_ptr<ConditionInfo> noAdsShowCondition, premShowCondition;  // of what is for sale always
  std::vector<SpecialOfferSettings> offersSettings;
  std::vector<LookOfOffers> looks;
  std::vector<SpecialOfferType> offersSequence;  // the order in which they come
  int nextOfferCooldown = 0;                     // minutes from the end of one to the next

  static void Describe(engine::Fields<SpecialOffersData>& fields);

  /// None for a type without any.
  const SpecialOfferSettings* GetSpecialOfferSettings(SpecialOfferType type) const;
  const OfferLook* GetVisualScheme(SpecialOfferType type) const;

  /// Each document is guarded by itself: one that is broken leaves what was there.
  void FillRemoteBalance(const TessomGameConfig& config);
};

}  // namespace game::offers
