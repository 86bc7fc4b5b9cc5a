/*
 * Drives a started game step by step and asks Moments whether something may interrupt the player
 * now. Offer and Come are coroutines that wait for a turn, hold it for a second and give it up
 * when they end. Each test writes its own pace into the shared Moments, and then reads its answers
 * at chosen distances in time.
 */
#include "hotel/Moments.h"

#include <doctest/doctest.h>

#include "hotel/hud/RewardClaimPopup.h"
#include "hotel/tutorial/TutorialService.h"
#include "tests/support/StartedGame.h"
#include "ui/UIController.h"

using namespace game;

namespace {

struct Seller : engine::Mortal {};

// Neither who nor shown is copied into the coroutine, so both must outlive it. The turn is a local
// and lasts until the coroutine ends, one second after shown has gone up.
engine::Task<> Offer(GameSession& hotel, const engine::Mortal& who, int* shown) {
  const Turn turn = co_await Moments::Next(hotel, GameEventType::OfferPopup, who);
  ++*shown;
  co_await engine::RealSeconds(1);
}

engine::Task<> Come(GameSession& hotel, GameEventType type) {
  const Turn turn = co_await The<GameEventsService>().TryShowEvent(type, hotel);
  co_await engine::RealSeconds(1);
}

}  // namespace

TEST_CASE("popups that nobody asked for keep apart, and the look at a purchase doesn't count as one") {
  tests::StartedGame game;
  REQUIRE(game.Until([&] { return game.IsPlaying(); }));
  The<TutorialService>().CompleteAllTutorials();
  REQUIRE(game.Travel(HotelId::Hotel_1));
  auto& moments = The<Moments>();
  moments.pace = {.afterStart = 0, .betweenOffers = 0, .calm = 2, .stillness = 0, .betweenPopups = 20};
  game.Step(60 * 21);
  Come(game.Session(), GameEventType::UnlockZoneShow).Detach();
  game.Step(60 * 5);
  CHECK(moments.IsCalm());
  Come(game.Session(), GameEventType::DailyBonus).Detach();
  game.Step(60 * 5);
  CHECK(!moments.IsCalm());
  // The bonus keeps its turn for one second, so 5 + 18 = 23 seconds after it came about 22 have
  // passed since its end, more than the 20 of betweenPopups.
  game.Step(60 * 18);
  CHECK(moments.IsCalm());
}

TEST_CASE("nothing comes in the moment in which the player leaves a popup") {
  tests::StartedGame game;
  REQUIRE(game.Until([&] { return game.IsPlaying(); }));
  The<TutorialService>().CompleteAllTutorials();
  REQUIRE(game.Travel(HotelId::Hotel_1));
  auto& moments = The<Moments>();
  moments.pace = {.calm = 0, .stillness = 1.5f};
  REQUIRE(game.Until([&] { return moments.HasCome(); }));
  Ask(GrantedRewards{.rewards = {{"Gem", 1}}});
  game.Step(60 * 5);
  PopupManager& popups = The<UIController>().PopupManager();
  REQUIRE(popups.IsBusy());
  popups.CloseAll();
  REQUIRE(game.Until([&] { return !popups.IsBusy(); }));
  // Both looks are counted from the step in which the manager is no longer busy: 30 steps later
  // must still lie within the stillness, 60 steps later beyond it. A change to either the
  // stillness or the closing of popups moves these limits.
  game.Step(30);
  CHECK(!moments.HasCome());
  CHECK(!moments.HasComeForEvent());
  game.Step(30);
  CHECK(moments.HasCome());
  CHECK(moments.HasComeForEvent());
}

TEST_CASE("two offers at once leave time between them, and nothing that can wait comes right after one") {
  tests::StartedGame game;
  REQUIRE(game.Until([&] { return game.IsPlaying(); }));
  The<TutorialService>().CompleteAllTutorials();
  REQUIRE(game.Travel(HotelId::Hotel_1));
  auto& moments = The<Moments>();
  moments.pace = {.afterStart = 0, .betweenOffers = 30, .calm = 10, .stillness = 0};
  game.Step(60 * 11);  // whatever the start has shown is forgotten
  const Seller first, second;
  int shown = 0;
  Offer(game.Session(), first, &shown).Detach();
  Offer(game.Session(), second, &shown).Detach();
  game.Step(60 * 5);
  CHECK(shown == 1);
  CHECK(!moments.IsCalm());
  // Now 20 seconds have passed and the first offer ended after about one: the 10 of calm are over,
  // the 30 of betweenOffers are not. The last look, at 40 seconds, lies beyond both.
  game.Step(60 * 15);
  CHECK(moments.IsCalm());
  CHECK(shown == 1);
  game.Step(60 * 20);
  CHECK(shown == 2);
}
