// Plays the game in an offscreen window and lists the frames that took longer than MILLISECONDS, with what was logged
// during them: HitchBench [MINUTES] [MILLISECONDS] [map]. First it opens every popup, hotel and world once; then it
// plays three full hotels for MINUTES in all. Half-way through each hotel it goes to the stations, or with "map" to the
// map, and back. Every frame is drawn, at the speed of a real game, so run it on an idle machine.
#include <fmt/core.h>

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <nlohmann/json.hpp>
#include <thread>
#include <utility>

#include "app/visit/Visitor.h"
#include "bench/FullHotel.h"
#include "bench/Metronome.h"
#include "bench/Notes.h"
#include "core/GameEventSystem.h"
#include "hotel/rooms/Elevator.h"
#include "hotel/worlds/WorldAbove.h"

namespace {

const auto kDate = engine::Date::From(2026, 1, 3, 12);  // a date on which a live event runs
// `Hotel_1` comes last, since it is open already: each hotel must be loaded anew, so that everything in it is bought
// behind the loading screen, as if it had been full before.
constexpr game::HotelId kHotels[] = {game::HotelId::Hotel_3, game::HotelId::Hotel_8, game::HotelId::Hotel_1};

/// Runs the game at up to 60 frames a second, as in a window, and reports each frame that took too long, except behind
/// a loading screen.
class Watch {
 public:
  Watch(bench::PlayedGame& game, double longest) : _game(game), _longest(longest) {}

  void Step() {
    const auto start = std::chrono::steady_clock::now();
    const bool wasLoading = IsLoading();
    _notes.Take();
    _metronome.TakeLongest();
    const bench::Stopwatch watch;
    _game.Step();
    const double passed = watch.Felt();
    ++_frames;
    std::this_thread::sleep_until(start + std::chrono::microseconds(16667));  // worker threads go on meanwhile
    if (!wasLoading && !IsLoading()) Note(passed, _metronome.TakeLongest());
  }

  void Report() const {
    fmt::print(
        "{} of {} frames over {} ms, the longest {:.1f} ms; {} of them because the machine stood still; {:.0f} MB in "
        "use\n",
        _longFrames, _frames, _longest, _worst, _disturbedFrames, bench::MegabytesInUse());
  }

 private:
  bool IsLoading() const { return game::HotelsController::CurrentState != game::LoadState::None || _game.IsCovered(); }

  void Note(double passed, double standstill) {
    _worst = std::max(_worst, passed);
    if (passed <= _longest) return;
    ++_longFrames;
    _disturbedFrames += passed - standstill <= _longest;
    fmt::print("{:6.1f} s  {:6.1f} ms, {:5.1f} of them drawing; the machine stood still for {:.1f}{}\n",
               _game.app.time.now, passed, _game.drawing, standstill, _notes.Take());
  }

  bench::Notes _notes;
  bench::Metronome _metronome;
  bench::PlayedGame& _game;
  double _longest, _worst = 0;
  int _frames = 0, _longFrames = 0, _disturbedFrames = 0;
};

/// Plays a hotel for some seconds; half-way through, the player takes the elevator to the stations or the map.
void Stay(bench::PlayedGame& game, game::HotelId hotel, double seconds, Watch& watch) {
  game.TravelTo(hotel);
  while (!game.IsOpen()) watch.Step();
  const double start = game.app.time.now;
  bool hasLeft = false;
  while (game.app.time.now < start + seconds) {
    if (game.app.time.now > start + seconds / 2 && !std::exchange(hasLeft, true)) {
      game::The<game::GameEventSystem>().Emit(game::ElevatorEntered{});  // the bot comes back by itself
    }
    watch.Step();
  }
}

}  // namespace

int main(int count, char** words) {
  std::setvbuf(stdout, nullptr, _IOLBF, 0);  // line by line, so that a long run can be followed
  const double minutes = count > 1 ? std::atof(words[1]) : 15;
  bench::PlayedGame game("Hotel_1", true, kDate);
  if (count > 3) {
    engine::Json remote = engine::Json::parse(game.kit.publisher.RemoteDocument());
    remote["IsBuilderOn"] = 0;
    game.kit.publisher.SetRemoteDocument(remote.dump());
  }
  Watch watch(game, count > 2 ? std::atof(words[2]) : 33);
  while (!game.IsOpen()) watch.Step();
  game.mustPlay = false;
  visit::Visitor visitor({}, false);
  const auto seen = visitor.SeeEverything();
  while (!seen.IsDone()) watch.Step();
  fmt::print("{} popups, hotels and worlds seen\n", visitor.Seen());
  watch.Report();
  game.mustPlay = true;
  for (const game::HotelId hotel : kHotels) Stay(game, hotel, minutes * 60 / std::size(kHotels), watch);
  watch.Report();
}
