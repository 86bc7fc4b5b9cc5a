/*
 * Puts the reward classes to work: how a count reads, which picture and text stand for the reward,
 * which rewards may be added up, and what claiming does. Money goes to the wallet that the caller
 * passes in, and a booster becomes a request on the shared ReactiveData. The claims of the other
 * kinds do nothing. Pictures and texts are looked up at the moment of the call, so CurrencyData
 * and Purchases must be available before a reward that uses them is shown.
 */
#include "economy/RewardBase.h"

#include <cmath>

#include "core/NumberFormat.h"
#include "core/ServiceLocator.h"
#include "economy/ReactiveData.h"
#include "economy/Wallet.h"
#include "economy/store/Purchases.h"
#include "ui/LocalizedText.h"

namespace game {

// --- Money ---

std::string RewardCurrency::GetCountWithFormat(bool, float count) const {
  // Since -1 stands for the reward's own Count, a caller can't have the number -1 itself shown.
  return ToFormatNumber(count == -1 ? Count : count);
}

void RewardCurrency::ClaimReward(Wallet& wallet, PlayerTransportController*, PlayerSkinController*,
                                 const std::string& placement) {
  // A reward without a currency is claimed silently and pays nothing.
  if (Currency != game::Currency::None) wallet.Accrue({Currency, Count}, {.place = placement});
}

// Two rewards without a currency don't match each other either, so they are never added up.
bool RewardCurrency::HasSameType(const RewardBase& other) const {
  const auto* money = dynamic_cast<const RewardCurrency*>(&other);
  return money && Currency != game::Currency::None && money->Currency == Currency;
}

engine::SpriteRef RewardCurrency::GetRewardSprite(CurrencyPlacementType placement) const {
  if (Currency == game::Currency::None) return {};
  return The<CurrencyData>().GetCurrencyIconByPlacement(placement, Currency);
}

std::string RewardCurrency::GetRewardDescription() const {
  return LocalizedText::GetLocalizedText(The<CurrencyData>().GetCurrencyDescription(Currency), ToFormatNumber(Count));
}

// Leaves room for other kinds: gems are 2, tokens 4 and other money 5, so RewardNoAds with its 3
// comes between gems and tokens.
int RewardCurrency::ShowPriority() const {
  if (Currency == game::Currency::Gem) return 2;
  return Currency == game::Currency::Token ? 4 : 5;
}

// --- Booster ---

std::string RewardBooster::GetCountWithFormat(bool, float) const {
  return LocalizedText::GetLocalizedText("soft_boost_popup_time"_text, ToShortDecimal(Count));
}

void RewardBooster::ClaimReward(Wallet&, PlayerTransportController*, PlayerSkinController*, const std::string&) {
  auto* requests = ServiceLocator<ReactiveData>::Get();
  // Asks for the service as a pointer, so that a claim made too early ends in an exception instead
  // of a booster that is lost unnoticed.
  if (!requests) throw std::logic_error("nobody can start a booster yet");
  // The request takes whole minutes, and a started minute counts in full: 2.5 becomes 3.
  requests->StartBooster.Notify({static_cast<int>(std::ceil(Count)), _source});
}

bool RewardBooster::HasSameType(const RewardBase& other) const {
  return dynamic_cast<const RewardBooster*>(&other) != nullptr;
}

engine::SpriteRef RewardBooster::GetRewardSprite(CurrencyPlacementType) const { return The<Purchases>().boosterIcon; }

std::string RewardBooster::GetRewardDescription() const {
  return LocalizedText::GetLocalizedText("income_booster_counter"_text);
}

// --- What the store sells ---

std::string RewardNoAds::GetCountWithFormat(bool, float) const {
  return LocalizedText::GetLocalizedText("ui_reward_window_no_ads"_text);
}

bool RewardNoAds::HasSameType(const RewardBase& other) const {
  return dynamic_cast<const RewardNoAds*>(&other) != nullptr;
}

engine::SpriteRef RewardNoAds::GetRewardSprite(CurrencyPlacementType) const {
  return The<Purchases>().noAdsUniversalIcon;
}

std::string RewardNoAds::GetRewardDescription() const {
  return LocalizedText::GetLocalizedText("noads_popup_body"_text);
}

bool RewardPremiumCharacters::HasSameType(const RewardBase& other) const {
  return dynamic_cast<const RewardPremiumCharacters*>(&other) != nullptr;
}

engine::SpriteRef RewardPremiumCharacters::GetRewardSprite(CurrencyPlacementType placement) const {
  // The small picture is for the in-app popups alone; every other placement gets the big one.
  const bool isSmall = placement == CurrencyPlacementType::InappPopups;
  return isSmall ? The<Purchases>().premiumCharactersIcon : The<Purchases>().premiumCharactersBigIcon;
}

std::string RewardPremiumCharacters::GetRewardDescription() const {
  return LocalizedText::GetLocalizedText("shop_popup_premium_skins"_text);
}

// --- Battle pass ---

std::string RewardBattlePassTrack::GetCountWithFormat(bool, float) const {
  return LocalizedText::GetLocalizedText("ui_reward_window_ticket"_text);
}

bool RewardBattlePassTrack::HasSameType(const RewardBase& other) const {
  const auto* track = dynamic_cast<const RewardBattlePassTrack*>(&other);
  // As with money, None matches nothing, not even another None.
  return track && BattlePassTrack != game::BattlePassTrack::None && track->BattlePassTrack == BattlePassTrack;
}

engine::SpriteRef RewardBattlePassTrack::GetRewardSprite(CurrencyPlacementType) const {
  return engine::SpriteRef("Icons/BattlePass");
}

}  // namespace game
