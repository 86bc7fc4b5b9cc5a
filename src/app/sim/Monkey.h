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

/// Disturbs a bot at random moments, whatever it is doing: presses anything, pulls the player against walls while he
/// pays, leaves for other hotels, lets hours pass. Now and then it checks that the player can still get back to the
/// hotel and walk there. Whatever the game can't cope with is a fault.
class Monkey {
 public:
  explicit Monkey(std::uint64_t seed) : _random(seed) {}

  /// To be called before each step of the game. Lets `player` play in the steps that it doesn't disturb.
  void Play(Bot& player);
  /// To be called after each step. Reports money that came or went without an event.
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
  int _steps = 0;       // since `_aim` was chosen
  int _untilTrick = 0;  // steps
  int _tricksLeft = 10;
  int _pullSteps = 0;  // steps left of the current pull
  float _pullAngle = 0;
  int _lostSteps = 0;  // since it first wanted to get back
  engine::vec3 _start{0};
  std::string _lastTrick;
  std::shared_ptr<game::GameEventSystem> _events;
  std::map<game::Currency, double> _balance, _heard;
  std::vector<std::string> _faults;
};

}  // namespace sim
