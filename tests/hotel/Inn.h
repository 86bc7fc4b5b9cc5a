#pragma once

#include <vector>

#include "hotel/Customer.h"
#include "hotel/Events.h"
#include "hotel/Hotel.h"
#include "kit/Kit.h"
#include "player/PlayerService.h"
#include "startup/GameData.h"
#include "startup/GameSession.h"
#include "startup/HotelsController.h"
#include "tests/support/TestRun.h"

namespace tests {

/// The first hotel with its own scene and balance, open from the start.
class Inn {
 public:
  /// `change` what is saved and balanced, and `prepare` the scene, before it opens.
  explicit Inn(const std::function<void(startup::GameData&)>& change = {},
               const std::function<void(hotel::Hotel&)>& prepare = {});
  ~Inn();

  void Wait(double seconds) { run.Step(static_cast<int>(seconds * 60 + 0.5)); }
  /// Puts the player's character somewhere.
  void StandAt(engine::vec3 place);
  std::vector<hotel::Customer*> Customers() const { return hotel->GetNode().GetAllBelow<hotel::Customer>(); }
  /// All events of one kind since the start.
  template <class Event>
  std::vector<Event>& Record() {
    auto events = std::make_shared<std::vector<Event>>();
    session->Events->Listener.Add([events](const core::IEvent& evt) {
      if (const auto* event = evt.As<Event>()) events->push_back(*event);
    });
    _records.push_back(events);
    return *events;
  }

  TestRun run;
  kit::Kit kit;
  std::shared_ptr<startup::GameData> data = std::make_shared<startup::GameData>();
  startup::HotelsController& hotels;
  std::shared_ptr<player::PlayerService> players;
  engine::Ref<startup::GameSession> session;
  engine::Ref<hotel::Hotel> hotel;

 private:
  std::vector<std::shared_ptr<void>> _records;
};

}  // namespace tests
