#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "app/sim/Bot.h"
#include "engine/base/Random.h"
#include "engine/scene/Node.h"
#include "hotel/tutorial/TutorialService.h"
#include "hotel/upgrades/UnlockZone.h"

namespace sim {

/// Plays at the pace of a thumb: takes a moment for each decision, reads popups, looks around after a purchase, walks
/// by detours and overlooks things. What he pays where he only stopped he pays by mistake.
class Person {
 public:
  explicit Person(std::uint64_t seed) : _random(seed) {}
  /// With the knowledge of this mind.
  Mind MakeMind(Mind usual);
  /// What took his money against his will.
  const std::vector<std::string>& UnwantedPayments() const { return _unwanted; }

 private:
  struct Overlooked {
    engine::vec3 place;
    double until = 0;  // seconds
  };

  std::optional<Chore> ChooseChore(const Mind& usual, engine::vec3 from, std::vector<engine::vec3> butNotAt);
  bool Overlooks(const Chore& chore);
  bool Hesitates();
  void WatchScreen();
  void WatchPurse();
  void Pause(float shortest, float longest);

  engine::Random _random;
  double _pauseEnd = 0;
  std::optional<Chore> _chore, _lastChore;  // what he is about, and where he was for it before
  std::vector<Overlooked> _overlooked;
  std::vector<engine::vec3> _noticed;  // he won't overlook it again
  std::uint64_t _popup = 0;            // that he has seen
  game::TutorialStateNew _lesson = game::TutorialStateNew::None;
  engine::Ref<game::UnlockZone> _paid;  // a step ago
  std::vector<std::string> _unwanted;
};

}  // namespace sim
