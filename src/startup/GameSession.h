#pragma once

#include <memory>

#include "core/GameEventSystem.h"
#include "engine/scene/Component.h"
#include "startup/HotelId.h"

namespace progression {
class BaseUpgrader;
}

namespace startup {

class GameData;

/// The open hotel, registered in the ServiceLocator while it can be played. So far only what conditions and the
/// wallet's listeners need; the hotel's life and money come with the controller that loads it.
class GameSession : public engine::Component {
 public:
  std::shared_ptr<startup::GameData> GameData;
  std::shared_ptr<core::GameEventSystem> Events = std::make_shared<core::GameEventSystem>();
  HotelId hotel = HotelId::None;

  /// The upgrader of an object in the scene; none when there is none.
  progression::BaseUpgrader* FindUpgrader(const std::string& objectId) const;
};

}  // namespace startup
