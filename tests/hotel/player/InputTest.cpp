/*
 * Feeds pointer events to an input listener and compares the exact sequence of its reports. Screen
 * writes each report into one string, and Push sends a single event and runs one step, so the text
 * shows both the order and the frame's movement. Some changes, such as blocking, report at once
 * without a step. Take returns the text and empties it, so each check sees what came since the
 * last one.
 */
#include <doctest/doctest.h>
#include <fmt/core.h>

#include "engine/App.h"
#include "engine/input/Pointer.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Rectangle.h"
#include "ui/Input2DListener.h"

using namespace game;
using engine::vec2;
using Kind = engine::Pointer::Event::Kind;

namespace {

/// A screen of 585 pixels width, with nothing on it but the listener; keeps what it reports.
struct Screen {
  std::string log;  // outlives the engine, which still reports a lifted finger at its end
  engine::App app;
  Input2DListener* listener;

  Screen() {
    engine::Node& canvas = app.scenes.Create("Test").CreateNode("canvas");
    canvas.Add<engine::Rectangle>();
    canvas.Add<engine::Canvas>();
    engine::Node& node = canvas.CreateChild("input");
    engine::Rectangle& rectangle = node.Add<engine::Rectangle>();
    // Anchors from 0 to 1 with no extra size stretch the listener over the whole canvas, so every
    // touch in the tests lands on it.
    rectangle.anchorMin = vec2(0);
    rectangle.anchorMax = vec2(1);
    rectangle.size = vec2(0);
    listener = &node.Add<Input2DListener>();
    const auto note = [this](const char* what) {
      return [this, what](const Touch2DEvent& touch) {
        // An entry has the name, the x position and the signed movement, as in "move 105 -5 ",
        // with a space at its end.
        log += fmt::format("{} {:.0f} {:+.0f} ", what, touch.TouchPoint().x, touch.TouchDelta().x);
      };
    };
    listener->onTouchDown.Add(note("down"));
    listener->onTouchUp.Add(note("up"));
    listener->onBeginTouchMove.Add(note("begin"));
    listener->onTouchMove.Add(note("move"));
    listener->OnEndTouchMove.Add(note("end"));
    listener->onClick.Add(note("tap"));
    app.Step();
  }
  void Push(Kind kind, float x) {
    app.pointer.Push({kind, {x, 300}});
    app.Step();
  }
  std::string Take() { return std::exchange(log, {}); }
};

}  // namespace

TEST_CASE("a touch reports what the finger does") {
  Screen screen;
  screen.Push(Kind::Down, 100);
  screen.Push(Kind::Up, 100);
  CHECK(screen.Take() == "down 100 +0 up 100 +0 tap 100 +0 ");

  screen.Push(Kind::Down, 100);
  screen.app.Step();
  screen.Push(Kind::Move, 110);
  screen.Push(Kind::Move, 105);
  screen.Push(Kind::Up, 105);
  // The first movement is reported twice, as begin and as move, with the same +10. After up and
  // end there is still a tap, since ten pixels are little enough.
  CHECK(screen.Take() == "down 100 +0 begin 110 +10 move 110 +10 move 105 -5 up 105 +0 end 105 +0 tap 105 +0 ");
}

TEST_CASE("a slow drift is no tap, even back at the start") {
  Screen screen;
  screen.Push(Kind::Down, 100);
  // Wanders 18 pixels away one by one before it jumps back. The report closes with the end and no
  // tap, though the finger lifts where it landed.
  for (float x = 101; x <= 118; ++x) screen.Push(Kind::Move, x);
  screen.Push(Kind::Move, 100);
  screen.Push(Kind::Up, 100);
  CHECK(screen.Take().ends_with("end 100 +0 "));
}

TEST_CASE("a flick is no tap, however quick") {
  Screen screen;
  screen.Push(Kind::Down, 100);
  screen.Push(Kind::Up, 300);
  CHECK(screen.Take().find("tap") == std::string::npos);
}

TEST_CASE("blocking ends the touch, a finger that is still down afterwards counts again") {
  Screen screen;
  screen.Push(Kind::Down, 100);
  screen.Take();
  screen.listener->SetTouchesBlocked(true);
  CHECK(screen.Take() == "up 100 +0 tap 100 +0 ");
  // Blocking twice reports nothing more and isn't counted: the one release below is enough.
  screen.listener->SetTouchesBlocked(true);
  screen.Push(Kind::Move, 200);
  CHECK(screen.Take().empty());
  screen.listener->SetTouchesBlocked(false);
  screen.app.Step();
  // The touch starts anew at 100, the place before the block, and the movement made meanwhile
  // arrives as one step of +100.
  CHECK(screen.Take() == "down 100 +0 begin 200 +100 move 200 +100 ");
  screen.Push(Kind::Up, 200);
  CHECK(screen.Take() == "up 200 +0 end 200 +0 ");

  screen.listener->SetTouchesBlocked(true);
  screen.Push(Kind::Down, 50);
  // This touch begins and ends while blocked and is never reported. Only the finger at 70 is still
  // down when the block ends.
  screen.Push(Kind::Up, 50);
  screen.Push(Kind::Down, 70);
  screen.listener->SetTouchesBlocked(false);
  screen.app.Step();
  CHECK(screen.Take() == "down 70 +0 ");
  screen.listener->SetTouchesBlocked(true);
  screen.Push(Kind::Up, 70);
  screen.listener->SetTouchesBlocked(false);
  // Drops what the blocking itself reported, so the last check sees only what the next step
  // brings, which must be nothing for a lifted finger.
  screen.Take();
  screen.app.Step();
  CHECK(screen.Take().empty());
}

TEST_CASE("a listener that is hidden under the finger lets go of it") {
  Screen screen;
  screen.Push(Kind::Down, 100);
  screen.listener->GetNode().SetActive(false);
  // The press is given up as soon as the node is switched off, without waiting for a step.
  CHECK(!screen.listener->IsPressed());
  screen.Push(Kind::Up, 100);
  screen.listener->GetNode().SetActive(true);
  screen.app.Step();
  // Clears the reports of the old touch; a new one must then begin with a plain down.
  screen.Take();
  screen.Push(Kind::Down, 50);
  CHECK(screen.Take() == "down 50 +0 ");
}
