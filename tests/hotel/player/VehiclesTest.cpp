/*
 * Runs the player's vehicles inside a test inn, first as a fixed story of owned and borrowed ones,
 * then as a seeded random mix of vehicles, loads and outfits. The Stable fixture hands the
 * controller its session, writes ownership to the game data and reads back the type ridden and the
 * walking speed. Changes need game time to take effect, so the checks depend on the waits before
 * them. Both cases take the session away again and expect exactly the speed on foot.
 */
#include <doctest/doctest.h>

#include "core/TimeService.h"
#include "economy/progress/GameData.h"
#include "engine/assets/Assets.h"
#include "hotel/player/CharacterCarryHandler.h"
#include "hotel/player/CharacterTransport.h"
#include "hotel/player/PlayerCharacter.h"
#include "hotel/player/PlayerMovement.h"
#include "hotel/player/PlayerTransportController.h"
#include "tests/hotel/Inn.h"
#include "tests/support/Services.h"

using namespace game;
using enum TransportType;

namespace {

/// The open inn with its character on foot.
struct Stable {
  // Declared first, because the two references below are initialised from it.
  tests::Inn inn{[] { tests::ProvideNew<TimeService>(); }};
  PlayerTransportController& vehicles = inn.players->TransportController();
  PlayerCharacter& man = *inn.hotel->playerCharacter;

  Stable() { vehicles.SetSession(inn.session.Get()); }
  TransportType Ridden() const { return vehicles.ActiveTransport() ? vehicles.ActiveTransport()->Type : None; }
  float Speed() const { return man.movement->MaxSpeed(); }
  // The second call takes no type, so the vehicle has to be in the game data before it.
  void Own(TransportType vehicle) {
    The<GameData>().SetPermanentTransport(vehicle);
    vehicles.TryApplyAvailableTransport();
  }
  // Replaces the load instead of adding to it; an amount of 0 leaves the hands empty.
  void Carry(int amount) {
    auto& holder = *man.carryHandler->holder;
    holder.ClearItems();
    engine::Assets& assets = inn.run.app.assets;
    std::vector<ItemToCarry*> items;
    for (int i = 0; i < amount; ++i) {
      items.push_back(&assets.Clone(*assets.ReadPrefab("StorageItems/Towel"), man.GetNode()).Need<ItemToCarry>());
    }
    holder.ForceAddItems(items);
  }
};

int CountNodes(const engine::Node& node) {
  int count = 1;
  for (const auto& child : node.Children()) count += CountNodes(*child);
  return count;
}

}  // namespace

TEST_CASE("a borrowed vehicle comes, ticks when its time runs out, and leaves the player on his own one") {
  Stable stable;
  auto& news = stable.inn.Record<TransportStateChangedEvent>();
  const float onFoot = stable.Speed();
  stable.Own(Segway);
  stable.inn.Wait(0.2);
  CHECK(stable.Ridden() == Segway);
  CHECK(stable.Speed() == doctest::Approx(onFoot * 1.3f));
  CHECK(news.empty());

  stable.vehicles.OverrideTransport(Segway, 30, true);  // he owns that one
  CHECK(!stable.vehicles.IsOverrideInUse());
  // A loan of 1 second: he still rides at 0.5, and at 2 seconds he is back on his own vehicle.
  stable.vehicles.OverrideTransport(Pony, 1, true);
  stable.inn.Wait(0.5);
  CHECK(stable.Ridden() == Pony);
  stable.inn.Wait(1.5);
  CHECK(stable.Ridden() == Segway);
  news.clear();

  stable.vehicles.OverrideTransport(Pony, 20, true);
  // The change isn't instant: the Segway is gone at once, but the Pony is there only after a
  // moment.
  CHECK(stable.Ridden() == None);
  stable.inn.Wait(0.5);
  CHECK(stable.Ridden() == Pony);
  stable.vehicles.OverrideTransport(static_cast<TransportType>(99), 20, true);  // an unknown type
  CHECK(stable.Ridden() == Pony);
  // Time left from one loan carries over to the next. About 5.4 of the Pony's 20 seconds are used,
  // which leaves 14.6; the Monocycle adds 5, and half a second later about 19.1 remain, within the
  // tolerance around 20.
  stable.inn.Wait(4.9);
  stable.vehicles.OverrideTransport(Monocycle, 5, true);
  stable.inn.Wait(0.5);
  CHECK(stable.vehicles.GetOverrideTime().TotalSeconds() == doctest::Approx(20).epsilon(0.05));
  CHECK(!stable.vehicles.ActiveTransport()->ticking.IsOn());
  // About 8 seconds are left now, few enough for the ticking.
  stable.inn.Wait(11);
  CHECK(stable.vehicles.ActiveTransport()->ticking.IsOn());

  stable.vehicles.SetSession(nullptr);  // its time waits for the next hotel
  CHECK(stable.Speed() == onFoot);
  // Longer than the time left, so the Monocycle would be gone below if its time ran on without a
  // session.
  stable.inn.Wait(30);
  stable.vehicles.SetPlayer(&stable.man);
  stable.vehicles.SetSession(stable.inn.session.Get());
  stable.inn.Wait(0.5);
  CHECK(stable.Ridden() == Monocycle);
  stable.inn.Wait(10);
  CHECK(stable.Ridden() == Segway);
  REQUIRE(news.size() == 3);  // both loans, and the end of the last one
  CHECK(news.back().type == Monocycle);
  CHECK(!news.back().wasUsed);
  CHECK(stable.inn.run.log.CountErrors() == 0);
}

