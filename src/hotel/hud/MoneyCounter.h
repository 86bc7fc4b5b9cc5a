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

/// The balance of one currency. Knows it from the wallet when it is initialised, and then from what the hotel
/// announces.
class MoneyCounter : public engine::Component {
 public:
  engine::Ref<engine::Text> amount;
  engine::Ref<engine::Node> plus;
  bool disableBeforeUse = false;  // hidden until the player has had some of the currency

  static void Describe(engine::Fields<MoneyCounter>& fields);
  void OnDestroyed() override { Deinitialize(); }

  /// From here on it follows the balance. The counter that was initialised last gets the flights.
  void Initialize();
  void Deinitialize();
  bool IsInitialized() const { return _isInitialized; }

  game::Currency Currency() const { return _currency; }
  void ForceSetCurrency(game::Currency currency);
  /// Follows the balance; one for a hotel's own money shows that of this hotel. A tap does nothing.
  void ShowMoneyOf(HotelId hotel);
  /// Its gains can fly in.
  bool IsAnimatedUpdate() const { return _moneyFlightHandler && IsActive(); }
  /// Whether it took the change; only one of its own currency. With a flight the number follows the icons.
  bool TryUpdateValue(game::Currency currency, float valueBefore, float value, const MoneyFlightInfo* info);
  /// Shows a number that isn't the balance.
  void ForceSetValue(float value);
  /// Shows the balance.
  void CheckAmount();
  /// From here on it shows so much less: the player has it, but is told of it later.
  void Withhold(float value) { _withheld = value; }
  /// Whether a tap on it leads to the shop.
  void SetInteractivity(bool isOn);

 private:
  void ShowCurrency();
  void OnMoneyChange(float value);
  void ForgetFlights();
  void CheckVisible(TutorialStateNew);

  game::Currency _currency = game::Currency::Dollar;
  engine::Ref<CounterMoneyFlightHandler> _moneyFlightHandler;
  float _withheld = 0;
  float _flying = 0, _landed = 0;  // what the icons under way stand for, and how much of that is counted
  engine::Tween _run;  // while the number runs
  bool _isInitialized = false;
};

}  // namespace game
