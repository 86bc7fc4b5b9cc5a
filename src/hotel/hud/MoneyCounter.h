#pragma once

#include <memory>

#include "core/HotelId.h"
#include "economy/Currency.h"
#include "economy/CurrencyEvents.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"

namespace game {

enum class TutorialStateNew : int;

class CounterMoneyFlightHandler;

/// Shows the balance of one currency: reads it from the wallet when it is initialised, and then follows the hotel's
/// events.
class MoneyCounter : public engine::Component {
 public:
  engine::Ref<engine::Text> amount;
  engine::Ref<engine::Node> plus;
  bool disableBeforeUse = false;  // hidden until the player has had some of the currency

  static void Describe(engine::Fields<MoneyCounter>& fields);
  void OnDestroyed() override { Deinitialize(); }

  /// From here on the counter follows the balance. Flying icons go to the counter that was initialised last.
  void Initialize();
  void Deinitialize();
  bool IsInitialized() const { return _isInitialized; }

  game::Currency Currency() const { return _currency; }
  void ForceSetCurrency(game::Currency currency);
  /// Follows the balance. A counter of soft currency switches to the one of this hotel. Taps do nothing until
  /// `SetInteractivity`.
  void ShowMoneyOf(HotelId hotel);
  /// Whether gains can fly in as icons.
  bool IsAnimatedUpdate() const { return _moneyFlightHandler && IsActive(); }
  /// False for a change of another currency. With `info`, icons fly and the number follows them.
  bool TryUpdateValue(game::Currency currency, float valueBefore, float value, const MoneyFlightInfo* info);
  /// Shows a number that isn't the balance.
  void ForceSetValue(float value);
  /// Shows the balance.
  void CheckAmount();
  /// Subtracts this from every balance shown from now on, for money of which the player will be told later.
  void Withhold(float value) { _withheld = value; }
  /// Whether a tap on the counter leads to the shop.
  void SetInteractivity(bool isOn);

 private:
  void ShowCurrency();
  void OnMoneyChange(float value);
  void ForgetFlights();
  void CheckVisible(TutorialStateNew);

  game::Currency _currency = game::Currency::Dollar;
  engine::Ref<CounterMoneyFlightHandler> _moneyFlightHandler;
  float _withheld = 0;
  float _flying = 0, _landed = 0;  // the amount that icons are bringing, and how much of it has landed
  engine::Tween _run;              // alive while the number is changing
  bool _isInitialized = false;
};

}  // namespace game