TEST_CASE("vehicles, loads and outfits change in any order") {
  Stable stable;
  constexpr const char* kOutfits[] = {"people/skins/PlayerSkinKnight", "people/skins/PlayerSkinUnicorn",
                                      "people/skins/PlayerSkinHotdog", "people/skins/PlayerSkinYellowFemale"};
  stable.man.WearSkin(kOutfits[0]);
  const float onFoot = stable.Speed();
  // The nodes under the player are counted in the first outfit, which he also wears at the end, so
  // a part left behind by a vehicle, load or outfit shows as a difference.
  const int before = CountNodes(stable.man.GetNode());
  // The fixed seed repeats the same 1000 changes in each run.
  engine::Random random(5);
  const auto& kinds = The<IngameOfferData>().transportInfos;
  for (int i = 0; i < 1000; ++i) {
    // The upper bound is exclusive, as the indexing needs; the switch likewise draws 0 to 4, and 4
    // goes to the default.
    const auto& kind = kinds[random.Range(0, static_cast<int>(kinds.size()))];
    switch (random.Range(0, 5)) {
      case 0: stable.Own(kind.offerType); break;
      case 1: stable.vehicles.OverrideTransport(kind.offerType, random.Range(0.0f, 2.0f), random.Chance(0.2f)); break;
      case 2: stable.Carry(random.Range(0, 7)); break;
      case 3: stable.man.WearSkin(kOutfits[random.Range(0, 4)]); break;
      default: stable.inn.run.Step(random.Range(1, 40)); break;
    }
  }
  stable.Own(UFO);
  stable.Carry(6);
  // Loans from the loop may still be running, and the owned UFO appears only after them.
  REQUIRE(stable.inn.run.Until("all borrowed time is over", 100000, [&] { return stable.Ridden() == UFO; }));
  stable.inn.Wait(2);
  CHECK(stable.Speed() == doctest::Approx(onFoot * 1.6f));
  const engine::Node& place = *stable.vehicles.ActiveTransport()->goods[0];
  for (const auto& item : stable.man.carryHandler->holder->CurrentItems()) {
    // Height is multiplied away, since the items of a stack lie at different heights over the same
    // place.
    CHECK(glm::distance(item->GetNode().Position() * engine::vec3(1, 0, 1), place.Position() * engine::vec3(1, 0, 1)) <
          0.05f);
  }

  stable.Carry(0);
  stable.man.WearSkin(kOutfits[0]);
  stable.vehicles.SetSession(nullptr);
  stable.inn.Wait(2);
  // Compared exactly, so even a small rounding error left by the many speed changes fails here.
  CHECK(stable.Speed() == onFoot);
  CHECK(CountNodes(stable.man.GetNode()) == before);
  CHECK(stable.inn.run.log.CountErrors() == 0);
}
