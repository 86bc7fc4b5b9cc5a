// Plays the game in a window that nobody sees and lists the frames that a player would feel, with what happened in
// them: HitchBench [MINUTES] [HOTEL] [full]. Half-way it takes a look at the stations.
#include <fmt/core.h>

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <string>
#include <thread>
#include <utility>

#include "bench/FullHotel.h"
#include "bench/Notes.h"
#include "engine/camera/Camera.h"
#include "features/builder/BuilderWorld.h"

namespace {

constexpr double kLongFrame = 16;  // milliseconds

/// While nothing comes or goes a few frames tell of all: what is made when it is first drawn waits for them.
class DrawnFrames {
 public:
  explicit DrawnFrames(const engine::Renderer& renderer) : _renderer(renderer) {}

  /// Whether the next frame is to be drawn.
  bool Next() {
    const std::pair shown(_renderer.models.size(), _renderer.canvases.size());
    if (std::exchange(_shown, shown) != shown || _renderer.IsPreparing()) _busyFrames = kBusy;
    if (_busyFrames > 0) --_busyFrames;
    ++_skipped;
    if (_busyFrames == 0 && _skipped < kApart) return false;
    count = std::exchange(_skipped, 0);
    return true;
  }

  int count = 1;  // for how many the last drawn one stands

 private:
  static constexpr int kApart = 10, kBusy = 12;
  const engine::Renderer& _renderer;
  std::pair<std::size_t, std::size_t> _shown;
  int _busyFrames = 0, _skipped = 0;
};

/// What a frame takes in which the camera moves. The machine is not always as fast.
class UsualFrame {
 public:
  void Add(const engine::Renderer& renderer, double passed) {
    unsigned places = 0;
    for (const engine::Camera* camera : renderer.cameras) places += camera->GetNode().PlaceVersion();
    if (std::exchange(_places, places) == places) return;
    milliseconds += passed > milliseconds ? 0.2 : -0.2;
  }

  double milliseconds = 10;

 private:
  unsigned _places = 0;
};

/// To the stations and back.
class Trip {
 public:
  explicit Trip(double start) : _start(start) {}

  void Step(double now) {
    if (now < _start || now > _start + 2 * kStay) return;
    auto* world = engine::App::Get().scenes.FindAnywhere<game::WorldAbove>();
    if (!std::exchange(_isOnTheWay, true)) game::The<game::GameEventSystem>().Emit(game::BuilderVisit{});
    if (!world) std::this_thread::sleep_for(std::chrono::milliseconds(10));  // the time that workers have in a window
    if (world && world->IsOpen() && now > _start + kStay) world->Close();
  }

 private:
  static constexpr double kStay = 10;
  double _start;
  bool _isOnTheWay = false;
};

}  // namespace

int main(int count, char** words) {
  constexpr double kHitch = 3;  // milliseconds over the usual frame
  bench::Notes notes;
  const double minutes = count > 1 ? std::atof(words[1]) : 5;
  bench::PlayedGame game(count > 2 ? words[2] : "Hotel_1", count > 3);
  while (!game.IsOpen()) game.Step();
  std::setvbuf(stdout, nullptr, _IOLBF, 0);  // a long run can be followed
  fmt::print("second    frame    usual  drawing  in milliseconds on an idle machine\n");
  const double opened = game.app.time.now;
  DrawnFrames drawn(game.app.renderer);
  UsualFrame usual;
  Trip trip(minutes * 30);
  int longFrames = 0, hitches = 0;
  double worst = 0;
  while (game.app.time.now < opened + minutes * 60) {
    const double second = game.app.time.now - opened;
    game.mustDraw = second < 1 || drawn.Next();
    notes.Take();
    trip.Step(second);
    const bench::Stopwatch watch;
    game.Step();
    const double passed = watch.OnIdleMachine();
    if (!game.mustDraw) game.drawing = 0;
    if (second > 1) worst = std::max(worst, passed);
    const bool isHitch = passed > usual.milliseconds + kHitch;
    if (passed > kLongFrame) {
      longFrames += game.mustDraw && !isHitch ? drawn.count : 1;
      hitches += isHitch;
      fmt::print("{:6.1f}  {:7.1f}  {:7.1f}  {:7.1f}{}\n", second, passed, usual.milliseconds, game.drawing,
                 notes.Take());
    }
    if (game.mustDraw) usual.Add(game.app.renderer, passed);
  }
  fmt::print(
      "{} frames over {} ms in {} minutes, {} of them {} ms over the usual; the worst after the first second {:.1f} "
      "ms; {:.0f} MB in use\n",
      longFrames, kLongFrame, minutes, hitches, kHitch, worst, bench::MegabytesInUse());
}
