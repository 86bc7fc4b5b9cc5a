#include "app/CheckRooms.h"

#include <fmt/core.h>

#include <algorithm>
#include <filesystem>

#include "economy/balance/RoomUpgradeData.h"
#include "engine/assets/Assets.h"
#include "engine/scene/Node.h"
#include "hotel/rooms/CleaningZone.h"
#include "hotel/upgrades/RoomUpgrader.h"
#include "hotel/upgrades/UnlockZone.h"

namespace game {

namespace {

constexpr float kLeastDistance = 0.6f;  // from a place of work to a tag
constexpr float kTagSize = 1.6f;

using Nodes = std::vector<std::unique_ptr<engine::Node>>;

template <class T>
std::vector<T*> All(const Nodes& scene) {
  std::vector<T*> found;
  for (const auto& root : scene) {
    for (T* component : root->GetAllBelow<T>(true)) found.push_back(component);
  }
  return found;
}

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

/// Where work is done the upgrader's object is bought, so its tag stands where the next level is paid.
float DistanceToTag(const BaseUpgrader& upgrader, engine::vec3 place) {
  const auto* room = dynamic_cast<const RoomUpgrader*>(&upgrader);
  const engine::Node& tag = room && room->upgradeZoneRoot ? *room->upgradeZoneRoot : upgrader.activateZone->GetNode();
  const engine::vec3 way = glm::abs(place - tag.Position()) - kTagSize / 2 * tag.LocalScale().x;
  return glm::length(glm::max(engine::vec2(way.x, way.z), 0.0f));
}

void CheckTags(const std::string& hotel, const Nodes& scene, std::vector<std::string>& problems) {
  const auto places = All<CleaningZone>(scene);
  for (const BaseUpgrader* upgrader : All<BaseUpgrader>(scene)) {
    if (!upgrader->activateZone) continue;
    float nearest = kLeastDistance;
    for (const CleaningZone* place : places) {
      nearest = std::min(nearest, DistanceToTag(*upgrader, place->TargetPoint()));
    }
    if (nearest >= kLeastDistance) continue;
    problems.push_back(fmt::format("{}: the price tag of {} lies {:.1f} m from a place of work, less than {} m", hotel,
                                   upgrader->GetNode().Path(), nearest, kLeastDistance));
  }
}

}  // namespace

std::vector<std::string> CheckRooms(engine::Assets& assets) {
  std::vector<std::string> problems;
  RoomUpgradeData designs;
  assets.Read("RoomUpgradeData", designs);
  CheckDesigns(designs, problems);
  for (const auto& folder : std::filesystem::directory_iterator(assets.Folder() / "hotels")) {
    if (!std::filesystem::exists(folder.path() / "Scene.json")) continue;
    const std::string hotel = folder.path().filename();
    CheckTags(hotel, assets.BuildScene(hotel), problems);
  }
  std::ranges::sort(problems);
  return problems;
}

}  // namespace game
