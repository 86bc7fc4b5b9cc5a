#pragma once

#include <vector>

#include "core/GameEventSystem.h"
#include "core/ServiceLocator.h"
#include "economy/progress/HotelData.h"
#include "hotel/Events.h"
#include "hotel/GameSession.h"
#include "hotel/Hotel.h"
#include "hotel/HotelsController.h"
#include "hotel/guests/Customer.h"
#include "hotel/player/PlayerService.h"
#include "kit/Kit.h"
#include "tests/support/TestRun.h"

namespace tests {

/// Which hotel, and the scene that it is built from.
struct Site {
  game::HotelId id = game::HotelId::Hotel_1;
  std::string scene = "Hotel_1";
};

/// Unlocks what the second level of the first room requires. To be called before the hotel opens.
inline void GiveCleanerAndThirdRoom() {
  game::HotelData& hotel = game::The<game::HotelData>();
  hotel.UnlockItem("Zone_1.Cleaner");
  hotel.UpgradeCleaner("Zone_1.Cleaner", 1);
  hotel.UnlockItem("Zone_1.Room_03");
  hotel.UpgradeRoom("Zone_1.Room_03", 1, 0);
}

/// A hotel with its own scene and balance, open from the start: the first one, unless `site` names another.
class Inn {
 public:
  /// Before the hotel opens, `change` may edit the saved game and the balance, and `prepare` the scene.
  explicit Inn(const std::function<void()>& change = {}, const std::function<void(game::Hotel&)>& prepare = {},
               const Site& site = {});

  void Wait(double seconds) { run.Step(static_cast<int>(seconds * 60 + 0.5)); }
  /// Puts the player's character somewhere.
  void StandAt(engine::vec3 place);
  std::vector<game::Customer*> Customers() const { return hotel->GetNode().GetAllBelow<game::Customer>(); }
  /// Collects all events of one kind from now on.
  template <class Event>
  std::vector<Event>& Record() {
    auto events = std::make_shared<std::vector<Event>>();
    game::The<game::GameEventSystem>().Listener.Add([events](const game::IEvent& evt) {
      if (const auto* event = evt.As<Event>()) events->push_back(*event);
    });
    _records.push_back(events);
    return *events;
  }

  TestRun run;
  kit::Kit kit;
  game::HotelsController& hotels;
  std::shared_ptr<game::PlayerService> players;
  engine::Ref<game::GameSession> session;
  engine::Ref<game::Hotel> hotel;

 private:
  std::vector<std::shared_ptr<void>> _records;
};

}  // namespace tests
