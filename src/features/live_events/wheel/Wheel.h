#pragma once

#include <optional>

#include "features/live_events/LiveEvents.h"
#include "features/live_events/wheel/WheelData.h"

namespace game::live_events {

/// What one spin brought.
struct Spin {
  std::size_t slot = 0;
  Rewards prize;
  Rewards barPrize;  // won when this spin reached a point of the bar on the wheel's page
};

/// The wheel of luck. A spin is decided, paid for and saved at once; the page then only shows it. Until they are handed
/// over, its prizes lie in the suitcase of the event's record.
class Wheel : public engine::Mortal {
 public:
  Wheel() : _data(WheelData::Read()) {}

  const WheelData& Data() const { return _data; }
  int Tickets() const;
  /// Spins so many times; empty when there aren't enough tickets. `slot`: the result, if the lesson has decided it.
  std::vector<Spin> Turn(int times, std::optional<std::size_t> slot = {});
  /// What the player would get now. In place of a costume that he owns, or that is among the `won`, he gets its worth.
  Rewards PrizeOf(std::size_t slot, const Rewards& won = {}) const;
  /// The wheel without prizes that would bring him nothing, such as a costume that he owns and that has no worth. The
  /// other slots share their chances.
  WheelData UsefulSlots(const Rewards& won = {}) const;
  /// The prize at a point of the bar, counted from 0; empty beyond the last one.
  Rewards BarPrize(int index, const Rewards& won = {}) const;
  std::optional<std::size_t> nextSlot;  // decided by the lesson, for a single spin
  /// The page is showing spins, and pays out after the last one.
  bool isWatched = false;
  /// Hands over what lies in the suitcase; each prize flies from where it is shown.
  void PayOut(const std::function<engine::Node*(const std::string&)>& from = {});

 private:
  WheelData _data;
};

/// Pays out what is left in the suitcase when the popup or the game closed during a spin.
engine::Task<> WatchSuitcase(GameSession& hotel);
/// When the event ends, prizes won on the wheel but not yet handed over are added to what the player is owed.
EventPart WheelPart();

}  // namespace game::live_events
