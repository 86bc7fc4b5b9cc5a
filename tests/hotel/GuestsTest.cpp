#include <doctest/doctest.h>
#include <fmt/core.h>

#include <map>

#include "engine/base/Log.h"
#include "hotel/Apartment.h"
#include "hotel/BarController.h"
#include "hotel/CabinsRoomController.h"
#include "hotel/Customer.h"
#include "hotel/Parking.h"
#include "hotel/StackOfMoney.h"
#include "progression/ActivateZone.h"
#include "progression/BaseUpgrader.h"
#include "tests/hotel/Inn.h"

using namespace hotel;
using engine::vec3;

namespace {

constexpr vec3 kBehindDesk{-6.8f, 0, 9.5f};

/// Two wings, the bar and the parking are open.
void OpenTwoWings(startup::GameData& data) {
  for (const char* id : {"Zone_1", "Zone_2", "Zone_2.Toilet", "Bar", "Parking"}) data.UnlockItem(id);
  for (const char* id :
       {"Zone_1.Room_01", "Zone_1.Room_02", "Zone_1.Room_03", "Zone_2.Room_01", "Zone_2.Room_02", "Zone_2.Room_03"}) {
    data.UnlockItem(id);
    data.UpgradeRoom(id, 1, 0);
  }
  data.currentRemoteData->customerWantToiletPossibility = 1;
}

/// Does at once what staff would do, so that only the guests themselves can hold up each other.
void DoAllChores(tests::Inn& inn) {
  for (const auto& room : inn.hotel->Rooms->UnlockedApartments()) room->ForceSetClean();
  for (BaseCabin* cabin : inn.hotel->GetNode().GetAllBelow<BaseCabin>()) {
    if (cabin->CurrentState() == BaseCabin::State::OutOfResource) cabin->SetState(BaseCabin::State::Empty);
  }
  inn.hotel->bar->interactiveZone->IsActivated = true;
  inn.hotel->parking->interactiveZone->IsActivated = true;
}

/// Guests who have stood still for more than 20 seconds, and nobody can say why.
class StuckGuests {
 public:
  void Look(const tests::Inn& inn, double seconds) {
    for (const Customer* guest : inn.Customers()) {
      const vec3 place = guest->GetNode().Position();
      auto& [last, still] = _seen[guest->Id()];
      still = place == last && guest->Stay() == CustomerStay::None ? still + seconds : 0;
      last = place;
      if (still > 20) names += fmt::format("{} at {:.1f}, {:.1f}; ", guest->GetNode().Name(), place.x, place.z);
    }
  }
  std::string names;

 private:
  std::map<std::uint64_t, std::pair<vec3, double>> _seen;
};

}  // namespace

TEST_CASE("a busy house keeps its guests moving") {
  tests::Inn inn(OpenTwoWings);
  std::map<progression::UpgradeEventType, int> served;
  auto& events = inn.Record<ClientServedEvent>();
  inn.StandAt(kBehindDesk);
  StuckGuests stuck;
  std::size_t most = 0;
  for (int second = 0; second < 300 && stuck.names.empty(); ++second) {
    DoAllChores(inn);
    inn.Wait(1);
    stuck.Look(inn, 1);
    most = std::max(most, inn.Customers().size());
  }
  CHECK(stuck.names == "");
  for (const auto& event : events) ++served[event.upgrader->upgradeEventType];
  using enum progression::UpgradeEventType;
  CHECK(served[Reception] > 60);
  CHECK(served[Toilet] > 20);
  CHECK(served[Bar] >= 18);
  CHECK(served[Parking] >= 18);
  CHECK(most < 40);
  CHECK(inn.run.log.CountErrors() == 0);
}
