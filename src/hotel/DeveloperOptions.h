#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace game {

/// A shortcut for those who make and test the game. It calls what the game itself calls, so it also serves tests and
/// simulations. Features tell theirs in `Register`.
struct DeveloperOption {
  std::string name;
  std::optional<int> number;  // with which the panel begins; none: it takes none
  std::function<void(int)> action;
  std::string feature;
  bool needsHotel = false;

  DeveloperOption(std::string name, std::function<void()> action);
  DeveloperOption(std::string name, int number, std::function<void(int)> action);

  /// One that needs an open hotel rests while there is none.
  bool CanPress() const;
  void Press(int with) const;
};

void AddDeveloperOption(DeveloperOption option);
/// Those of a feature stand together.
const std::vector<DeveloperOption>& DeveloperOptions();
/// Throws when there is none of this name.
const DeveloperOption& FindDeveloperOption(std::string_view name);

}  // namespace game
