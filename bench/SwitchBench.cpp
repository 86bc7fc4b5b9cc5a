// Travels from hotel to hotel and measures what an opening costs and whether memory stays: SwitchBench [SWITCHES]
#include <fmt/core.h>

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <iterator>
#include <vector>

#include "bench/FullHotel.h"

int main(int count, char** words) {
  const int switches = count > 1 ? std::atoi(words[1]) : 50;
  constexpr game::HotelId kHotels[] = {game::HotelId::Hotel_1, game::HotelId::Hotel_2, game::HotelId::Hotel_8,
                                       game::HotelId::Hotel_4, game::HotelId::Hotel_11};
  bench::PlayedGame game("Hotel_1", true);
  while (!game.IsOpen()) game.Step();
  std::vector<double> memory;
  for (int i = 1; i <= switches; ++i) {
    game.TravelTo(kHotels[i % std::size(kHotels)]);
    const bench::Stopwatch watch;
    double worst = 0;
    do {
      const bench::Stopwatch frame;
      game.Step();
      worst = std::max(worst, frame.OnIdleMachine());
    } while (!game.IsOpen() || game::HotelsController::CurrentState != game::LoadState::None);
    const double opening = watch.MainThread();
    for (int frame = 0; frame < 60; ++frame) game.Step();
    memory.push_back(bench::MegabytesInUse());
    fmt::print("switch {:2}: {:4.0f} ms of the main thread, worst frame {:4.0f} ms, {:5.1f} MB\n", i, opening, worst,
               memory.back());
    std::fflush(stdout);
  }
  if (switches < 5) return 0;
  fmt::print("memory after the last switch: {:+.1f} % of that after the fifth\n", (memory.back() / memory[4] - 1) * 100);
}
