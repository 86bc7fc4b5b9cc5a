#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace game {

/// A shortcut for those who make and test the game. It calls what the game itself calls, so it also serves tests and
/// simulations. Features add theirs in `Register`.
struct DeveloperOption {
  std::string name;
  std::optional<int> number;  // what the panel's number field starts with; none when the option takes no number
  std::function<void(int)> action;
  std::string feature;
  bool needsHotel = false;

  DeveloperOption(std::string name, std::function<void()> action);
  DeveloperOption(std::string name, int number, std::function<void(int)> action);

  /// False when it needs an open hotel and there is none.
  bool CanPress() const;
  void Press(int with) const;
};

void AddDeveloperOption(DeveloperOption option);
/// Grouped by feature.
const std::vector<DeveloperOption>& DeveloperOptions();
/// Throws when there is none of this name.
const DeveloperOption& FindDeveloperOption(std::string_view name);

}  // namespace game
