#pragma once

#include "hotel/BaseObject.h"
#include "player/TransferableItemType.h"

namespace engine {
class Camera;
}
namespace progression {
class BaseUpgrader;
}
namespace startup {
class GameSession;
}

namespace hotel {

class Hallway;

/// Toilets, vending machines and the like: cabins that guests use one at a time.
class CabinsRoomController : public BaseObject {
 public:
  engine::Ref<progression::BaseUpgrader> upgrader;
  player::TransferableItemType cabinsType = player::TransferableItemType::ToiletPaper;

  static void Describe(engine::Fields<CabinsRoomController>& fields);
  virtual void Initialize(startup::GameSession&, Hallway&, engine::Camera*) {}
  virtual void Deinitialize() {}
};

}  // namespace hotel
