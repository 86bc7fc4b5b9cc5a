#pragma once

#include <string>

#include "economy/Cost.h"
#include "engine/tween/Tween.h"
#include "hotel/hud/CurrencyButton.h"

namespace engine {
class Group;
}

namespace game {

/// A "no, thanks" that comes only after a while, so that the offer is seen first.
class NoThanks : public engine::Component {
 public:
  engine::Event<> OnNoThanksButtonClick;

  static void Describe(engine::Fields<NoThanks>& fields) { fields.Add<&NoThanks::_showDelay>("showDelay"); }
  void OnEnabled() override;
  void OnDisabled() override;
  void Show();

 private:
  void Clicked() { OnNoThanksButtonClick.Raise(); }

  float _showDelay = 2;
  engine::Tween _appearing;
};

/// Shows an advert, and raises `onClick` only if it was watched to its end. While no advert is available, the button
/// waits for one.
class RewardedButton : public SimpleButton {
 public:
  engine::Event<> OnTryWatch, OnTryLaunchAd, OnAdLaunchFailed;
  engine::Ref<engine::Node> defaultSign, loadingSign;

  static void Describe(engine::Fields<RewardedButton>& fields);
  void OnUpdate() override;
  void OnDisabled() override;

  /// Shows `specialText`, else "+" and the price, else the text from the prefab.
  void Initialize(const Price* price, std::string buttonPlacement, const std::string& specialText = {});
  /// Inserts the price into `specialText`.
  void Initialize(const Price* price, std::string buttonPlacement, LocalizationKeys specialText);
  void UpdateText(const std::string& text) { label->SetValue(text); }
  void StopAdLoad() { SetWaiting(false); }

 protected:
  void OnClick() override;

 private:
  void SetWaiting(bool isWaiting);
  void ShowAd();

  std::string _buttonPlacement;
  bool _isWaiting = false;
};

/// The same reward for an advert or for money.
class RewardedButtonWithCurrency : public engine::Component {
 public:
  engine::Event<RewardedButtonWithCurrency&, bool> onClick;  // true: an advert was watched
  engine::Event<> OnRedirectedToShop, OnRewardedTryWatch, OnCurrencyClickWithInsufficientBalance;
  engine::Ref<RewardedButton> rewardedButton;
  engine::Ref<CurrencyButton> currencyButton;
  bool checkGemsButtonUnlock = false;  // hides `currencyButton` until the player knows gems

  static void Describe(engine::Fields<RewardedButtonWithCurrency>& fields);
  void OnCreated() override;
  void OnDisabled() override { Deinitialize(); }

  void Initialize(GameSession& session, std::string rwPlacement, const Price& currencyAmount,
                  std::string currencySpendPlacement, CurrencyButton::OpenSource shopOpenPlace);
  void Deinitialize();
  void SetState(SimpleButton::ButtonState state);
};

}  // namespace game
