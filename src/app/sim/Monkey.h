#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "app/sim/Bot.h"
#include "core/GameEventSystem.h"
#include "economy/Currency.h"
#include "engine/base/Random.h"

namespace sim {

/// Breaks in on a player: presses anything, pulls him against walls while he pays, leaves for other hotels, lets hours
/// pass, whatever he is about to do. Now and then it wants to get back to the hotel and to walk there. What the game
/// doesn't stand is a fault.
class Monkey {
 public:
  explicit Monkey(std::uint64_t seed) : _random(seed) {}

  /// Before each step of the game, with the player who would like to play.
  void Play(Bot& player);
  /// After it: no money may come or go without a word.
  void CountMoney();
  const std::vector<std::string>& Faults() const { return _faults; }

 private:
  enum class Aim { Mischief, WayOut, Walk };

  void BeginPull();
  void Pull();
  void PlayTrick();
  void FindWayOut();
  void Walk();
  void Begin(Aim aim);
  void Report(std::string fault);

  engine::Random _random;
  Aim _aim = Aim::Mischief;
  int _steps = 0;       // since the aim was chosen
  int _untilTrick = 0;  // steps
  int _tricksLeft = 10;
  int _pullSteps = 0;  // that are left
  float _pullAngle = 0;
  int _lostSteps = 0;  // since it first wanted to get back
  engine::vec3 _start{0};
  std::string _lastTrick;
  std::shared_ptr<game::GameEventSystem> _events;
  std::map<game::Currency, double> _balance, _heard;
  std::vector<std::string> _faults;
};

}  // namespace sim
