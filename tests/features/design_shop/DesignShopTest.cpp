/*
 * Tries on, buys and changes the looks of a hotel through the popup's own buttons, and judges the
 * result by the colors of the models in the hotel. Decorator starts the furnished game, opens the
 * popup and reads those colors. A second game on the same save folder shows which choice was kept.
 * Another test goes through the prefabs of all hotels and the trees that change with the level.
 */
#include <doctest/doctest.h>

#include "economy/Wallet.h"
#include "engine/model/ModelView.h"
#include "engine/ui/Button.h"
#include "hotel/Hotel.h"
#include "hotel/rooms/Customizator.h"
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
  // Gives the node of the first active popup. It is valid only while that popup stays open, so the
  // tests fetch it anew after closing.
  engine::Node& Open() {
    OpenPopup(PopupType::CustomizeHotelPopup);
    Step(90);
    return The<UIController>().PopupManager().ActivePopups().at(0)->GetNode();
  }
  // Takes the first view of the model that has a color for the part, and gives nothing if there is
  // none.
  std::optional<engine::Color> ColorOf(const std::string& model, const std::string& part) const {
    for (const auto* view : Session().Hotel->GetNode().GetAllBelow<engine::ModelView>(true)) {
      const engine::Color* color = view->model == model ? view->colors.Find(part) : nullptr;
      if (color) return *color;
    }
    return std::nullopt;
  }
};

// One tab of the popup, with the model and part that show its effect. The first game fills in
// chosen, and the second compares it.
struct Page {
  std::string name, model, part, button;
  float price;
  std::optional<engine::Color> chosen = {};
};

}  // namespace

TEST_CASE("a carpet or floor that is only tried on disappears with the page, a bought one stays for good") {
  const tests::TemporaryFolder save;
  Page pages[] = {{"Carpets", "house/Corridor", "runner", "Buy", 15},
                  {"Rooms", "house/Room", "roomFloor", "Unlock", 0}};
  {
    Decorator player(save);
    for (Page& page : pages) {
      const auto color = [&] { return player.ColorOf(page.model, page.part); };
      const auto usual = color();
      REQUIRE(usual);
      // Five more than the price, so both pages leave 5: 20 - 15 for the carpet, and 5 - 0 for the
      // floor that is paid with an advert.
      The<Wallet>().SetValue(Currency::Gem, page.price + 5);
      const auto card = [&]() -> engine::Node& {
        engine::Node& popup = player.Open();
        popup.Find("Card/Content/Tabs/" + page.name)->Need<engine::Button>().onClick.Raise();
        // The second card of the list; the first is the hotel's own look.
        return *popup.Find("Card/Content/Page/" + page.name + "/List/Window/Content")->Children().at(1);
      };
      card().Find("Sample")->Need<engine::Button>().onClick.Raise();
      page.chosen = color();
      CHECK(page.chosen != usual);
      The<UIController>().PopupManager().CloseAll();
      player.Step(90);
      // Closing the popup takes back what was only tried on.
      CHECK(color() == usual);
      engine::Node& bought = card();
      bought.Find(page.button)->Need<engine::Button>().onClick.Raise();
      CHECK(player.Until([&] { return color() == page.chosen; }));  // after the advert
      CHECK(The<Wallet>().GetValue(Currency::Gem) == 5);
      const auto use = [](const engine::Node& card) { card.Find("Use")->Need<engine::Button>().onClick.Raise(); };
      use(*bought.Parent()->Children().at(0));
      CHECK(color() == usual);
      REQUIRE(bought.Find("Use")->IsActiveSelf());  // it is still his
      use(bought);
      CHECK(color() == page.chosen);
      // The game is left with another look on trial, so the second game also proves that a trial
      // doesn't replace the saved choice.
      bought.Parent()->Children().at(0)->Find("Sample")->Need<engine::Button>().onClick.Raise();
      CHECK(color() == usual);  // the hotel's own look can be tried on, too
      The<UIController>().PopupManager().CloseAll();
      player.Step(90);
    }
  }
  Decorator player(save);
  for (const Page& page : pages) CHECK(player.ColorOf(page.model, page.part) == page.chosen);
}

TEST_CASE("every hotel has looks to choose, and trees that grow with its levels") {
  const tests::TemporaryFolder save;
  const Decorator player(save);
  engine::Assets& assets = engine::App::Get().assets;
  for (const engine::EnumEntry& hotel : TableOf(HotelId()).Entries()) {
    // An entry of the enum that stands for no hotel, so it has no prefab to read.
    if (hotel.name == "None") continue;
    CAPTURE(hotel.name);
    const auto looks = assets.ReadPrefab(std::string(hotel.name) + "/Designs");
    const auto& designs = assets.Clone(*looks, player.Session().GetNode()).Need<Customizator>();
    using enum CustomizationItemType;
    for (const auto type : {Carpet, Sofa}) CHECK(designs.GetCustomizeData(CustomizeTargetType::Hotel, type));
    CHECK(designs.GetCustomizeData(CustomizeTargetType::Room, Floor));
  }

  const Hotel& hotel = *player.Session().Hotel;
  const auto trees = hotel.GetNode().GetAllBelow<PropsSkinSwitcher>();
  CHECK(trees.size() == 2);
  float size = 0;
  for (int level = 0; level < 4; ++level) {
    hotel.customizator->ApplyCustomizationByLevel(level);
    for (const PropsSkinSwitcher* tree : trees) {
      // A tree shows one model at a time, so the one of the level before must be gone.
      CHECK(tree->GetNode().GetAllBelow<engine::ModelView>().size() == 1);
      CHECK(tree->GetNode().GetBelow<engine::ModelView>()->GetNode().Scale().x > size);
    }
    // The next level has to exceed this. As it starts from 0, the first level only needs a scale
    // above zero.
    size = trees.front()->GetNode().GetBelow<engine::ModelView>()->GetNode().Scale().x;
  }
}
