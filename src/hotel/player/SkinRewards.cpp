/*
 * Gives out skins as rewards, singly or as a bundle, by unlocking them through a
 * `PlayerSkinController`. A single skin can carry a money reward in `Fallback`: `UpdateFallbacks`
 * builds it from the configuration, and `GetActualizedReward` offers it once the skin is owned, so
 * the first must have run before the second. `RegisterSkinRewards` plugs both classes into
 * `RewardParserUtil`, which has to happen before skin ids are parsed.
 */
#include "hotel/player/SkinRewards.h"

#include "core/ServiceLocator.h"
#include "economy/RewardParserUtil.h"
#include "economy/progress/ObtainedSkins.h"
#include "hotel/player/PlayerService.h"
#include "hotel/player/PlayerSkinController.h"
#include "ui/LocalizedText.h"

namespace game {

namespace {

// A caller may pass no controller; the one of `PlayerService` then takes its place.
PlayerSkinController& Wardrobe(PlayerSkinController* given) {
  return given ? *given : The<PlayerService>().SkinController();
}

}  // namespace

// --- One skin ---

std::string RewardSkin::GetCountWithFormat(bool, float) const {
  return LocalizedText::GetLocalizedText("new_skin"_text);
}

void RewardSkin::ClaimReward(Wallet&, PlayerTransportController*, PlayerSkinController* skins,
                             const std::string& placement) {
  Wardrobe(skins).UnlockSkin(PlayerSkinType, placement);
}

bool RewardSkin::HasSameType(const RewardBase& other) const {
  const auto* skin = dynamic_cast<const RewardSkin*>(&other);
  return skin && PlayerSkinType != game::PlayerSkinType::None && skin->PlayerSkinType == PlayerSkinType;
}

engine::SpriteRef RewardSkin::GetRewardSprite(CurrencyPlacementType) const {
  const CharacterSkinData* data = The<SkinsConfig>().GetSkinData(PlayerSkinType);
  return data ? data->picture : engine::SpriteRef();
}

void RewardSkin::UpdateFallbacks() {
  const CharacterSkinData* skin = The<SkinsConfig>().GetSkinData(PlayerSkinType);
  // Cleared first, so a skin that isn't found, or has no currency configured, doesn't keep the
  // money of an earlier call.
  Fallback = nullptr;
  if (!skin || skin->rewardCurrency == Currency::None) return;
  Fallback = std::make_shared<RewardCurrency>(skin->rewardCurrency, skin->rewardValue);
  Fallback->UpdateFallbacks();
}

// Null means the reward stands as it is: the skin isn't owned yet, or there is no money for it.
// Otherwise the fallback is asked in turn, and its own replacement, if it has one, wins over the
// fallback itself.
std::shared_ptr<RewardBase> RewardSkin::GetActualizedReward() {
  if (!Fallback || !IsSkinObtained(PlayerSkinType)) return nullptr;
  const auto further = Fallback->GetActualizedReward();
  return further ? further : Fallback;
}

std::string RewardSkin::GetRewardDescription() const {
  const CharacterSkinData* data = The<SkinsConfig>().GetSkinData(PlayerSkinType);
  return data ? LocalizedText::GetLocalizedText(data->skinName) : "";
}

// --- Several ---

std::string RewardSkinsBundle::GetCountWithFormat(bool, float) const {
  return LocalizedText::GetLocalizedText("new_skin"_text);
}

void RewardSkinsBundle::ClaimReward(Wallet&, PlayerTransportController*, PlayerSkinController* skins,
                                    const std::string&) {
  Wardrobe(skins).UnlockSkin(SkinsBundle, "");
}

bool RewardSkinsBundle::HasSameType(const RewardBase& other) const {
  const auto* bundle = dynamic_cast<const RewardSkinsBundle*>(&other);
  return bundle && SkinsBundle != SkinsBundleType::None && bundle->SkinsBundle == SkinsBundle;
}

engine::SpriteRef RewardSkinsBundle::GetRewardSprite(CurrencyPlacementType) const {
  const SkinBundleData* data = The<SkinsConfig>().GetSkinBundle(SkinsBundle);
  return data ? data->rewardSprite : engine::SpriteRef();
}

std::string RewardSkinsBundle::GetRewardDescription() const {
  const SkinBundleData* data = The<SkinsConfig>().GetSkinBundle(SkinsBundle);
  return data ? LocalizedText::GetLocalizedText(data->rewardDescription) : "";
}

void RegisterSkinRewards() {
  RewardParserUtil::CreateSkinReward = [](PlayerSkinType type) { return std::make_shared<RewardSkin>(type); };
  RewardParserUtil::CreateSkinsBundleReward = [](const std::string& id) -> RewardParserUtil::Reward {
    // An unknown name and None both give null, so the parser gets no reward object for them.
    const auto bundle = engine::FromName<SkinsBundleType>(id);
    return bundle && *bundle != SkinsBundleType::None ? std::make_shared<RewardSkinsBundle>(*bundle) : nullptr;
  };
}

}  // namespace game
