#pragma once

#include <vector>

#include "hotel/BaseObject.h"
#include "ui/Cost.h"

namespace engine {
class Camera;
}
namespace progression {
class BaseUpgrader;
class RoomUpgrader;
}  // namespace progression
namespace startup {
struct RoomUnlockInfo;
}

namespace hotel {

class Furniture;
class Hallway;

/// An object of the hotel that is bought and raised, with what stands in it.
class Room : public BaseObject {
 public:
  engine::Ref<progression::RoomUpgrader> roomUpgrader;
  std::vector<engine::Ref<Furniture>> FurnitureItems;

  static void Describe(engine::Fields<Room>& fields);

  /// `roomInfo` is what is saved of the room; none before it is bought.
  virtual void Initialize(const startup::RoomUnlockInfo* roomInfo, std::shared_ptr<ui::CostData> costs,
                          engine::Camera* worldCamera);
  virtual void Deinitialize();

  int Level() const;
  bool IsUnlocked() const { return Level() > 0; }
  bool IsPremium() const;
  progression::BaseUpgrader& Upgrader() const;
  Hallway* ApartmentZone() const;
  void SetApartmentZone(Hallway* hallway);
  /// Gives the next level without payment, and saves it.
  void ForceUnlock();
};

}  // namespace hotel
