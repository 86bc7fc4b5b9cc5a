/*
 * Checks that the screen manager replaces one screen with the next, also when requests arrive
 * during loading or hiding. The shared opening leaves Hud as the sole screen; each subcase starts
 * from there, and the missing screen at the end is tried after each of them. The count of nodes
 * below Screens shows whether an old screen was left behind.
 */
#include "ui/ScreenManager.h"

#include <doctest/doctest.h>

#include "tests/support/InterfaceRoot.h"

using namespace game;
using tests::InterfaceRoot;

namespace {

struct Announcements {
  explicit Announcements(ScreenManager& screens) {
    screens.OnScreenStateChanged.Add([this](ScreenType type, bool isShown) {
      // The space follows each entry, so the expected texts end in one.
      text += (isShown ? "+" : "-") + std::string(engine::ToName(type)) + " ";
    });
  }
  std::string text;
};

}  // namespace

TEST_CASE("one screen follows the other") {
  InterfaceRoot ui;
  const Announcements heard(*ui.screens);
  const auto left = [&] { return ui.Below("Screens").Children().size(); };
  ui.screens->Show(ScreenType::Hud);
  ui.run->Step(20);
  ui.screens->Show(ScreenType::Hud);
  ui.run->Step(30);
  // Asking for the screen that is already shown replaces it with a new one.
  CHECK(heard.text == "+Hud -Hud +Hud ");
  ui.screens->Show(ScreenType::Map);
  ui.screens->Show(ScreenType::Hud);
  ui.run->Step(60);
  // Map was asked for while Hud was open, and it still appears and goes before the last request is
  // met.
  CHECK(heard.text == "+Hud -Hud +Hud -Hud +Map -Map +Hud ");
  CHECK(left() == 1);

  SUBCASE("the builder's loading screen hides while the next one comes") {
    ui.screens->Show(ScreenType::BuilderLoader);
    ui.run->Step(30);
    ui.screens->Show(ScreenType::Map);
    ui.run->Step(5);
    // After five steps the loader is still hiding, but Map already counts as the active screen.
    CHECK(left() == 2);
    CHECK(ui.screens->ActiveScreen()->ScreenType() == ScreenType::Map);
    ui.run->Step(30);
    CHECK(left() == 1);
  }
  SUBCASE("a second request while the first screen is still loading leaves one screen") {
    ui.screens->CloseLastScreen();
    ui.run->Step(30);
    CHECK(left() == 0);
    ui.screens->Show(ScreenType::Map);
    ui.screens->Show(ScreenType::Hud);
    ui.run->Step(60);
    CHECK(left() == 1);
    CHECK(ui.screens->ActiveScreen()->ScreenType() == ScreenType::Hud);
  }
  SUBCASE("a screen that is closed while it is still loading disappears") {
    ui.screens->Show(ScreenType::Map);
    ui.run->Step(7);
    ui.screens->CloseScreen(ScreenType::Map);
    ui.run->Step(60);
    // Either outcome is accepted here. What counts is that the next close leaves nothing.
    CHECK(left() <= 1);
    ui.screens->CloseScreen(ScreenType::Map);
    ui.run->Step(60);
    CHECK(left() == 0);
  }
  ui.screens->Show(ScreenType::BuilderHud);
  ui.run->Step(40);
  CHECK(ui.run->log.Count("Missing screen of type BuilderHud") == 1);
}
