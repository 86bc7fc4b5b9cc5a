/*
 * Runs PlayerService in an opened hotel and checks what the character has and does there: its
 * stats, the bills that fly to a zone, the cleaning effects, and the unlocking of upgrades. Lobby
 * sets up the services, puts the creation of the character into the hook that runs while the hotel
 * opens, and then opens it, so a test begins with the character in place. The stats belong to the
 * service and can still be changed after the character has been released. The test of the
 * unlocking makes a smaller setup of its own, without a character.
 */
#include "hotel/player/PlayerService.h"

#include <doctest/doctest.h>

#include "core/GameStateService.h"
#include "core/Layers.h"
#include "core/ServiceLocator.h"
#include "economy/ReactiveData.h"
#include "economy/balance/Configuration.h"
#include "engine/assets/Assets.h"
#include "hotel/HotelRoot.h"
#include "hotel/money/Bills.h"
#include "hotel/money/MoneyCollector.h"
#include "hotel/money/MoneyGiver.h"
#include "hotel/player/CharacterCarryHandler.h"
#include "hotel/player/PlayerCharacter.h"
#include "hotel/player/PlayerAnimator.h"
#include "hotel/player/PlayerCleaningHandler.h"
#include "hotel/player/PlayerMovement.h"
#include "hotel/player/PlayerStatsController.h"
#include "tests/support/Services.h"
#include "tests/support/TestGame.h"
#include "ui/UIController.h"

using namespace game;

namespace {

// The hook keeps a pointer to this object, so a Lobby has to stay where it was built. The member
// called game doesn't get in the way of names like game::Hotel, since a name before :: is looked
// up only among namespaces, types and templates.
struct Lobby {
  tests::TestGame game;
  game::GameSession* session = nullptr;
  game::Hotel* hotel = nullptr;
  std::shared_ptr<PlayerService> service;

  Lobby() {
    game::DeclareLayers();
    engine::Assets& assets = game.run.app.assets;
    assets.Clone(*assets.ReadPrefab("Ui/Root"), game.run.scene.CreateNode("Interface"));
    LoadConfiguration();
    tests::Provide<game::HotelsController>(game.hotels);
    service = std::make_shared<PlayerService>(game.hotels);
    service->Initialize();
    // Has to be set before OpenHotel, because the hook reads it.
    hotel = &game.run.Place<game::HotelRoot>("Hotel", {});
    game.beforeLoaded = [this](game::GameSession& made) {
      made.Hotel = hotel;
      tests::Provide<game::GameStateService>(std::make_shared<game::GameStateService>());
      tests::Provide<game::ReactiveData>(std::make_shared<game::ReactiveData>());
      auto creation = service->CreatePlayer(hotel->GetNode(), {3, 0, 1}, made);
      // Creation takes several frames, so the hook steps the game until it is done; only then does
      // Player() have a character to give to the hotel.
      CHECK(game.run.Until("the character stands there", 10, [&] { return creation.IsDone(); }));
      hotel->playerCharacter = service->Player();
    };
    session = &game.OpenHotel(game::HotelId::Hotel_1);
  }
};

}  // namespace

TEST_CASE("the character comes into the hotel with its stats, and leaves with it") {
  Lobby lobby;
  // A Ref can still be asked after the character is gone and then turns false, which the end of
  // the test relies on.
  engine::Ref<PlayerCharacter> man = lobby.service->Player();
  REQUIRE(man);
  CHECK(man->GetNode().Position() == engine::vec3(3, 0, 1));
  CHECK(man->movement->MaxSpeed() == 550);
  CHECK(man->moneyCollector->IsCanCollect());
  CHECK(man->moneyCollector->IsPlayer());
  CHECK(man->moneyCollector->trigger->radius == 1.2f);
  CHECK(man->CleaningHandler().CleaningSpeed() == 1);
  CHECK(man->carryHandler->holder->MaxItemsCount() == 3);

  PlayerStatsController& stats = lobby.service->StatsController();
  // The values are percentages on top of the base: a reward of 10 becomes 10 * 1.5 = 15, and the
  // radius 1.2 * 2 = 2.4.
  stats.AddModifier(PlayerStatsType::Income, {PlayerStatsType::Income, 50}, 1, false);
  stats.AddModifier(PlayerStatsType::MoneyCollectRadius, {PlayerStatsType::MoneyCollectRadius, 100}, 1, false);
  const float broom = man->CleaningHandler().cleaningTriggerCollider->radius;
  stats.AddModifier(PlayerStatsType::CleaningRadius, {PlayerStatsType::CleaningRadius, 100}, 1, false);
  CHECK(lobby.hotel->bills->CheckServeReward(10) == 15);
  CHECK(man->moneyCollector->trigger->radius == 2.4f);
  CHECK(man->CleaningHandler().cleaningTriggerCollider->radius == 2 * broom);

  lobby.game.CloseHotel();
  lobby.service->ReleasePlayer();
  lobby.game.run.Step();
  CHECK(!man);
  // Modifiers are removed by their source, here 1, and not by stat; income falls from 1.5 back to
  // its base of 1.
  stats.RemoveModifier(1);  // nobody is there to feel it
  CHECK(stats.GetStatValue(PlayerStatsType::Income) == 1);
}

