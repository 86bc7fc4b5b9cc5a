/*
 * Leads a player through the lesson on prestige, from a later hotel by way of the world above to
 * the popup for it, and checks when prestige is offered without that lesson. The fixture completes
 * the other lessons beforehand, so that none of them gets in the way. Both tests set hotel levels
 * directly in GameData and then travel between hotels to see what the game makes of them.
 */
#include <doctest/doctest.h>

#include "economy/progress/GameData.h"
#include "engine/camera/Camera.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Group.h"
#include "hotel/HotelStats.h"
#include "hotel/Moments.h"
#include "hotel/tutorial/TutorialService.h"
#include "hotel/worlds/WorldAbove.h"
#include "tests/support/StartedGame.h"
#include "ui/UIController.h"

using namespace game;

namespace {

/// The player knows everything but prestige.
struct Game : tests::StartedGame {
  explicit Game(const std::string& remoteDocument) : StartedGame({}, remoteDocument) {
    CompleteAllLessonsBut(TutorialStateNew::PrestigeUpgrade);
    furnished = {HotelId::Hotel_2};  // its HUD has the button to the world above
    REQUIRE(Until([&] { return IsPlaying(); }));
    The<Moments>().pace = {.afterStart = 0, .calm = 0, .stillness = 0};
  }

  static TutorialStateNew Lesson() { return The<TutorialService>().CurrentTutorialState(); }
  static bool IsKnown() { return The<TutorialService>().WasTutorialCompleted(TutorialStateNew::PrestigeUpgrade); }
  static void Finish(HotelId hotel) {
    GameData& data = The<GameData>();
    // The second argument is the number of levels to add, not the level to reach. With a maximum
    // of 10 and a current level of 3 it is 10 - 1 - 3 = 6, which leaves the hotel at 9.
    data.UpdateHotelLevel(hotel, data.GetHotelMaxLevel(hotel, false) - 1 - data.GetHotelLevel(hotel, false));
  }
  static PopupBase* Popup() {
    const auto& open = The<UIController>().PopupManager().ActivePopups();
    // Returns the front popup, or null while none is open; IsOpen relies on that null.
    return open.empty() ? nullptr : open.front().Get();
  }
  static bool IsOpen(PopupType type) { return Popup() && Popup()->PopupType() == type; }
  WorldAbove* World() const { return app.scenes.FindAnywhere<WorldAbove>(); }
};

}  // namespace

TEST_CASE("once the first hotel is ready for prestige, a lesson leads from a later hotel to the button for it") {
  std::string remoteDocument;
  SUBCASE("the way leads through the builder world") { remoteDocument = R"({"IsBuilderOn": 1})"; }
  SUBCASE("the way leads through the map") { remoteDocument = R"({"IsBuilderOn": 0})"; }
  Game game(remoteDocument);
  REQUIRE(game.Travel(HotelId::Hotel_2));
  game.Step(300);
  CHECK(game.Lesson() == TutorialStateNew::None);
  Game::Finish(HotelId::Hotel_1);
  REQUIRE(game.Travel(HotelId::Hotel_1));
  game.Step(300);
  CHECK(game.Lesson() == TutorialStateNew::None);  // the lesson is for players who have moved on

  REQUIRE(game.Travel(HotelId::Hotel_2));
  game.Step(60 * 80);  // the lesson leaves him time after whatever came last
  REQUIRE(game.Until([&] { return game.Lesson() == TutorialStateNew::PrestigeUpgrade; }));
  REQUIRE(game.FollowHandUntil([&] { return game.World() && game.World()->IsOpen(); }));
  game.Skip(engine::TimeSpan::FromSeconds(2));  // time passes while the camera is still on its way
  game.Step(120);
  CHECK(!The<UIController>().ScreenManager().ActiveScreen()->CanvasGroup()->isInteractable);
  game.TapScreen({0.08f, 0.95f});  // nothing else answers now
  game.Step(30);
  CHECK(!game.Popup());
  REQUIRE(game.FollowHandUntil([&] { return Game::IsOpen(PopupType::HotelStatsPopup); }));
  REQUIRE(game.FollowHandUntil([&] { return Game::IsOpen(PopupType::PrestigeUpgradePopup); }));
  // The lesson counts as learned as soon as the prestige popup opens. The player needn't go
  // through with the prestige, and the steps below simply close everything again.
  CHECK(game.IsKnown());
  CHECK(game.Lesson() == TutorialStateNew::None);
  Game::Popup()->Close();
  REQUIRE(game.Until([&] { return Game::IsOpen(PopupType::HotelStatsPopup); }));
  Game::Popup()->Close();
  game.Step(60);
  // The lesson held the camera and blocked the screen. Both have to be released at its end, or the
  // player would be stuck in the world above.
  CHECK(game.World()->Camera().isHeld == false);
  game.World()->Close();
  CHECK(game.Until([&] { return game.IsPlaying() && !game.World(); }));
  CHECK(The<UIController>().PopupManager().PopupCreationAllowed());
}

TEST_CASE("prestige is offered without its lesson when that can't come") {
  Game game(R"({"IsBuilderOn": 1})");
  REQUIRE(game.Travel(HotelId::Hotel_2));
  CHECK(!IsPrestigeOffered(HotelId::Hotel_2));
  Game::Finish(HotelId::Hotel_2);  // before the first one
  // The second hotel is finished while the first is not, so the lesson has no occasion to come.
  // The offer must not wait for it, although the lesson still counts as unknown.
  CHECK(IsPrestigeOffered(HotelId::Hotel_2));
  CHECK(!game.IsKnown());
  The<GameData>().UpHotelPrestige(HotelId::Hotel_1);
  REQUIRE(game.Travel(HotelId::Hotel_1));
  CHECK(game.IsKnown());  // whoever has done it knows how
}
