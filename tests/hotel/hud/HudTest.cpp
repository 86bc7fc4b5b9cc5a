/*
 * Checks how the HUD gets along with what covers it or asks for its attention: lessons,
 * notifications, popups with their shade, adverts and the button for targets. The tests act
 * through clicks, events or the popup manager, then step on until fades and layout have settled.
 * Where something must not flicker on the way, it is checked after each step. The last test needs
 * scene objects to point at, so it puts a HUD into a whole hotel.
 */
#include "hotel/hud/HudScreen.h"

#include <doctest/doctest.h>

#include "engine/assets/Assets.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Group.h"
#include "engine/ui/Image.h"
#include "engine/render/Renderer.h"
#include "engine/ui/Rectangle.h"
#include "hotel/hud/Ads.h"
#include "hotel/hud/TargetPointer.h"
#include "hotel/hud/TargetPointingControllerUI.h"
#include "tests/hotel/Inn.h"
#include "tests/hotel/hud/TestHud.h"

using namespace game;
using tests::TestHud;

namespace {

// Progress and remaining time are fixed, as the tests care only about which notifications are
// there.
void Update(HudScreen& hud, NotificationType type, bool isShowing) {
  hud.UpdateNotificationState(
      type, [] { return 0.5f; }, [] { return engine::TimeSpan::FromSeconds(90); }, {}, isShowing);
}

}  // namespace

TEST_CASE("a button stays in its place when a lesson lifts it over the shade") {
  TestHud game;
  for (const char* name : {"Goal", "Quests", "Target", "Character"}) {
    CAPTURE(name);
    engine::Node& button = *game.hud->GetNode().Find(name);
    button.SetActive(true);
    // Gives the layout time to place a button that may have been inactive until now.
    game.Step(2);
    const engine::vec2 place = button.Need<engine::Rectangle>().Position();
    // A canvas of its own is what lifts the button. It must not change the place that the layout
    // gave it.
    button.Add<engine::Canvas>();
    game.Step(2);
    CHECK(button.Need<engine::Rectangle>().Position() == place);
  }
}

TEST_CASE("a notification that is shown again right after its removal stays") {
  TestHud game;
  engine::Node& column = *game.hud->GetNode().Find("Timers");
  Update(*game.hud, NotificationType::IncomeBooster, true);
  Update(*game.hud, NotificationType::Vip, true);
  // The newer notification goes in front of the older one.
  CHECK(column.Children().front()->Name() == "Vip");
  Update(*game.hud, NotificationType::Vip, false);
  // A removal counts at once, even if the entry is still on its way out.
  CHECK(!game.hud->IsNotificationSet(NotificationType::Vip));
  Update(*game.hud, NotificationType::Vip, true);
  // Long enough for the removal to run to its end, which would take the new entry along if it
  // weren't stopped.
  game.Step(120);
  CHECK(game.hud->IsNotificationSet(NotificationType::Vip));
  CHECK(column.Children().size() == 2);
  // An entry caught while shrinking has to return to full size.
  CHECK(column.Children().front()->LocalScale().x == doctest::Approx(1));
  Update(*game.hud, NotificationType::Vip, false);
  Update(*game.hud, NotificationType::IncomeBooster, false);
  game.Step(120);
  CHECK(!column.IsActive());
}

TEST_CASE("the HUD hides until the last large popup has gone") {
  TestHud game;
  game.hud->SettingsButton().onClick.Raise();
  // The second click must neither open nor queue another popup. The one after it is shown by code,
  // so two are open from then on.
  game.hud->SettingsButton().onClick.Raise();
  CHECK(game.Popups().PopupsCountInQueue() == 0);
  game.Popups().Show(PopupType::SettingsPopup, [](game::PopupBase& popup) { popup.Initialize(nullptr); });
  game.Step(30);
  CHECK(game.hud->CanvasGroup()->alpha == 0);
  game.Popups().ClosePopup(PopupType::SettingsPopup);
  // One popup is left, so the HUD must stay hidden on every single step, not just at the end.
  for (int i = 0; i < 60; ++i) {
    game.Step();
    REQUIRE(game.hud->CanvasGroup()->alpha == 0);
  }
  game.Popups().ClosePopup(PopupType::SettingsPopup);
  game.Step(60);
  CHECK(game.hud->CanvasGroup()->alpha == 1);
  CHECK(game.hud->CanvasGroup()->isInteractable);
}

