/*
 * Clicks buttons that cost gems or an advert, and counts which of their events follow. Add puts a
 * button from its prefab under the HUD; the tests then raise the click of the engine's button and
 * step on until payment or advert is settled. The last test has no button and tells from new
 * publisher reports whether an interstitial was shown.
 */
#include <doctest/doctest.h>

#include "core/ServiceLocator.h"
#include "hotel/hud/Ads.h"
#include "hotel/hud/RewardedButton.h"
#include "tests/hotel/hud/TestHud.h"
#include "ui/UIController.h"

using namespace game;
using tests::TestHud;

namespace {

template <class T>
T& Add(TestHud& game, const char* prefab) {
  return game.run.app.assets.Clone(*game.run.app.assets.ReadPrefab(prefab), game.hud->GetNode()).Need<T>();
}

}  // namespace

TEST_CASE("a price is taken with the click, or nothing happens") {
  TestHud game;
  auto& button = Add<GemsButton>(game, "Ui/GemsButton");
  int bought = 0, refused = 0;
  button.onClick.Add([&](SimpleButton&) { ++bought; });
  // Without the redirect, a refused click shows only in the event counted below.
  button.redirectToShop = false;
  button.OnClickWithInsufficientBalance.Add([&] { ++refused; });
  button.Initialize(game.session, 10, "test", CurrencyButton::OpenSource::None);
  const auto& brick = button.GetNode().Need<Brick>();
  struct Case {
    float balance, left;
    BrickLook look;
  };
  // A balance of 9.6 would round to the price of 10, but must not buy. Exactly 10 is enough and
  // leaves 0.
  for (const Case& one : {Case{9.6f, 9.6f, BrickLook::NotEnough}, Case{10, 0, BrickLook::Buy}}) {
    CAPTURE(one.balance);
    game.Set(Currency::Gem, one.balance);
    CHECK(brick.look == one.look);
    button.GetNode().Need<engine::Button>().onClick.Raise();
    CHECK(game.Balance(Currency::Gem) == one.left);
  }
  CHECK(bought == 1);
  CHECK(refused == 1);
  CHECK(brick.look == BrickLook::NotEnough);
}

TEST_CASE("a reward for an advert waits for one, and only comes when it was watched") {
  TestHud game;
  auto& button = Add<RewardedButton>(game, "Ui/RewardedButton");
  button.Initialize(nullptr, Ads::AD_REWARDED_STARS_POPUP);
  int rewards = 0, failures = 0;
  button.onClick.Add([&](SimpleButton&) { ++rewards; });
  button.OnAdLaunchFailed.Add([&] { ++failures; });
  auto& click = button.GetNode().Need<engine::Button>().onClick;

  // Being offline is no failure: the button shows its loading sign and keeps the request until an
  // advert can be had.
  game.kit.adverts.isOnline = false;
  click.Raise();
  game.Step(30);
  CHECK(button.loadingSign->IsActive());
  CHECK(!button.IsInteractable());
  game.kit.adverts.isOnline = true;
  game.Step(60);
  CHECK(!button.loadingSign->IsActive());
  CHECK(rewards == 0);
  game.Step(400);
  CHECK(rewards == 1);

  game.Step(300);
  click.Raise();
  game.Step(30);
  // Closing the advert early counts as a failure, gives no reward and leaves the button ready for
  // another try.
  The<UIController>().GetNode().Find("Adverts/Panel/CloseButton")->Need<engine::Button>().onClick.Raise();
  game.Step(30);
  CHECK(rewards == 1);
  CHECK(failures == 1);
  CHECK(button.IsInteractable());
}

TEST_CASE("interstitials wait for the first rewarded advert, and for whoever blocks them") {
  TestHud game;
  game.kit.publisher.SetRemoteDocument(R"({"blockIntersBeforeFirstRwShow": 1, "maxTimeIntersBlockedBeforeRw": 600})");
  game.kit.adverts.pace.firstInterstitial = 0;
  const auto isShown = [&] {
    const auto before = game.kit.publisher.RecentReports().size();
    Ads::ShowInterstitialAd(Ads::AD_INTERSTITIAL_UP).Detach();
    game.Step(240);
    // Removes the pause between adverts, so that later attempts depend only on the rule being
    // tested.
    game.kit.adverts.pace.betweenInterstitials = 0;
    return game.kit.publisher.RecentReports().size() > before;
  };
  CHECK(!isShown());
  Ads::SetRewardedWatched();
  CHECK(isShown());
  Ads::AddInterBlocker("wheel");
  // Blockers go by name and aren't counted, so one removal lifts both.
  Ads::AddInterBlocker("wheel");
  CHECK(!isShown());
  Ads::RemoveInterBlocker("wheel");
  CHECK(isShown());
}
