#include <fmt/core.h>

#include "engine/EngineTypes.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ContentCheck.h"
#include "startup/GameTypes.h"

/// Checks all content: `check [FOLDER]`. Prints every mistake, and fails when there is one.
int main(int count, char** arguments) {
  engine::RegisterEngineTypes();
  startup::RegisterGameTypes();
  engine::Assets assets(count > 1 ? arguments[1] : "content");
  const auto problems = engine::CheckContent(assets);
  for (const std::string& problem : problems) fmt::print("{}\n", problem);
  fmt::print("{}\n", problems.empty() ? "All content is in order." : fmt::format("{} mistakes", problems.size()));
  return problems.empty() ? 0 : 1;
}
