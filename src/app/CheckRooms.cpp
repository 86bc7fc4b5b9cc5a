#include "app/CheckRooms.h"

#include <fmt/core.h>


#include "economy/balance/RoomUpgradeData.h"
#include "engine/assets/Assets.h"

namespace game {

namespace {

/// The third design earns the premium rent, and the popup promises that for an advert.
void CheckDesigns(const RoomUpgradeData& data, std::vector<std::string>& problems) {
  for (const auto& row : data.roomUpgradeOptions) {
    for (std::size_t i = 0; i < row.options.size(); ++i) {
      if (row.options[i].isRw == (i == 2)) continue;
      problems.push_back(fmt::format("RoomUpgradeData.json: {}, level {}: the third design is the one for an advert",
                                     engine::ToName(row.hotel), row.level));
      break;
    }
  }
}

}  // namespace

std::vector<std::string> CheckRooms(engine::Assets& assets) {
  std::vector<std::string> problems;
  RoomUpgradeData designs;
  assets.Read("RoomUpgradeData", designs);
  CheckDesigns(designs, problems);
  return problems;
}

}  // namespace game
