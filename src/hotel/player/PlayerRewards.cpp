/*
 * Describes skins, bundles of skins, premium and vehicles as RewardKind records and registers them
 * by name. Each record is a set of functions that capture at most the type, so settings and
 * progress are looked up when a reward is shown or granted, not when it is registered. Granting
 * goes through PlayerService's controllers, and for premium and permanent vehicles also through
 * GameData.
 */
#include "hotel/player/PlayerRewards.h"

#include <algorithm>

#include "core/NumberFormat.h"
#include "core/ServiceLocator.h"
#include "economy/Rewards.h"
#include "economy/balance/IngameOfferData.h"
#include "economy/progress/GameData.h"
#include "economy/progress/ObtainedSkins.h"
#include "economy/store/Purchases.h"
#include "hotel/player/PlayerService.h"
#include "hotel/player/PlayerSkinController.h"
#include "hotel/player/PlayerTransportController.h"
#include "ui/Feedback.h"
#include "ui/LocalizedText.h"

namespace game {

namespace {

// Ignores the number: an outfit is given once, so its amount is shown as a text.
std::string NewOutfit(float) { return LocalizedText::GetLocalizedText("new_skin"_text); }

// --- Skins ---

void Unlock(const std::vector<PlayerSkinType>& skins, const std::string& place) {
  for (const PlayerSkinType skin : skins) The<PlayerService>().SkinController().UnlockSkin(skin, place);
}

Rewards InsteadOf(PlayerSkinType type) {
  const CharacterSkinData* skin = The<SkinsConfig>().GetSkinData(type);
  // Empty when the skin is unknown or names no currency; otherwise a single reward of
  // `rewardValue` in that currency.
  if (!skin || skin->rewardCurrency == Currency::None) return {};
  return ToRewards({{skin->rewardCurrency, skin->rewardValue}});
}

RewardKind Skin(PlayerSkinType type) {
  return {.picture =
              [=](auto) {
                // A type without a record gives an empty picture, and an empty description below,
                // instead of failing.
                const CharacterSkinData* skin = The<SkinsConfig>().GetSkinData(type);
                return skin ? skin->picture : engine::SpriteRef();
              },
          .amount = NewOutfit,
          .description =
              [=](float) {
                const CharacterSkinData* skin = The<SkinsConfig>().GetSkinData(type);
                return skin ? LocalizedText::GetLocalizedText(skin->skinName) : "";
              },
          .grant = [=](float, const MoneyReason& reason) { Unlock({type}, reason.place); },
          .isOwned = [=] { return IsSkinObtained(type); },
          .instead = [=] { return InsteadOf(type); },
          .order = 1};
}

std::vector<PlayerSkinType> SkinsOf(SkinsBundleType type) {
  const SkinBundleData* bundle = The<SkinsConfig>().GetSkinBundle(type);
  // An unknown bundle gives an empty list. Granting throws on that, while `isOwned` is true for
  // it, as all_of is on an empty range.
  return bundle ? bundle->skins : std::vector<PlayerSkinType>();
}

RewardKind Bundle(SkinsBundleType type) {
  return {.picture =
              [=](auto) {
                const SkinBundleData* bundle = The<SkinsConfig>().GetSkinBundle(type);
                return bundle ? bundle->rewardSprite : engine::SpriteRef();
              },
          .amount = [](float) { return LocalizedText::GetLocalizedText("new_skins"_text); },
          .description =
              [=](float) {
                const SkinBundleData* bundle = The<SkinsConfig>().GetSkinBundle(type);
                return bundle ? LocalizedText::GetLocalizedText(bundle->rewardDescription) : "";
              },
          .grant =
              [=](float, const MoneyReason& reason) {
                // Checked before anything is unlocked, so that a reward without contents fails
                // loudly and doesn't pass for a granted one.
                if (SkinsOf(type).empty()) throw std::runtime_error("there are no outfits in it");
                Unlock(SkinsOf(type), reason.place);
              },
          .isOwned = [=] { return std::ranges::all_of(SkinsOf(type), IsSkinObtained); }};
}

std::vector<PlayerSkinType> PremiumSkins() {
  std::vector<PlayerSkinType> skins;
  for (const CharacterSkinData& skin : The<SkinsConfig>().skins) {
    // Skins of other unlock types, and those not available, are no part of premium.
    if (skin.IsAvailable() && skin.unlockType == SkinUnlockType::VIP) skins.push_back(skin.skinType);
  }
  return skins;
}

RewardKind Premium() {
  return {.picture =
              [](CurrencyPlacementType place) {
                const Purchases& icons = The<Purchases>();
                const bool isSmall = place == CurrencyPlacementType::InappPopups;
                return isSmall ? icons.premiumCharactersIcon : icons.premiumCharactersBigIcon;
              },
          .amount = [](float) { return LocalizedText::GetLocalizedText("shop_popup_premium_skins"_text); },
          .description = [](float) { return LocalizedText::GetLocalizedText("shop_popup_premium_skins"_text); },
          .grant =
              [](float, const MoneyReason& reason) {
                // The flag does more than the unlocking below: PlayerSkinController treats VIP
                // skins as due while premium is enabled, so one that becomes available later is
                // unlocked when the next hotel opens.
                The<GameData>().SetPremiumActive(true);
                Unlock(PremiumSkins(), reason.place);
              },
          .isOwned =
              [] { return The<GameData>().IsPremiumEnabled() && std::ranges::all_of(PremiumSkins(), IsSkinObtained); },
          .order = 1};
}

// --- Vehicles ---

std::string Minutes(float minutes) {
  return LocalizedText::GetLocalizedText("soft_boost_popup_time"_text, ToShortDecimal(minutes));
}

RewardKind BorrowedVehicle(TransportType type) {
  return {.picture =
              [=](auto) {
                const auto* vehicle = The<IngameOfferData>().FindTransport(type);
                return vehicle ? vehicle->icon : engine::SpriteRef();
              },
          .amount = Minutes,
          .description = [](float) { return LocalizedText::GetLocalizedText("shop_popup_vehicle"_text); },
          .grant =
              [=](float minutes, const MoneyReason&) {
                // The reward is counted in minutes and multiplied by 60 here, so an amount of 30
                // passes 1800.
                The<PlayerService>().TransportController().OverrideTransport(type, minutes * 60, true);
              },
          .order = 6,
          .limits = limits::kOfferMinutes};
}

RewardKind OwnVehicle(TransportType type) {
  // Starts from the borrowed vehicle to share its picture, description and order; whatever depends
  // on time is replaced below.
  RewardKind kind = BorrowedVehicle(type);
  kind.amount = [](float) { return LocalizedText::GetLocalizedText("ui_reward_window_transport"_text); };
  kind.grant = [=](float, const MoneyReason&) {
    // Stored first, so that the controller already finds the vehicle among the progress when it is
    // asked to apply what is available.
    The<GameData>().SetPermanentTransport(type);
    The<PlayerService>().TransportController().TryApplyAvailableTransport();
    PlaySound(SoundType::receive_transport);
  };
  // Compares with the one permanent vehicle on record, so only that type counts as owned.
  kind.isOwned = [=] { return The<GameData>().GetPermanentTransport() == type; };
  // Back to the default limits, since those for minutes make no sense for a vehicle that is kept.
  kind.limits = RewardKind().limits;
  return kind;
}

/// Registers a reward for each value of an enumeration, by its name.
template <class T>
void RegisterEach(RewardKind (*make)(T), std::string_view prefix = "") {
  // `T` is deduced from the function passed in, so a value added to the enumeration gets its
  // reward without a change here. "None" stands for no choice and is skipped.
  for (const engine::EnumEntry& entry : TableOf(T()).Entries()) {
    if (entry.name != "None")
      RegisterReward(fmt::format("{}{}", prefix, entry.name), make(static_cast<T>(entry.value)));
  }
}

}  // namespace

void RegisterPlayerRewards() {
  RegisterEach(Skin);
  RegisterEach(Bundle);
  RegisterReward("Premium", Premium());
  RegisterEach(BorrowedVehicle);
  // Both vehicle rewards come from the same enumeration. The prefix keeps their names apart: a
  // value named X is registered as X for a while and as OwnX for good.
  RegisterEach(OwnVehicle, "Own");
}

}  // namespace game
