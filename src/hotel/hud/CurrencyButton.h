#pragma once

#include <memory>
#include <string>

#include "economy/InappPopupOpenEvent.h"
#include "hotel/hud/IconSwitcher.h"
#include "ui/Brick.h"
#include "ui/SimpleButton.h"

namespace game {
class GameSession;

/// Opens the shop at the products that give this currency. A popup that is open now returns afterwards, if it is
/// stackable. False when there is no shop.
bool OpenShop(Currency currency, InappPopupOpenEvent::OpenSource source);

/// Shows a price, and takes it when clicked; `onClick` is raised after the payment. A player who hasn't enough is sent
/// to the shop.
class CurrencyButton : public SimpleButton {
 public:
  using OpenSource = InappPopupOpenEvent::OpenSource;

  engine::Event<> OnRedirectedToShop, OnClickWithInsufficientBalance;
  engine::Ref<CurrencyIconSwitcher> icon;
  bool redirectToShop = true;

  static void Describe(engine::Fields<CurrencyButton>& fields);

  /// `spendPlacement` names the payment in reports, `place` the way into the shop.
  void Initialize(Currency currency, GameSession& session, int currencyAmount, std::string spendPlacement,
                  OpenSource place);
  void UpdateCurrencyValue(int amount);
  void Deinitialize();

 protected:
  void OnClick() override;

 private:
  void CheckState(Currency changed, float balance);

  engine::Ref<GameSession> _session;
  Currency _currency = Currency::None;
  int _targetValue = 0;
  std::string _placement;
  OpenSource _place = OpenSource::None;
  std::optional<BrickLook> _look;  // the button's look while the player can pay
};

/// The same for gems.
class GemsButton : public CurrencyButton {
 public:
  static void Describe(engine::Fields<GemsButton>& fields) { fields.Inherit<CurrencyButton>(); }
  void Initialize(GameSession& session, int gemsAmount, std::string gemsSpendPlacement, OpenSource place) {
    CurrencyButton::Initialize(Currency::Gem, session, gemsAmount, std::move(gemsSpendPlacement), place);
  }
};

/// Shows what a product costs in the store, and a loading sign until that is known.
class ButtonWithPrice : public SimpleButton {
 public:
  engine::Ref<engine::Node> loader;

  static void Describe(engine::Fields<ButtonWithPrice>& fields);
  void OnUpdate() override;
  void Initialized(std::string productId);

 private:
  void ShowPrice();

  std::string _productId;
  float _currentCheckTime = 0;
  bool _shouldLoadPrice = false;
};

}  // namespace game
