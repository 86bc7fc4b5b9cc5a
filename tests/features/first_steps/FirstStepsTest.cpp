#include <doctest/doctest.h>

#include "engine/assets/Assets.h"
#include "engine/prefs/Preferences.h"
#include "hotel/Hotel.h"
#include "hotel/tutorial/TutorialService.h"
#include "hotel/upgrades/BaseUpgrader.h"
#include "hotel/upgrades/UnlockZone.h"
#include "tests/support/StartedGame.h"
#include "tests/support/TemporaryFolder.h"

using namespace game;
using enum TutorialStateNew;

namespace {

constexpr const char* kFirstRoom = "Zone_1.Room_02";

/// The game with its real first hotel, played on from a save.
struct Evening : tests::StartedGame {
  explicit Evening(const tests::TemporaryFolder& save, const std::string& known) : StartedGame(save.path) {
    app.scenes.build = [this](const std::string& name) { return app.assets.BuildScene(name); };
    known.empty() ? app.preferences.Delete("TutorialCompletedStates")
                  : app.preferences.SetText("TutorialCompletedStates", known);
    REQUIRE(Until([this] { return IsPlaying(); }));
  }
  std::vector<std::string> TagsForSale() const {
    std::vector<std::string> ids;
    for (const UnlockZone* zone : Session().Hotel->GetNode().GetAllBelow<UnlockZone>()) {
      if (zone->IsShown()) ids.push_back(zone->TargetId());
    }
    return ids;
  }
  TutorialStateNew Lesson() const { return The<TutorialService>().CurrentTutorialState(); }
};

}  // namespace

TEST_CASE("a new player can only buy the room that he is shown, and learns each step once") {
  const tests::TemporaryFolder save;
  {
    Evening first(save, "");
    CHECK(first.TagsForSale().empty());
    CHECK(first.Until([&] { return first.Lesson() == FirstCustomerServe; }));
  }
  {
    Evening served(save, "[1]");
    CHECK(served.Until([&] { return served.Lesson() == BuyNewRoom; }));
    CHECK(served.Until([&] { return !served.TagsForSale().empty(); }));
    CHECK(served.TagsForSale() == std::vector<std::string>{kFirstRoom});
    served.Session().FindUpgrader(kFirstRoom)->Upgrade(false, false);
    CHECK(served.TagsForSale().size() > 2);
    CHECK(served.Until([&] { return served.Lesson() == SecondCustomerServe; }));
  }
  // A save from before there were lessons.
  Evening late(save, "");
  CHECK(late.Until([&] { return late.Lesson() != None; }));
  CHECK(late.Lesson() == GoalButtonUse);
  for (const TutorialStateNew step : {FirstCustomerServe, BuyNewRoom, SecondCustomerServe}) {
    CHECK(The<TutorialService>().WasTutorialCompleted(step));
  }
}

TEST_CASE("the first washroom leads to the shelf, and the second hotel welcomes with a room") {
  const tests::TemporaryFolder save;
  Evening evening(save, "[1,3,4,8]");
  evening.Session().FindUpgrader("Zone_2.Toilet")->Upgrade(false, false);
  CHECK(evening.Until([&] { return evening.Lesson() == ToiletFill; }));

  REQUIRE(evening.Travel(HotelId::Hotel_2));
  const BaseUpgrader* room = evening.Session().FindUpgrader("Zone_1.Room_01");
  CHECK(!room->IsUnlocked());
  CHECK(evening.Until([&] { return evening.Lesson() == SecondHotelShow; }));
  CHECK(evening.Until([&] { return room->IsUnlocked(); }));
  REQUIRE(evening.Travel(HotelId::Hotel_1));
  REQUIRE(evening.Travel(HotelId::Hotel_2));
  CHECK(evening.Session().FindUpgrader("Zone_1.Room_01")->IsUnlocked());
}
