#include <doctest/doctest.h>

#include "economy/Wallet.h"
#include "engine/model/ModelView.h"
#include "engine/ui/Button.h"
#include "hotel/Hotel.h"
#include "hotel/tutorial/TutorialService.h"
#include "tests/support/StartedGame.h"
#include "tests/support/TemporaryFolder.h"
#include "ui/OpensPopup.h"
#include "ui/UIController.h"

using namespace game;

namespace {

struct Decorator : tests::StartedGame {
  explicit Decorator(const tests::TemporaryFolder& save) : StartedGame(save.path) {
    furnished.insert(HotelId::Hotel_1);
    REQUIRE(Until([this] { return IsPlaying(); }));
    The<TutorialService>().CompleteAllTutorials();
    Step(30);
  }
  engine::Node& Open() {
    OpenPopup(PopupType::CustomizeHotelPopup);
    Step(90);
    return The<UIController>().PopupManager().ActivePopups().at(0)->GetNode();
  }
  std::optional<engine::Color> Carpet() const {
    for (const auto* view : Session().Hotel->GetNode().GetAllBelow<engine::ModelView>(true)) {
      const engine::Color* color = view->model == "house/Corridor" ? view->colors.Find("runner") : nullptr;
      if (color) return *color;
    }
    return std::nullopt;
  }
};

}  // namespace

TEST_CASE("a carpet that is only tried on goes with the page; a bought one stays, also after the next start") {
  const tests::TemporaryFolder save;
  std::optional<engine::Color> chosen;
  {
    Decorator player(save);
    const auto usual = player.Carpet();
    REQUIRE(usual);
    The<Wallet>().SetValue(Currency::Gem, 20);
    const auto card = [&]() -> engine::Node& {
      return *player.Open().Find("Card/Content/Page/Carpets/List/Window/Content")->Children().at(1);
    };
    card().Find("Sample")->Need<engine::Button>().onClick.Raise();
    chosen = player.Carpet();
    CHECK(chosen != usual);
    The<UIController>().PopupManager().CloseAll();
    player.Step(90);
    CHECK(player.Carpet() == usual);
    card().Find("Buy")->Need<engine::Button>().onClick.Raise();
    CHECK(The<Wallet>().GetValue(Currency::Gem) == 5);
    CHECK(player.Carpet() == chosen);
  }
  Decorator player(save);
  CHECK(player.Carpet() == chosen);
}
