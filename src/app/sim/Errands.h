#pragma once

#include "app/sim/GameRun.h"

namespace sim {

/// Does what the options ask for once: goes to a certain hotel, and buys everything there. To be called before each
/// step.
class Errands {
 public:
  explicit Errands(const Options& options)
      : _wanted(options.hotel), _travelsTo(options.hotel), _mustBuyAll(options.isFull) {}

  /// Leaves for the hotel in the options as soon as the game runs. Returns whether a hotel is open.
  bool Travel(const GameRun& run);
  /// Buys everything in that hotel once, if the options say so. True in the step in which it does: then nobody else
  /// plays.
  bool BuyAll();

 private:
  game::HotelId _wanted, _travelsTo;
  bool _mustBuyAll;
};

}  // namespace sim
