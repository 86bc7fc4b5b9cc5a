// Travels from hotel to hotel and measures what opening one costs and whether memory grows: SwitchBench [SWITCHES]
// [list]; with "list" it also prints each frame that would take longer than 16 ms on an idle machine
#include <fmt/core.h>

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <iterator>
#include <thread>
#include <vector>

#include "bench/FullHotel.h"
#include "bench/Notes.h"

int main(int count, char** words) {
  constexpr double kLongFrame = 16;  // milliseconds
  bench::Notes notes;
  const int switches = count > 1 ? std::atoi(words[1]) : 50;
  const bool isListed = count > 2;
  constexpr game::HotelId kHotels[] = {game::HotelId::Hotel_1, game::HotelId::Hotel_2, game::HotelId::Hotel_8,
                                       game::HotelId::Hotel_4, game::HotelId::Hotel_11};
  bench::PlayedGame game("Hotel_1", true);
  while (!game.IsOpen()) game.Step();
  std::vector<double> memory;
  for (int i = 1; i <= switches; ++i) {
    game.TravelTo(kHotels[i % std::size(kHotels)]);
    const bench::Stopwatch watch;
    int frames = 0;
    double seconds = 0;  // how long a player would wait, at no more than 60 frames a second
    const auto step = [&] {
      notes.Take();
      const bench::Stopwatch frame;
      const auto start = std::chrono::steady_clock::now();
      game.Step();
      seconds += std::max(1 / 60.0, std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count());
      const double passed = frame.OnIdleMachine();
      std::this_thread::sleep_until(start +
                                    std::chrono::microseconds(16667));  // as in a window: workers go on meanwhile
      ++frames;
      if (isListed && passed > kLongFrame) fmt::print("{:4}  {:6.1f}{}\n", frames, passed, notes.Take());
      return passed;
    };
    double worst = 0, worstAfter = 0;
    do {
      worst = std::max(worst, step());
    } while (!game.IsOpen());
    const double opening = watch.MainThread();
    const double waited = seconds;
    const int opened = frames;
    while (frames < opened + 60) worstAfter = std::max(worstAfter, step());
    memory.push_back(bench::MegabytesInUse());
    fmt::print("switch {:2}: {:.2f} s, {:4.0f} ms of the main thread, worst frame {:4.0f} ms, ", i, waited, opening,
               worst);
    fmt::print("in the second after that {:4.0f} ms, {:5.1f} MB\n", worstAfter, memory.back());
    std::fflush(stdout);
  }
  if (switches < 5) return 0;
  fmt::print("memory after the last switch: {:+.1f} % compared with the fifth\n",
             (memory.back() / memory[4] - 1) * 100);
}
