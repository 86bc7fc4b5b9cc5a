/*
 * Plays a started game with two known tiles in the HUD's tray and taps through it as a player
 * would. The tests watch which tiles are out, how often the offer was pressed, and where the open
 * tray lies. Each change is followed by half a second of steps, because the tray needs time to
 * move its tiles.
 */
#include "hotel/hud/TileTray.h"

#include <doctest/doctest.h>

#include "engine/ui/Interface.h"
#include "hotel/DeveloperOptions.h"
#include "hotel/hud/HudScreen.h"
#include "hotel/tutorial/TutorialStage.h"
#include "tests/support/StartedGame.h"
#include "ui/Input2DListener.h"
#include "ui/UIController.h"

using namespace game;

namespace {

constexpr int kHalfASecond = 30;  // steps

/// A hotel with two tiles in the tray, and no others on the HUD.
struct Player : tests::StartedGame {
  int pressed = 0;

  explicit Player(const std::string& remote = "{}") : StartedGame({}, remote) {
    REQUIRE(Until([this] { return IsPlaying(); }));
    // Every tile goes off before the two are switched on, so the count in the tray doesn't depend
    // on what the game itself would show.
    for (TrayTile* tile : Tray().GetNode().GetAllBelow<TrayTile>(true)) tile->GetNode().SetActive(false);
    for (engine::Node* tile : {&Offer(), &Other()}) tile->SetActive(true);
    Offer().Need<engine::Button>().onClick.Add({*boot, [this] { ++pressed; }});
    Step(kHalfASecond);
  }
  TileTray& Tray() const { return *HudScreen::FindOpen()->GetNode().GetBelow<TileTray>(); }
  engine::Node& Button() const { return *Tray().GetNode().Find("Button"); }
  engine::Node& Offer() const { return *Tray().GetNode().Find("Facebook"); }
  engine::Node& Other() const { return *Tray().GetNode().Find("Discord"); }
  // A tile that is put away remains an active node but has no width, so IsActive wouldn't tell the
  // two states apart.
  bool IsOut(const engine::Node& tile) const { return tile.Scale().x > 0; }
};

}  // namespace

TEST_CASE("tiles in the tray are one tap away, and a touch on the hotel closes the tray and steers") {
  Player player;
  CHECK(!player.IsOut(player.Offer()));
  player.Tap(player.Button());
  player.Step(kHalfASecond);
  player.Tap(player.Offer());
  CHECK(player.pressed == 1);

  bool hasSteered = false;
  The<UIController>().InputManager().onTouchDown.Add({*player.boot, [&](const Touch2DEvent&) { hasSteered = true; }});
  player.TapScreen({0.7f, 0.3f});
  CHECK(hasSteered);
  player.Step(kHalfASecond);
  CHECK(!player.IsOut(player.Offer()));

  player.Other().SetActive(false);  // for a single one there is no tray
  player.Step(kHalfASecond);
  player.Tap(player.Offer());
  CHECK(player.pressed == 2);
  CHECK(!player.Button().IsActive());
}

TEST_CASE("the open tray doesn't cover the countdown above it, even at its longest") {
  // 1440 minutes are 24 hours, which gives the countdown its longest text.
  Player player(R"({"IsCascadingAwardsEnabled": 1, "CascadingEventTimeInMinutes": 1440})");
  engine::Node& opening = *player.Tray().GetNode().Parent()->Find("GrandOpening");
  FindDeveloperOption("StartCascadingEvent").Press(0);
  opening.SetActive(true);
  player.Step(kHalfASecond);
  player.Tap(player.Button());
  player.Step(kHalfASecond);
  // A side of 0 gives the left edge and 1 the right one, in world space so that widgets under
  // different parents can be compared. The card has to begin to the right of where the time ends.
  const auto edge = [](const engine::Node& widget, float side) {
    const auto& rectangle = widget.Need<engine::Rectangle>();
    return widget.ToWorld({rectangle.Corner().x + side * rectangle.Size().x, 0, 0}).x;
  };
  CHECK(edge(*player.Tray().GetNode().Find("Card"), 0) > edge(*opening.Find("Time"), 1));
}

TEST_CASE("a lesson fetches its button out of the tray and puts it back") {
  Player player;
  TutorialStage lesson(*player.Session().Hotel);
  lesson.Show(PressHere(player.Offer()));
  CHECK(player.FollowHandUntil([&] { return player.pressed > 0; }));
  // While the lesson holds the offer outside, the other tile has to stay in the tray.
  CHECK(!player.IsOut(player.Other()));
  lesson.End();
  player.Step(kHalfASecond);
  CHECK(!player.IsOut(player.Offer()));
}
