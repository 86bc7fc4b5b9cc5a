/*
 * Shows the price of the next level against the tokens in the wallet, and sells that level. A
 * press first tries to level up directly; if that fails, a task offers the missing tokens and
 * tries again after the purchase. Wallet and stat changes lead back to `Refresh`, which rebuilds
 * the whole bar from the controllers, so the bar keeps no state of its own.
 */
#include "features/character/LevelUpBar.h"

#include "core/NumberFormat.h"
#include "economy/CurrencyData.h"
#include "economy/Wallet.h"
#include "engine/ui/Slider.h"
#include "features/character/Character.h"
#include "features/character/NewAbilities.h"
#include "hotel/GameSession.h"
#include "hotel/hud/CurrencyButton.h"
#include "hotel/hud/NotEnoughTokens.h"
#include "ui/Brick.h"

namespace game::character {

namespace {

bool TryLevelUp() {
  PlayerStatsController& stats = Stats();
  // Read before the update: the presentation needs both ends of the step, and one purchase can
  // bring several levels.
  const int before = stats.Level();
  if (!stats.TryUpdateLevel()) return false;
  PlaySound(SoundType::level_up_character);
  PresentNewAbilities(The<GameSession>(), before, stats.Level()).Detach();
  return true;
}

/// Buys the missing tokens, and then the next level.
engine::Task<> BuyTokens() {
  const auto price = Stats().GetNextUpgradePrice();
  if (!price) co_return;
  // Without an exchange rate for gems the player goes to the shop, and no level is bought for him
  // afterwards.
  if (!The<CurrencyData>().GetCurrencyExchangeRate(Currency::Token, Currency::Gem)) {
    OpenShop(Currency::Token, InappPopupOpenEvent::OpenSource::Character);
    co_return;
  }
  // With a price of 50 and 30 tokens owned, 20 are offered.
  const Price missing{Currency::Token, price->value - The<Wallet>().GetValue(Currency::Token)};
  const bool isBought =
      co_await Ask(MissingTokens{The<CurrencyData>().GetCurrencyExchangePrice(missing, Currency::Gem), missing,
                                 InappPopupOpenEvent::OpenSource::Character, "character_popup"},
                   Opening::InsteadOf);
  if (isBought) TryLevelUp();
}

}  // namespace

void LevelUpBar::Describe(engine::Fields<LevelUpBar>& fields) {
  using T = LevelUpBar;
  fields.Add<&T::level>("level").Add<&T::tokens>("tokens").Add<&T::bar>("bar").Add<&T::topLevel>("topLevel");
  fields.Add<&T::button>("button").Add<&T::tokenIcon>("tokenIcon");
}

void LevelUpBar::OnCreated() {
  button->onClick.Add({*this, [this](SimpleButton&) { Buy(); }});
}

void LevelUpBar::OnEnabled() {
  The<Wallet>().OnChange.Add(this, &LevelUpBar::Wallet_OnChange);
  Stats().OnStatsChanged.Add(this, &LevelUpBar::Refresh);
  // an old save gets several levels with its next purchase: fewer, if tokens were spent meanwhile
  Stats().RecalculateMigrationLevel();
  // Catches up on what changed while the bar was disabled and not subscribed. It comes after the
  // recalculation because the label reads the migration target.
  Refresh();
}

void LevelUpBar::OnDisabled() {
  The<Wallet>().OnChange.Remove(this, &LevelUpBar::Wallet_OnChange);
  Stats().OnStatsChanged.Remove(this, &LevelUpBar::Refresh);
}

void LevelUpBar::Wallet_OnChange(Currency currency, float) {
  if (currency == Currency::Token) Refresh();
}

void LevelUpBar::Refresh() {
  const PlayerStatsController& stats = Stats();
  // Levels count from 0 inside and from 1 on the screen. The migration target below is shifted in
  // the same way.
  level->SetValue("character_level"_text, LocalizedText::NumberParams{stats.Level() + 1});
  const auto price = stats.GetNextUpgradePrice();
  button->GetNode().SetActive(price.has_value());
  bar->SetActive(price && price->value > 0);
  topLevel->SetActive(!price);
  if (!price) return;
  const float owned = The<Wallet>().GetValue(Currency::Token);
  tokens->SetValue(ToFormatNumber(owned) + "/" + ToFormatNumber(price->value));
  // 30 of 50 tokens fill the bar to 0.6, and a surplus stops at 1. A free level skips the division
  // by zero.
  bar->Need<engine::Slider>().SetValue(price->value > 0 ? std::min(owned / price->value, 1.0f) : 1);

  const auto target = stats.TargetMigrationPlayerLevel();
  tokenIcon->SetActive(price->value > 0 && !target);
  if (target) {
    button->label->SetValue("character_button_upgrade_tutorial"_text, LocalizedText::NumberParams{*target + 1});
  } else if (price->value > 0) {
    button->label->SetValue(ToFormatNumber(price->value));
  } else {
    button->label->SetValue("button_free"_text);
  }
  // Only the look changes: the button can still be pressed without enough tokens, which is how the
  // player reaches the offer in `BuyTokens`.
  button->GetNode().Need<Brick>().look = stats.CanUpdateLevel() ? BrickLook::Buy : BrickLook::NotEnough;
}

void LevelUpBar::Buy() {
  if (!TryLevelUp()) BuyTokens().Detach();
}

}  // namespace game::character
