#include "startup/GameSession.h"

#include "hotel/BaseObject.h"
#include "engine/scene/Scene.h"
#include "progression/BaseUpgrader.h"

namespace startup {

progression::BaseUpgrader* GameSession::FindUpgrader(const std::string& objectId) const {
  for (const auto& root : GetScene().Roots()) {
    for (progression::BaseUpgrader* upgrader : root->GetAllBelow<progression::BaseUpgrader>(true)) {
      const auto* object = upgrader->GetNode().Get<hotel::BaseObject>();
      if (object && object->id == objectId) return upgrader;
    }
  }
  return nullptr;
}

}  // namespace startup
