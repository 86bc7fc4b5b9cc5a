#pragma once

#include "app/sim/GameRun.h"

namespace sim {

/// What the options ask for once: to be in a certain hotel, and to own all of it. To be asked before each step.
class Errands {
 public:
  explicit Errands(const Options& options)
      : _wanted(options.hotel), _travelsTo(options.hotel), _mustBuyAll(options.isFull) {}

  /// Whether a hotel is open. Leaves for the one that was asked for.
  bool Travel(const GameRun& run);
  /// Whether it has just bought all there: then nobody plays in this step.
  bool BuyAll();

 private:
  game::HotelId _wanted, _travelsTo;
  bool _mustBuyAll;
};

}  // namespace sim
