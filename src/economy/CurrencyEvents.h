#pragma once

#include <functional>
#include <memory>
#include <string>

#include "economy/Currency.h"
#include "engine/base/Math.h"
#include "engine/base/Mortal.h"

namespace engine {
class Node;
}

namespace game {

/// Tells everybody in the hotel that a balance is about to change; the wallet still holds the old one.
struct CurrencyChangeEvent {
  std::string place;  // a short label for the reports
  Currency currency = Currency::Dollar;
  float amount = 0;  // negative when spent
  float amountBefore = 0;
  bool shouldUseAnimation = false;  // a MoneyFlightEvent will show this gain
  bool triggerPiggyBank = false;
  std::string source;
};

/// How icons fly to a counter.
struct MoneyFlightInfo {
  engine::Ref<engine::Node> flightStartPoint;
  bool useCurrentWindow = false;  // `flightEndAction` waits until the icons have landed
  float scale = 1;
  std::function<void()> flightEndAction;
  engine::vec2 flyOutOffset{0};
};

/// Asks the counter of a currency to let a gain fly in.
struct MoneyFlightEvent {
  Currency currency = Currency::Dollar;
  float amount = 0;
  float amountBefore = 0;
  std::shared_ptr<MoneyFlightInfo> flightInfo;
};

}  // namespace game
