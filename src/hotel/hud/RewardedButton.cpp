/*
 * Offers a reward for watching an advert. A click launches the advert at once if one is available;
 * otherwise the button waits, and its update polls until one is. The click is passed on to the
 * base class only after the advert was watched, so listeners never hear of a plain press. The
 * combined widget puts such a button beside a paid one and reports both through one event, whose
 * flag tells them apart.
 */
#include "hotel/hud/RewardedButton.h"

#include "engine/ui/Group.h"
#include "hotel/hud/Ads.h"

namespace game {

// --- No, thanks ---

void NoThanks::OnEnabled() {
  GetNode().Need<engine::Button>().onClick.Add(this, &NoThanks::Clicked);
  auto& group = GetNode().Need<engine::Group>();
  group.alpha = 0;
  // Transparent alone would still take taps, so the group stays closed until the fade has ended.
  // With the default delay of 2 seconds and the fade of 0.5, that is 2.5 seconds after enabling.
  group.isInteractable = false;
  _appearing = engine::TweenFloat(0, 1, 0.5f, [&group](float alpha) { group.alpha = alpha; });
  _appearing.Delay(_showDelay).Link(*this).OnComplete([&group] { group.isInteractable = true; });
}

void NoThanks::OnDisabled() {
  GetNode().Need<engine::Button>().onClick.Remove(this, &NoThanks::Clicked);
  _appearing.Kill();
}

// --- An advert ---

void RewardedButton::Describe(engine::Fields<RewardedButton>& fields) {
  fields.Inherit<SimpleButton>();
  fields.Add<&RewardedButton::defaultSign>("defaultSign").Add<&RewardedButton::loadingSign>("loadingSign");
}

void RewardedButton::Initialize(const Price* price, std::string buttonPlacement, const std::string& specialText) {
  _buttonPlacement = std::move(buttonPlacement);
  // A button used again for another placement must not go on waiting on behalf of the old one.
  SetWaiting(false);
  if (!specialText.empty()) {
    label->SetValue(specialText);
  } else if (price) {
    label->SetValue("+" + price->ToPriceString(true));
  }
}

void RewardedButton::Initialize(const Price* price, std::string buttonPlacement, LocalizationKeys specialText) {
  if (!specialText) return Initialize(price, std::move(buttonPlacement));
  // The null price keeps the other overload from writing its "+" text; the label is set below. A
  // price of 0 leaves the text without a parameter.
  Initialize(nullptr, std::move(buttonPlacement));
  if (price && price->value != 0) {
    label->SetValue(specialText, LocalizedText::TextParams{price->ToPriceString(true)});
  } else {
    label->SetValue(specialText);
  }
}

void RewardedButton::OnDisabled() {
  SimpleButton::OnDisabled();
  // Ends the wait, so that no advert starts by itself when the button is enabled again.
  SetWaiting(false);
}

void RewardedButton::OnUpdate() {
  if (_isWaiting && Ads::IsRewardedAvailable(_buttonPlacement)) ShowAd();
}

void RewardedButton::OnClick() {
  OnTryWatch.Raise();
  if (Ads::IsRewardedAvailable(_buttonPlacement)) return ShowAd();
  SetInteractable(false);
  SetWaiting(true);
}

void RewardedButton::ShowAd() {
  // This comes before `SetInteractable(false)`: leaving the wait makes the button interactive
  // again, which would allow a second click during the advert.
  SetWaiting(false);
  OnTryLaunchAd.Raise();
  SetInteractable(false);
  const engine::Ref<RewardedButton> self = *this;
  Ads::ShowRewardedAd(_buttonPlacement, [self](bool wasWatched) {
    if (!self) return;
    self->SetInteractable(true);
    // The qualified call skips this class's own `OnClick`, which would ask for another advert.
    wasWatched ? self->SimpleButton::OnClick() : self->OnAdLaunchFailed.Raise();
  });
}

void RewardedButton::SetWaiting(bool isWaiting) {
  // Only the end of a real wait gives interactivity back. A repeated false leaves alone what
  // others have set.
  if (_isWaiting && !isWaiting) SetInteractable(true);
  _isWaiting = isWaiting;
  if (loadingSign) loadingSign->SetActive(isWaiting);
  if (defaultSign) defaultSign->SetActive(!isWaiting);
}

// --- An advert or money ---

void RewardedButtonWithCurrency::Describe(engine::Fields<RewardedButtonWithCurrency>& fields) {
  using T = RewardedButtonWithCurrency;
  fields.Add<&T::rewardedButton>("rewardedButton").Add<&T::currencyButton>("currencyButton");
  fields.Add<&T::checkGemsButtonUnlock>("checkGemsButtonUnlock");
}

void RewardedButtonWithCurrency::OnCreated() {
  rewardedButton->onClick.Add({*this, [this](SimpleButton&) { onClick.Raise(*this, true); }});
  rewardedButton->OnTryWatch.Add({*this, [this] { OnRewardedTryWatch.Raise(); }});
  currencyButton->onClick.Add({*this, [this](SimpleButton&) { onClick.Raise(*this, false); }});
  currencyButton->OnRedirectedToShop.Add({*this, [this] { OnRedirectedToShop.Raise(); }});
  currencyButton->OnClickWithInsufficientBalance.Add(
      {*this, [this] { OnCurrencyClickWithInsufficientBalance.Raise(); }});
}

void RewardedButtonWithCurrency::Initialize(GameSession& session, std::string rwPlacement, const Price& currencyAmount,
                                            std::string currencySpendPlacement,
                                            CurrencyButton::OpenSource shopOpenPlace) {
  rewardedButton->Initialize(nullptr, std::move(rwPlacement));
  const bool hasPrice = !checkGemsButtonUnlock || CurrencyData::WasHardButtonUnlocked();
  currencyButton->GetNode().SetActive(hasPrice);
  if (!hasPrice) return;
  // Halves go to the even neighbour: 2.5 becomes 2, and 3.5 becomes 4.
  const auto amount = static_cast<int>(engine::RoundHalfEven(currencyAmount.value));
  currencyButton->Initialize(currencyAmount.currency, session, amount, std::move(currencySpendPlacement),
                             shopOpenPlace);
}

void RewardedButtonWithCurrency::Deinitialize() { currencyButton->Deinitialize(); }

void RewardedButtonWithCurrency::SetState(SimpleButton::ButtonState state) {
  rewardedButton->SetState(state);
  currencyButton->SetState(state);
}

}  // namespace game
