/*
 * Draws whole pages offscreen with the real renderer and compares them with stored PNG files.
 * DrawPage builds an app for one page, lets it run for 120 steps and captures the picture;
 * Difference turns two pictures into a percentage, of which less than 0.4 is accepted.
 */
#include <doctest/doctest.h>

#include <cstdlib>

#include "app/GameTypes.h"
#include "core/ServiceLocator.h"
#include "engine/App.h"
#include "engine/assets/Assets.h"
#include "engine/desktop/GlRenderer.h"
#include "engine/desktop/Window.h"
#include "engine/render/PictureFile.h"
#include "engine/scene/Scene.h"
#include "kit/Kit.h"
#include "tests/support/Offscreen.h"
#include "ui/MessagePopup.h"
#include "ui/PopupManager.h"

using namespace engine;

namespace {

/// "Message" is a popup; anything else a scene.
Picture DrawPage(const std::string& name, int width, int height) {
  tests::DrawOffscreen();
  game::RegisterGameTypes();
  // Declared before the app, so it is destroyed after the renderer that draws into it.
  Window window("Test", width, height);
  window.waitsForDisplay = false;
  AppSetup setup;
  setup.renderer = std::make_unique<GlRenderer>(window);
  App app(std::move(setup));
  const kit::Kit kit;
  Scene& scene = app.scenes.Create("Picture");
  if (name == "Message") {
    // The popup needs the interface root in the scene before it is asked for.
    app.assets.Clone(*app.assets.ReadPrefab("Ui/Root"), scene.CreateNode("Interface"));
    game::Ask(game::Problem{game::Problem::MessageType::Internet}, game::Opening::Above);
  } else {
    for (auto& node : app.assets.BuildScene(name)) scene.Add(std::move(node));
  }
  for (int i = 0; i < 120; ++i) app.Step();  // whatever pops in has come to rest
  return app.renderer.Capture();
}

/// The percentage of pixels that clearly differ. Another graphics driver may draw edges a little differently.
double Difference(const Picture& a, const Picture& b) {
  // The loop below indexes both pictures by the size of the first, so unequal sizes must leave
  // here. 100 fails the check.
  if (a.width != b.width || a.height != b.height) return 100;
  int different = 0;
  for (std::size_t i = 0; i < a.pixels.size(); i += 4) {
    int distance = 0;
    // A pixel has four values; the fourth isn't compared. The largest difference among the other
    // three decides.
    for (int channel = 0; channel < 3; ++channel) {
      distance = std::max(distance, std::abs(a.pixels[i + channel] - b.pixels[i + channel]));
    }
    different += distance > 40;
  }
  // The size is four times the number of pixels, hence 400 for a percentage. At 414 x 896, which
  // is 370944 pixels, up to 1483 may differ. Two empty pictures give 0/0, which isn't less than
  // 0.4 and so fails.
  return 400.0 * different / static_cast<double>(a.pixels.size());
}

}  // namespace

TEST_CASE("widgets, HUD and a popup look as they did, RENEW_PICTURES=1 saves what is drawn now as the new reference") {
  struct Case {
    const char* name;
    int width, height;
  };
  for (const Case& page : {Case{"Widgets", 621, 798}, Case{"WidgetsHud", 414, 896}, Case{"Message", 414, 896}}) {
    CAPTURE(page.name);
    const std::string file = std::string("tests/ui/pictures/") + page.name + ".png";
    const Picture drawn = DrawPage(page.name, page.width, page.height);
    // Being set is enough, even to 0. The check below then compares the drawing with the file just
    // written.
    if (std::getenv("RENEW_PICTURES")) WritePng(drawn, file);
    CHECK(Difference(drawn, ReadPicture(file)) < 0.4);
  }
}
