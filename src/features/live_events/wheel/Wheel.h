#pragma once

#include <optional>

#include "features/live_events/LiveEvents.h"
#include "features/live_events/wheel/WheelData.h"

namespace game::live_events {

/// What one spin brought.
struct Spin {
  std::size_t slot = 0;
  Rewards prize;
  Rewards barPrize;  // when it reached a point of the bar
};

/// The wheel of luck. A spin is decided, paid for and noted in the save at once: its prizes lie in the suitcase of the
/// event's record from then on. What is seen afterwards only shows it.
class Wheel : public engine::Mortal {
 public:
  Wheel() : _data(WheelData::Read()) {}

  const WheelData& Data() const { return _data; }
  int Tickets() const;
  /// One after the other. None without enough tickets. The lesson decides its slot beforehand.
  std::vector<Spin> Turn(int times, std::optional<std::size_t> slot = {});
  /// What the player would get now. Who has a costume, also when it lies among the `won`, gets its worth.
  Rewards PrizeOf(std::size_t slot, const Rewards& won = {}) const;
  /// Without the costumes that the player has and that are worth nothing: the other prizes share their chances.
  WheelData UsefulSlots(const Rewards& won = {}) const;
  /// The prizes of the bar, counted from 0; nothing beyond the last one.
  Rewards BarPrize(int index, const Rewards& won = {}) const;
  std::optional<std::size_t> nextSlot;  // decided by the lesson, for a single spin
  /// Somebody watches the spins, and pays out after the last one.
  bool isWatched = false;
  /// Hands over what lies in the suitcase; each prize flies from where it is shown.
  void PayOut(const std::function<engine::Node*(const std::string&)>& from = {});

 private:
  WheelData _data;
};

/// Pays what was won when the popup or the game ended in the middle of it.
engine::Task<> WatchSuitcase(GameSession& hotel);
/// At the end of the event the suitcase is owed.
EventPart WheelPart();

}  // namespace game::live_events
