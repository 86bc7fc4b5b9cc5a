// Plays the game in a window that nobody sees and lists the frames that a player would feel, with what happened in
// them: HitchBench [MINUTES] [HOTEL] [full]
#include <fmt/core.h>

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <string>

#include "bench/FullHotel.h"
#include "bench/Notes.h"

int main(int count, char** words) {
  constexpr double kLongFrame = 16;  // milliseconds
  bench::Notes notes;
  const double minutes = count > 1 ? std::atof(words[1]) : 5;
  bench::PlayedGame game(count > 2 ? words[2] : "Hotel_1", count > 3);
  while (!game.IsOpen()) game.Step();
  std::setvbuf(stdout, nullptr, _IOLBF, 0);  // a long run can be followed
  fmt::print("second    frame    usual  drawing  in milliseconds on an idle machine\n");
  const double opened = game.app.time.now;
  int longFrames = 0;
  double usual = 0;  // slowly follows the frames: the machine is not always as fast
  double worst = 0;
  while (game.app.time.now < opened + minutes * 60) {
    notes.Take();
    const bench::Stopwatch watch;
    game.Step();
    const double passed = watch.OnIdleMachine();
    const double second = game.app.time.now - opened;
    if (second > 1) worst = std::max(worst, passed);
    usual += (passed > usual ? 0.1 : -0.1);
    if (passed <= kLongFrame) continue;
    ++longFrames;
    fmt::print("{:6.1f}  {:7.1f}  {:7.1f}  {:7.1f}{}\n", second, passed, usual, game.drawing, notes.Take());
  }
  fmt::print("{} frames over {} ms in {} minutes; the worst after the first second {:.1f} ms\n", longFrames, kLongFrame,
             minutes, worst);
}