TEST_CASE("money stops flying out when play is interrupted") {
  Lobby lobby;
  PlayerCharacter& man = *lobby.service->Player();
  engine::Node& zone = lobby.game.run.scene.CreateNode("Zone");
  zone.SetPosition({5, 0, 1});
  The<GameStateService>().SetState(game::GameStateType::Ingame);
  const auto flying = [&] {
    int count = 0;
    for (const auto& root : lobby.game.run.scene.Roots()) count += root->Name() == "MoneyHolder";
    return count;
  };
  man.SetWidthdrawVfx(true, &zone, game::Currency::Dollar);
  // 24 steps at 60 a second make 0.4 seconds, time for 4 bills.
  lobby.game.run.Step(24);
  CHECK(flying() == 4);  // ten a second
  The<GameStateService>().SetState(game::GameStateType::IngameBuildBlocked);
  CHECK(!man.moneyGiver->InProcess());
  // The giver stops at once, but bills already in the air get another second to disappear.
  lobby.game.run.Step(60);
  CHECK(flying() == 0);

  man.SetWidthdrawVfx(true, &zone, game::Currency::Gem);  // gems have no bills
  lobby.game.run.Step(30);
  CHECK(flying() == 0);
}

TEST_CASE("cleaning shows one effect for each place") {
  Lobby lobby;
  PlayerCleaningHandler& handler = lobby.service->Player()->CleaningHandler();
  engine::Node& bed = lobby.game.run.scene.CreateNode("Bed");
  bed.SetPosition({2, 3, 4});
  // Effects are hung beside the handler, under its parent, so they are counted as the children
  // which that node has gained.
  engine::Node& around = *handler.GetNode().Parent();
  const std::size_t before = around.Children().size();
  const auto shown = [&] { return around.Children().size() - before; };

  const engine::Animator& figure = *lobby.service->Player()->animator->animator;
  const auto isWaving = [&] { return figure.GetBool("IsCleaning"); };
  handler.ApplyCleaningVfx(bed);
  lobby.game.run.Step(5);
  CHECK(isWaving());
  CHECK(shown() == 0);  // none until an ability brings one

  handler.SetCleaningVfx(engine::PrefabRef("Vfx/StarsPoof"));
  handler.ApplyCleaningVfx(bed);
  handler.ApplyCleaningVfx(bed);
  lobby.game.run.Step(5);
  REQUIRE(shown() == 1);
  // x and z are the bed's; the height is a fixed 0.1 near the floor and not the bed's 3.
  CHECK(around.Children().back()->Position() == engine::vec3(2, 0.1f, 4));
  handler.ApplyCleaningVfx(around);
  // The bed has been applied three times by now and a single stop ends it, so repeated calls don't
  // pile up. The waving goes on because the second place is still being cleaned.
  handler.StopCleaningVfx(bed);
  CHECK(isWaving());
  handler.StopCleaningVfx(around);
  CHECK(!isWaving());
  CHECK(shown() == 0);

  handler.ApplyCleaningVfx(bed);
  handler.StopCleaningVfx(bed);  // still loading
  lobby.game.run.Step(5);
  CHECK(shown() == 0);
}

TEST_CASE("upgrades of the character are unlocked once") {
  tests::TestGame game;
  LoadConfiguration();
  game.beforeLoaded = [&](game::GameSession& made) { made.Hotel = game.run.Place<game::HotelRoot>("Hotel", {}); };
  tests::Provide<game::HotelsController>(game.hotels);
  PlayerService service(game.hotels);
  service.Initialize();
  int unlocked = 0;
  service.OnPlayerUpgradesUnlocked.Add([&] { ++unlocked; });
  CHECK(!service.ArePlayerUpgradesUnlocked());
  game.OpenHotel(game::HotelId::Hotel_1, {"Zone_1.Room_02"});
  game.Upgrade("Zone_1.Room_02", 1);
  CHECK(unlocked == 0);
  // Level 2 of this room unlocks the upgrades; level 3 must not raise the event a second time.
  game.Upgrade("Zone_1.Room_02", 2);
  game.Upgrade("Zone_1.Room_02", 3);
  CHECK(unlocked == 1);
  CHECK(service.ArePlayerUpgradesUnlocked());
}
