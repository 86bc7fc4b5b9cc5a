#pragma once

#include <vector>

#include "economy/Cost.h"
#include "hotel/BaseObject.h"

namespace engine {
class Camera;
}
namespace game {
class BaseUpgrader;
class RoomUpgrader;
struct RoomUnlockInfo;

class Furniture;
class Hallway;

/// An object of the hotel that is bought and upgraded, with what stands in it.
class Room : public BaseObject {
 public:
  engine::Ref<RoomUpgrader> roomUpgrader;
  std::vector<engine::Ref<Furniture>> FurnitureItems;

  static void Describe(engine::Fields<Room>& fields);

  /// `roomInfo` is what is saved of the room; null before it is bought.
  virtual void Initialize(const RoomUnlockInfo* roomInfo, std::shared_ptr<CostData> costs, engine::Camera* worldCamera);
  virtual void Deinitialize();

  int Level() const;
  bool IsUnlocked() const { return Level() > 0; }
  bool IsPremium() const;
  BaseUpgrader& Upgrader() const;
  Hallway* ApartmentZone() const;
  void SetApartmentZone(Hallway* hallway);
  /// Gives the next level without payment, and saves it.
  void ForceUnlock();
};

}  // namespace game
