#pragma once

#include <string>
#include <vector>

#include "economy/Rewards.h"
#include "engine/base/Random.h"

namespace game {
struct TessomGameConfig;
}
namespace game::live_events {

#define WHEEL_RARITIES(X) X(Regular, 0) X(Rare, 1) X(Epic, 2)
ENGINE_ENUM(Rarity, WHEEL_RARITIES)

/// One of the places round the wheel. An empty one is never won.
struct WheelSlot {
  Rewards prize;
  float chance = 0;  // those of all slots add up to 1
  Rarity rarity = Rarity::Regular;
  static void Describe(engine::Fields<WheelSlot>& fields);
};

/// How the light runs round. Speeds are in steps a second; the upper bounds of whole numbers are exclusive.
struct WheelMotion {
  float initialSpeed = 1, maximumSpeed = 7, acceleration = 0.1f;
  float brakingAtFirst = 0.1f, brakingAtLast = 0.5f, brakingGrowth = 0.5f;
  float finalSpeedMin = 3, finalSpeedMax = 5;
  int brakingStepsMin = 10, brakingStepsMax = 10;
  int turnsMin = 1, turnsMax = 4;            // of a single spin, and of the first of several
  int laterTurnsMin = 1, laterTurnsMax = 4;  // of the others
  static void Describe(engine::Fields<WheelMotion>& fields);
  /// When the light reaches each step, in seconds. Of several spins only the first one speeds up and brakes.
  std::vector<float> StepTimes(int steps, bool isFirst, engine::Random& random) const;
};

/// content/config/WheelOfLuck.json, with the remote values laid over it.
struct WheelData {
  static constexpr std::size_t kSlots = 16;

  std::vector<WheelSlot> slots;
  std::vector<Rewards> barPrizes;  // one after every `spinsForPrize` spins
  int spinsForPrize = 10;
  int spinPrice = 1;  // in tickets
  int ticketsOfLesson = 0;
  int slotOfLesson = 0;
  WheelMotion motion;

  static void Describe(engine::Fields<WheelData>& fields);
  void Check(engine::ReadLog& log) const;
  static WheelData Read();
  /// What can't be read is logged. An unknown prize leaves its place empty; otherwise the game's own value stays.
  void FillRemote(const TessomGameConfig& remote);

  /// The slot that a random number from 0 to 1 wins; there always is one.
  std::size_t FindSlot(float number) const;
};

}  // namespace game::live_events
