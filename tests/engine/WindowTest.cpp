/*
 * Puts made-up SDL events in the queue and checks what the window hands on to the app.
 * HandleEvents takes them from the queue, and the pointer's list of events then shows the touches.
 * A loss of focus reaches both the pointer and, as a pause, the components of the scene.
 */
#include "engine/desktop/Window.h"

#include <SDL.h>
#include <doctest/doctest.h>

#include "engine/App.h"
#include "engine/input/Pointer.h"
#include "engine/scene/Scene.h"
#include "tests/support/Offscreen.h"

using namespace engine;

namespace {

// Takes x and y as SDL gives them, in window pixels with y pointing down.
void Mouse(Uint32 type, int x, int y) {
  SDL_Event event{};
  event.type = type;
  event.button.button = SDL_BUTTON_LEFT;
  event.button.x = x;
  event.button.y = y;
  SDL_PushEvent(&event);
}

void Focus(SDL_WindowEventID change) {
  SDL_Event event{};
  event.type = SDL_WINDOWEVENT;
  event.window.event = change;
  SDL_PushEvent(&event);
}

struct Witness : Component {
  void OnPaused(bool isPaused) override { isAway = isPaused; }
  bool isAway = false;
};

}  // namespace

TEST_CASE("a touch ends where it is released, even outside the window, or when the window loses the focus") {
  tests::DrawOffscreen();
  Window window("Test", 200, 300);
  App app;
  const auto& witness = app.scenes.Create("Test").CreateNode("witness").Add<Witness>();
  const auto touches = [&] {
    window.HandleEvents(app);
    return app.pointer.TakeEvents();
  };
  touches();  // drops the events that opening a window causes

  Mouse(SDL_MOUSEBUTTONDOWN, 20, 100);
  Mouse(SDL_MOUSEBUTTONUP, 500, 400);
  auto seen = touches();
  REQUIRE(seen.size() == 2);
  // The pointer counts y from the bottom: 300 - 100 = 200. The release below the window becomes
  // 300 - 400 = -100.
  CHECK(seen[0].position == vec2(20, 200));
  CHECK(seen[1].kind == Pointer::Event::Kind::Up);
  CHECK(seen[1].position == vec2(500, -100));

  Mouse(SDL_MOUSEBUTTONDOWN, 20, 100);
  Focus(SDL_WINDOWEVENT_FOCUS_LOST);
  Mouse(SDL_MOUSEBUTTONUP, 20, 100);
  seen = touches();
  // The second event is the release caused by the lost focus. The real one that follows finds no
  // touch to end and adds nothing.
  REQUIRE(seen.size() == 2);
  CHECK(seen[1].kind == Pointer::Event::Kind::Up);
  // The forced release lies outside the window, so it can't end as a click on what was pressed.
  CHECK(seen[1].position.x < 0);
  CHECK_FALSE(app.pointer.IsDown());
  CHECK(witness.isAway);
  Focus(SDL_WINDOWEVENT_FOCUS_GAINED);
  touches();
  CHECK_FALSE(witness.isAway);
}
