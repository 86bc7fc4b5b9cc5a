#pragma once

#include <string>
#include <vector>

#include "engine/data/Fields.h"

namespace kit {
struct Report;
}
namespace sim {

/// Something that came before the player by itself: a lesson, an offer, a flight of the camera, an advert.
struct Interruption {
  double second = 0;  // since the start of the game
  std::string what;
  std::string during;  // "paying" or "carrying", when that was interrupted
  static void Describe(engine::Fields<Interruption>& fields);
};

/// Looks in each step for what has come.
class InterruptionWatch {
 public:
  void Look(std::vector<Interruption>& found);

 private:
  void LookForAdvert(std::vector<Interruption>& found);

  std::string _last;  // what is there now
  const kit::Report *_lastReport = nullptr, *_lastAdvert = nullptr;
};

}  // namespace sim
