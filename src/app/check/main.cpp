#include <fmt/core.h>

#include "app/CheckCode.h"
#include "app/CheckHotels.h"
#include "app/GameTypes.h"
#include "economy/balance/HotelBalance.h"
#include "engine/EngineTypes.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ContentCheck.h"

/// Checks all content, and what the code beside it names; the hotels themselves only when nothing else is wrong. Prints
/// the mistakes, and fails when there is one.
int main() {
  engine::RegisterEngineTypes();
  game::RegisterGameTypes();
  engine::Assets assets("content");
  auto problems = engine::CheckContent(assets);
  const auto inCode = game::CheckCode("src", assets);
  problems.insert(problems.end(), inCode.begin(), inCode.end());
  if (problems.empty()) problems = game::CheckHotels(game::HotelsInOrder());
  for (const std::string& problem : problems) fmt::print("{}\n", problem);
  fmt::print("{}\n", problems.empty() ? "All content is in order." : fmt::format("{} mistakes", problems.size()));
  return problems.empty() ? 0 : 1;
}
