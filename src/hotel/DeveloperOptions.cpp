/*
 * Keeps one list of developer options, filled by features and searched by name. Both constructors
 * end in an action that takes a number, so Press handles either kind alike, and it checks CanPress
 * itself before it acts.
 */
#include "hotel/DeveloperOptions.h"

#include <algorithm>

#include "core/ServiceLocator.h"
#include "engine/base/Log.h"
#include "hotel/GameSession.h"
#include "hotel/HotelsController.h"

namespace game {

namespace {

std::vector<DeveloperOption>& All() {
  // Created on first use, so options can be added however early the caller runs.
  static std::vector<DeveloperOption> options;
  return options;
}

bool IsHotelOpen() {
  return ServiceLocator<GameSession>::IsRegistered() && HotelsController::CurrentState == LoadState::None;
}

}  // namespace

DeveloperOption::DeveloperOption(std::string name, std::function<void()> action)
    : name(std::move(name)), action([action = std::move(action)](int) { action(); }) {}

DeveloperOption::DeveloperOption(std::string name, int number, std::function<void(int)> action)
    : name(std::move(name)), number(number), action(std::move(action)) {}

bool DeveloperOption::CanPress() const { return !needsHotel || IsHotelOpen(); }

void DeveloperOption::Press(int with) const {
  if (!CanPress()) return engine::LogInfo("{} needs an open hotel", name);
  engine::LogInfo("Developer's option {}{}", name, number ? fmt::format(" {}", with) : "");
  action(with);
}

// Adding may move the list's elements, so a reference from FindDeveloperOption must not be kept
// across this call.
void AddDeveloperOption(DeveloperOption option) { All().push_back(std::move(option)); }
const std::vector<DeveloperOption>& DeveloperOptions() { return All(); }

const DeveloperOption& FindDeveloperOption(std::string_view name) {
  // If names repeat, the option added first is found.
  const auto found = std::ranges::find(All(), name, &DeveloperOption::name);
  if (found == All().end()) throw std::out_of_range("there is no developer's option " + std::string(name));
  return *found;
}

}  // namespace game
