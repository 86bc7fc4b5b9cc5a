#pragma once

#include <string>
#include <vector>

#include "engine/data/Fields.h"

namespace kit {
struct Report;
}
namespace sim {

/// Something that the player didn't ask for: a lesson, an offer, a camera flight, an advert.
struct Interruption {
  double second = 0;  // since the start of the game
  std::string what;
  std::string during;  // "paying" or "carrying", when that was interrupted
  static void Describe(engine::Fields<Interruption>& fields);
};

/// Adds new interruptions to a list; call `Look` in each step.
class InterruptionWatch {
 public:
  void Look(std::vector<Interruption>& found);

 private:
  void LookForAdvert(std::vector<Interruption>& found);

  std::string _last;  // the interruption seen in the last step; empty: none
  const kit::Report *_lastReport = nullptr, *_lastAdvert = nullptr;
};

}  // namespace sim