TEST_CASE("the shade behind a popup covers the window, whatever shape that takes meanwhile") {
  TestHud game;
  game.hud->SettingsButton().onClick.Raise();
  const engine::Node& popup = game.OpenPopup().GetNode();
  // Goes from wide to tall while the popup stays open, so the shade has to follow each change.
  for (const auto& [width, height] : {std::pair(960, 540), {1280, 540}, {900, 1200}, {585, 1266}}) {
    CAPTURE(width);
    game.run.app.renderer.Resize(width, height);
    game.Step(3);
    // The popup is scaled, so the size of its shade must be multiplied by that scale before it can
    // be compared with the canvas.
    const engine::vec2 shade = popup.Find("Backdrop")->Need<engine::Rectangle>().Size() * popup.LocalScale().x;
    const engine::vec2 window = popup.GetAbove<engine::Canvas>()->GetNode().Need<engine::Rectangle>().Size();
    CHECK(shade.x == doctest::Approx(window.x));
    CHECK(shade.y == doctest::Approx(window.y));
  }
}

TEST_CASE("the shade stays from one popup to the next, and goes with the last one") {
  TestHud game;
  const auto& shade = The<UIController>().GetNode().Find("Popups/Shade")->Need<engine::Image>();
  const auto open = [&] {
    game.Popups().Show(PopupType::SettingsPopup, [](game::PopupBase& popup) { popup.Initialize(nullptr); });
  };
  open();
  open();
  game.Step(60);
  // Taken once the shade has faded in. The exact comparison below then catches even a slight dip
  // when one of the two popups closes.
  const float dark = shade.color.a;
  CHECK(dark > 0.5f);
  game.Popups().ClosePopup(PopupType::SettingsPopup);
  for (int i = 0; i < 60; ++i) {
    game.Step();
    REQUIRE(shade.color.a == dark);
  }
  game.Popups().ClosePopup(PopupType::SettingsPopup);
  game.Step(60);
  CHECK(shade.color.a == 0);
}

TEST_CASE("no advert comes by itself before the player has watched one for a reward") {
  TestHud game;
  // Without a first delay, only the missing rewarded advert can hold the interstitial back.
  game.kit.adverts.pace.firstInterstitial = 0;
  // A refused advert is done at once, so whoever waits for it isn't held up.
  CHECK(Ads::ShowInterstitialAd(Ads::AD_INTERSTITIAL_UP).IsDone());
  Ads::SetRewardedWatched();
  const auto advert = Ads::ShowInterstitialAd(Ads::AD_INTERSTITIAL_UP);
  CHECK(!advert.IsDone());
  game.Step(120);
  const auto& ring = The<UIController>().GetNode().Find("Adverts/Panel/Timer/Ring")->Need<engine::Image>();
  CHECK(ring.fillAmount < 0.9f);  // it shows the time, though the hotel stands still
  // After 300 steps in all, the advert has ended without a click.
  game.Step(180);
  CHECK(advert.IsDone());
}

TEST_CASE("the target's button belongs to whoever asked last and is still there") {
  tests::Inn inn;
  engine::Assets& assets = inn.run.app.assets;
  engine::Node& hud = assets.Clone(*assets.ReadPrefab("Screens/Hud"), The<UIController>().GetNode());
  // The button is inactive while there is no target, so the search has to include inactive nodes.
  auto& button = *hud.GetBelow<TargetPointingControllerUI>(true);
  engine::Node& guest = inn.run.scene.CreateNode("Guest");
  engine::Node& shelf = inn.run.scene.CreateNode("Shelf");
  std::string clicks;
  // Plays an object that asks for the button or gives it up. Each click adds the icon's name to
  // clicks, with an exclamation mark if it was the first for that target.
  const auto tell = [&](engine::Node& target, bool isShown, const char* icon) {
    const auto note = [&clicks, icon](const TargetPointerData& data) {
      clicks += icon + std::string(data.IsFirstClick ? "! " : " ");
    };
    The<GameEventSystem>().Emit(UITargetStateChangedEvent{target, isShown, engine::SpriteRef(icon), false, note});
  };
  const auto press = [&] { button.GetNode().Need<engine::Button>().onClick.Raise(); };

  CHECK(!button.GetNode().IsActiveSelf());
  tell(guest, true, "Icons/Heart");
  press(), press();
  tell(shelf, true, "Icons/Paper");
  // A second request from the same target changes nothing: the next click still reports the paper.
  tell(shelf, true, "Icons/Gem");  // known already
  press();
  // The button falls back to the guest, who has been clicked before and so gets no second first
  // click.
  tell(shelf, false, "");
  press();
  inn.run.Step(5);
  CHECK(clicks == "Icons/Heart! Icons/Heart Icons/Paper! Icons/Heart ");
  CHECK(button.GetNode().IsActiveSelf());

  tell(shelf, true, "Icons/Paper");
  tell(shelf, false, "");
  // The shelf has withdrawn again, so the guest is the last target. The button has to find out by
  // itself that he is gone.
  engine::Destroy(guest);  // without an event that tells of it
  inn.run.Step(5);
  CHECK(!button.GetNode().IsActiveSelf());
}
