#pragma once

#include <set>
#include <string>

#include "app/Boot.h"
#include "core/ServiceLocator.h"
#include "hotel/GameSession.h"
#include "hotel/HotelsController.h"
#include "hotel/tutorial/TutorialData.h"
#include "kit/Kit.h"
#include "tests/support/TestRun.h"

namespace tests {

/// The whole game as it starts for a player, but with hotels that are empty houses.
class StartedGame {
 public:
  /// Needs no `TestRun`, whose empty scene would be in the way. `prepare` runs before the game begins.
  explicit StartedGame(const std::filesystem::path& saveFolder = {}, const std::string& remoteDocument = "{}",
                       const std::function<void(StartedGame&)>& prepare = {},
                       const std::filesystem::path& contentFolder = "content");

  /// Hotels whose scenes can't be read.
  std::set<std::string> broken;
  /// Hotels built from the game's content instead of as empty houses.
  std::set<game::HotelId> furnished;
  /// Hotels that fail while they are set up: there is no place for the character.
  std::set<game::HotelId> unfinished;

  void Step(int steps = 1) {
    for (int i = 0; i < steps; ++i) app.Step();
  }
  /// False when it doesn't come true within a minute.
  bool Until(const std::function<bool()>& holds);
  bool IsPlaying() const;
  /// Goes there and waits until it can be played.
  bool Travel(game::HotelId hotel);
  /// Lets time pass without frames.
  void Skip(engine::TimeSpan span);

  /// The player knows all lessons but this one.
  void CompleteAllLessonsBut(game::TutorialStateNew lesson);
  /// Places of the screen go from 0 to 1.
  void TapScreen(engine::vec2 place);
  void Tap(const engine::Node& widget);
  /// Taps whatever a lesson's hand points at, once a second. False when `holds` doesn't come true within a minute.
  bool FollowHandUntil(const std::function<bool()>& holds);
  game::HotelsController& Hotels() const { return game::The<game::HotelsController>(); }
  game::GameSession& Session() const { return *Hotels().Session; }

  Log log;
  engine::App app;
  kit::Kit kit;
  std::unique_ptr<game::Boot> boot;

 private:
  std::vector<std::unique_ptr<engine::Node>> BuildHotel(game::HotelId hotel);
};

}  // namespace tests
