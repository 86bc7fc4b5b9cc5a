/*
 * Implements the kinds of reward: how each is worded, which icon it has, and for money and
 * boosters how it is handed over. Money goes straight into the wallet, while a booster is only
 * requested through `ReactiveData`. Texts come from the localization, and most icons from the game
 * data passed in. `HasSameType` compares the class first and, for money and battle pass tracks,
 * the kind as well.
 */
#include "ui/RewardBase.h"

#include <cmath>

#include "core/NumberFormat.h"
#include "core/ReactiveData.h"
#include "core/ServiceLocator.h"
#include "startup/GameData.h"
#include "store/Purchases.h"
#include "ui/LocalizedText.h"
#include "ui/Wallet.h"

namespace ui {

// --- Money ---

std::string RewardCurrency::GetCountWithFormat(bool, float count) const {
  // A count of -1 stands for the reward's own amount: with a `Count` of 50, -1 gives 50 and 20
  // gives 20.
  return core::ToFormatNumber(count == -1 ? Count : count);
}

void RewardCurrency::ClaimReward(Wallet& wallet, player::PlayerTransportController*, player::PlayerSkinController*,
                                 const std::string&) {
  // A reward without a currency is claimed without effect.
  if (Currency != ui::Currency::None) wallet.AddCurrency(Currency, Count);
}

bool RewardCurrency::HasSameType(const RewardBase& other) const {
  const auto* money = dynamic_cast<const RewardCurrency*>(&other);
  // Amounts don't matter, so 10 gems and 50 gems are the same type. Two rewards without a currency
  // are not.
  return money && Currency != ui::Currency::None && money->Currency == Currency;
}

engine::SpriteRef RewardCurrency::GetRewardSprite(CurrencyPlacementType placement,
                                                  const startup::GameData& data) const {
  // Without a currency there is nothing to look up, so the reference stays empty.
  if (Currency == ui::Currency::None) return {};
  return data.currencyData->GetCurrencyIconByPlacement(placement, Currency);
}

std::string RewardCurrency::GetRewardDescription(const startup::GameData& data) const {
  return LocalizedText::GetLocalizedText(data.currencyData->GetCurrencyDescription(Currency),
                                         core::ToFormatNumber(Count));
}

int RewardCurrency::ShowPriority() const {
  if (Currency == ui::Currency::Gem) return 2;
  return Currency == ui::Currency::Token ? 4 : 5;
}

// --- Booster ---

std::string RewardBooster::GetCountWithFormat(bool, float) const {
  return LocalizedText::GetLocalizedText(LocalizationKeys::soft_boost_popup_time, core::ToShortDecimal(Count));
}

void RewardBooster::ClaimReward(Wallet&, player::PlayerTransportController*, player::PlayerSkinController*,
                                const std::string&) {
  auto* requests = core::ServiceLocator<core::ReactiveData>::Get();
  // `ReactiveData` must be registered before a booster is claimed. The exception tells the caller
  // that nothing was started, where a plain return would lose the reward unnoticed.
  if (!requests) throw std::logic_error("nobody can start a booster yet");
  // The request takes whole numbers, so a fraction is rounded up: 0.5 becomes 1 and 2 stays 2.
  requests->StartBooster.Notify({static_cast<int>(std::ceil(Count)), _source});
}

bool RewardBooster::HasSameType(const RewardBase& other) const {
  // Any two boosters match, whatever their length or source.
  return dynamic_cast<const RewardBooster*>(&other) != nullptr;
}

engine::SpriteRef RewardBooster::GetRewardSprite(CurrencyPlacementType, const startup::GameData& data) const {
  return data.Purchases->boosterIcon;
}

std::string RewardBooster::GetRewardDescription(const startup::GameData&) const {
  return LocalizedText::GetLocalizedText(LocalizationKeys::income_booster_counter);
}

// --- What the store sells ---

std::string RewardNoAds::GetCountWithFormat(bool, float) const {
  return LocalizedText::GetLocalizedText(LocalizationKeys::ui_reward_window_no_ads);
}

bool RewardNoAds::HasSameType(const RewardBase& other) const {
  return dynamic_cast<const RewardNoAds*>(&other) != nullptr;
}

engine::SpriteRef RewardNoAds::GetRewardSprite(CurrencyPlacementType, const startup::GameData& data) const {
  return data.Purchases->noAdsUniversalIcon;
}

std::string RewardNoAds::GetRewardDescription(const startup::GameData&) const {
  return LocalizedText::GetLocalizedText(LocalizationKeys::noads_popup_body);
}

bool RewardPremiumCharacters::HasSameType(const RewardBase& other) const {
  return dynamic_cast<const RewardPremiumCharacters*>(&other) != nullptr;
}

engine::SpriteRef RewardPremiumCharacters::GetRewardSprite(CurrencyPlacementType placement,
                                                           const startup::GameData& data) const {
  // Only the in-app popups get the small icon; every other placement gets the big one.
  const bool isSmall = placement == CurrencyPlacementType::InappPopups;
  return isSmall ? data.Purchases->premiumCharactersIcon : data.Purchases->premiumCharactersBigIcon;
}

std::string RewardPremiumCharacters::GetRewardDescription(const startup::GameData&) const {
  return LocalizedText::GetLocalizedText(LocalizationKeys::shop_popup_premium_skins);
}

// --- Battle pass ---

std::string RewardBattlePassTrack::GetCountWithFormat(bool, float) const {
  return LocalizedText::GetLocalizedText(LocalizationKeys::ui_reward_window_ticket);
}

bool RewardBattlePassTrack::HasSameType(const RewardBase& other) const {
  const auto* track = dynamic_cast<const RewardBattlePassTrack*>(&other);
  // Both must be for the same track, and `None` matches nothing, not even another `None`.
  return track && BattlePassTrack != passes::BattlePassTrack::None && track->BattlePassTrack == BattlePassTrack;
}

engine::SpriteRef RewardBattlePassTrack::GetRewardSprite(CurrencyPlacementType, const startup::GameData&) const {
  // The icon is the same for every track and needs nothing from the game data.
  return engine::SpriteRef("Icons/BattlePass");
}

}  // namespace ui
