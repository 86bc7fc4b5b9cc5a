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

/// Plays as slowly as a human: takes a moment for each decision, reads popups, looks around after a purchase, makes
/// detours and overlooks things. When a price tag takes his money only because he happened to stop on it, that counts
/// as an unwanted payment.
class Person {
 public:
  explicit Person(std::uint64_t seed) : _random(seed) {}
  /// Decides like `usual`, at the pace of a person.
  Mind MakeMind(Mind usual);
  /// The price tags that took his money against his will, with the time.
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
  std::optional<Chore> _chore, _lastChore;  // his present chore, and the last one that he reached
  std::vector<Overlooked> _overlooked;
  std::vector<engine::vec3> _noticed;  // the latest trifles he came upon, which he doesn't overlook anew
  std::uint64_t _popup = 0;            // id of the open popup; 0: none
  game::TutorialStateNew _lesson = game::TutorialStateNew::None;
  engine::Ref<game::UnlockZone> _paid;  // the tag that took his money in the last step
  std::vector<std::string> _unwanted;
};

}  // namespace sim
