/*
 * Plays one vehicle offer through in a test inn: opening a wing unlocks the Segway, an offer point
 * then appears near the player, standing on it starts the ride, and later the ride ends. The steps
 * build on one another, because each wait moves the same offer along and the player's place
 * decides what happens next.
 */
#include <doctest/doctest.h>

#include "core/TimeService.h"
#include "economy/progress/GameData.h"
#include "economy/progress/HotelData.h"
#include "features/hotel_offers/TransportController.h"
#include "hotel/player/CharacterTransport.h"
#include "hotel/player/PlayerCharacter.h"
#include "hotel/player/PlayerTransportController.h"
#include "hotel/upgrades/BaseUpgrader.h"
#include "tests/hotel/Inn.h"
#include "tests/support/Services.h"

using namespace game;

TEST_CASE("a new wing brings a vehicle, which waits near the player and takes him for a while") {
  tests::Inn inn([] {
    tests::ProvideNew<TimeService>();
    The<HotelData>().upgradeLevel = 2;
  });
  tests::Provide<PlayerService>(inn.players);
  PlayerTransportController& vehicles = inn.players->TransportController();
  vehicles.SetSession(inn.session.Get());
  inn.hotel->GetNode().GetBelow<hotel_offers::TransportController>()->Initialize(*inn.session);
  const auto waiting = [&] { return inn.hotel->GetNode().GetAllBelow<hotel_offers::TransportOfferPoint>(); };
  inn.StandAt({2, 0, 4});
  inn.Wait(1);
  CHECK(waiting().empty());

  inn.hotel->FindUpgrader("Zone_3")->Upgrade(true, false);
  CHECK(The<GameData>().GetUnlockedTransport() == std::vector{TransportType::Segway});
  inn.Wait(30);
  REQUIRE(waiting().size() == 1);
  const engine::vec3 place = waiting()[0]->GetNode().Position();
  CHECK(glm::distance(place, engine::vec3(2, 0, 4)) < 5);

  inn.StandAt(place);
  inn.Wait(2);
  REQUIRE(vehicles.ActiveTransport());
  CHECK(vehicles.ActiveTransport()->Type == TransportType::Segway);
  CHECK(waiting().empty());
  inn.Wait(55);
  CHECK(waiting().empty());
  // The waits since he stepped onto the vehicle add up to 2 + 55 + 8 = 65 here. The ride has to
  // end within that span, and at 57 no second offer may have shown up.
  inn.Wait(8);
  CHECK(!vehicles.ActiveTransport());
  CHECK(waiting().empty());  // not under his feet
  inn.StandAt({2, 0, 4});
  inn.Wait(1);
  CHECK(waiting().size() == 1);
  CHECK(inn.run.log.CountErrors() == 0);
}
