/*
 * Runs the engine for a test, frame by frame, and explains a wait that failed. `Until` steps the
 * app and, when it gives up, gathers the reason from the caller's texts and the captured log.
 */
#include "tests/support/TestRun.h"

#include <fmt/core.h>

#include <algorithm>

#include "app/GameTypes.h"
#include "core/ServiceLocator.h"

namespace tests {

namespace {

engine::AppSetup SetupOf(std::uint64_t seed, const std::filesystem::path& content, const std::filesystem::path& save) {
  // Called while `app` is being initialized, so the types are known before the engine is
  // constructed.
  game::RegisterGameTypes();
  engine::AppSetup setup;
  setup.seed = seed;
  setup.contentFolder = content;
  setup.saveFolder = save;
  return setup;
}

}  // namespace

Errors Log::CountErrors() const {
  const auto first = std::ranges::find(Lines(), engine::LogLevel::Error, &Line::level);
  // Without an error the search ends at the end of the list, which mustn't be read.
  return {LogCapture::CountErrors(), first == Lines().end() ? "" : first->text};
}

TestRun::TestRun(std::uint64_t seed, const std::filesystem::path& contentFolder)
    : app(SetupOf(seed, contentFolder, saveFolder.path)), scene(app.scenes.Create("Test")) {}

// Runs before the members are destroyed, so services go while the app and its scene still exist.
TestRun::~TestRun() { game::ClearServices(); }

void TestRun::Step(int steps) {
  for (int i = 0; i < steps; ++i) app.Step();
}

Outcome TestRun::Until(const std::string& what, int steps, const std::function<bool()>& holds,
                       const std::function<std::string()>& state) {
  // The condition is checked before each step and once after the last, so 5 steps mean up to 6
  // checks.
  for (int i = 0; i < steps; ++i) {
    if (holds()) return {};
    app.Step();
  }
  if (holds()) return {};
  std::string problem = fmt::format("gave up after {} steps, waiting until {}", steps, what);
  if (state) problem += "; " + state();
  const auto& lines = log.Lines();
  // The minimum keeps the unsigned subtraction from wrapping: 8 lines start at index 3, 2 lines at
  // index 0.
  for (std::size_t i = lines.size() - std::min<std::size_t>(lines.size(), 5); i < lines.size(); ++i) {
    problem += "\n  logged: " + lines[i].text;
  }
  return {problem};
}

}  // namespace tests
