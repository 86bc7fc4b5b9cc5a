#include "core/Collections.h"

#include "engine/App.h"
#include "engine/base/Log.h"

namespace game {

int NextWithExclusion(const std::vector<int>& exclusions, int min, int max) {
  std::vector<int> candidates;
  for (int number = min; number < max; ++number) {
    if (std::ranges::find(exclusions, number) == exclusions.end()) candidates.push_back(number);
  }
  if (candidates.empty()) {
    engine::LogWarning("No available numbers in the specified range with exclusions.");
    return -1;
  }
  return candidates[engine::App::Get().random.Range(0, static_cast<int>(candidates.size()))];
}

}  // namespace game
