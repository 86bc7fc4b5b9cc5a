#pragma once

#include <string>
#include <vector>

#include "core/HotelId.h"
#include "economy/Cost.h"
#include "economy/ModularEventType.h"
#include "economy/PlayerSkinType.h"
#include "economy/balance/StatInfo.h"
#include "engine/assets/Assets.h"
#include "ui/LocalizationKeys.h"

namespace game {

/// How a skin is obtained.
#define COSMETICS_UNLOCK_TYPES(X) X(None, 0) X(Free, 1) X(Price, 2) X(IAP, 3) X(Progress, 4) X(VIP, 5) X(Reward, 6)
ENGINE_ENUM(SkinUnlockType, COSMETICS_UNLOCK_TYPES)

/// Skins that are sold together; the names are reward ids.
#define COSMETICS_SKIN_BUNDLES(X) X(None, 0) X(BlackFriday, 1) X(Christmas, 2) X(Valentine, 3)
ENGINE_ENUM(SkinsBundleType, COSMETICS_SKIN_BUNDLES)

struct CharacterSkinData {
  PlayerSkinType skinType = PlayerSkinType::None;
  LocalizationKeys skinName;
  LocalizationKeys lockReason;  // how to get it
  std::string model;
  engine::SpriteRef picture;
  ModularEventType targetEventType = ModularEventType::None;  // until owned, listed only while this event runs
  bool linkedToMultiOffer = false;                            // until owned, listed only while an offer contains it

  // From the remote document.
  bool included = false;
  int sortingNumber = 0;
  SkinUnlockType unlockType = SkinUnlockType::None;
  game::Price price;
  std::string iapId;
  HotelId hotel = HotelId::None;
  int level = 0;                             // of the hotel, counted from 1
  float speedBoost = 0, moneyBoost = 0;      // percent, while it is worn
  Currency rewardCurrency = Currency::None;  // paid instead to a player who has the skin already
  float rewardValue = 0;

  static void Describe(engine::Fields<CharacterSkinData>& fields);
  bool IsAvailable() const { return included && unlockType != SkinUnlockType::None; }
  std::vector<StatInfo> StatBoosts() const;
};

struct SkinBundleData {
  SkinsBundleType bundle = SkinsBundleType::None;
  std::vector<PlayerSkinType> skins;
  engine::SpriteRef rewardSprite;
  LocalizationKeys rewardDescription;
  static void Describe(engine::Fields<SkinBundleData>& fields);
};

/// The skins of the character, from content/config/SkinsConfig.json; the remote "SkinsConfig" says which of them are in
/// play, and how the player gets them.
struct SkinsConfig {
  std::vector<CharacterSkinData> skins;
  std::vector<SkinBundleData> bundles;

  static void Describe(engine::Fields<SkinsConfig>& fields);
  /// A document that can't be read is logged and changes nothing.
  void LoadRemoteConfig(const std::string& document);

  /// Null for a skin that isn't in play.
  const CharacterSkinData* GetSkinData(PlayerSkinType type) const;
  /// The skins that the player gets at exactly this level of a hotel, counted from 1.
  std::vector<const CharacterSkinData*> FindSkinsOfLevel(HotelId hotel, int level) const;
  const SkinBundleData* GetSkinBundle(SkinsBundleType type) const;
};

}  // namespace game
