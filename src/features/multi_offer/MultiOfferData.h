#pragma once

#include <string>
#include <vector>

#include "economy/ModularEventType.h"
#include "economy/Rewards.h"
#include "engine/assets/Assets.h"
#include "engine/base/Date.h"
#include "ui/LocalizationKeys.h"

namespace game::multi_offer {

/// Several packs that are offered side by side, until a date or as long as a live event runs.
struct MultiOfferData {
#define MULTI_OFFER_TYPES(X) X(None, 0) X(Simple, 1) X(EventBased, 2)
  ENGINE_NESTED_ENUM(MultiOfferType, MULTI_OFFER_TYPES)
#define MULTI_OFFER_PACKS(X) X(None, 0) X(IAP, 1) X(Rewarded, 2)
  ENGINE_NESTED_ENUM(PackType, MULTI_OFFER_PACKS)

  struct Pack {
    PackType type = PackType::None;
    std::string productId;
    std::string productIdWithoutDiscount;  // the same pack at its usual price, which is shown struck out
    float discount = 0;                    // 0.3 is 30 %
    static void Describe(engine::Fields<Pack>& fields);
  };
  struct Look {
    std::string productId;
    engine::SpriteRef previewPicture;
    LocalizationKeys headerText;
    static void Describe(engine::Fields<Look>& fields);
  };

  MultiOfferType activeType = MultiOfferType::None;
  engine::Date finishTime;
  ModularEventType linkedEventType = ModularEventType::None;
  std::vector<Pack> activeOffers;
  Rewards rvRewards;        // of the pack that costs an advert
  std::vector<Look> looks;  // from config/MultiOffer.json; all else is remote

  static void Describe(engine::Fields<MultiOfferData>& fields) { fields.Add<&MultiOfferData::looks>("looks"); }
  static MultiOfferData Read();
  /// A document that can't be read changes nothing.
  void OverrideByRemoteConfig(const std::string& document);
  const Look* FindLook(const std::string& productId) const;
};

}  // namespace game::multi_offer
