#include <fmt/core.h>

#include <filesystem>
#include <fstream>

#include "app/CheckHotels.h"
#include "app/GameTypes.h"
#include "economy/balance/HotelBalance.h"
#include "engine/EngineTypes.h"

/// Finds the ways on which the creatures of live events run through the hotels, and the place of the tool box, and
/// writes them to content: `ways [Hotel_N ...]`. To be run again when something in a hotel has moved; `check` says so.
int main(int count, char** arguments) {
  engine::RegisterEngineTypes();
  game::RegisterGameTypes();
  std::vector<game::HotelId> hotels;
  for (int i = 1; i < count; ++i) {
    const auto hotel = engine::FromName<game::HotelId>(arguments[i]);
    if (!hotel) {
      fmt::print(stderr, "Usage: ways [Hotel_N ...]\n");
      return 1;
    }
    hotels.push_back(*hotel);
  }
  if (hotels.empty()) hotels = game::HotelsInOrder();
  game::CheckHotels(hotels, [](game::HotelId hotel, const game::EventGround& ground) {
    const game::live_events::Ways& ways = ground.ways;
    const std::filesystem::path folder = std::filesystem::path("content/hotels") / engine::ToName(hotel) / "config";
    std::ofstream file(folder / "CreatureWays.json");
    file << "// Where creatures run during live events. Made by build/ways.\n{\"ways\": [\n";
    for (std::size_t i = 0; i < ways.ways.size(); ++i) {
      const auto& way = ways.ways[i];
      file << fmt::format("  {{\"id\": \"{}\", ", way.id);
      if (!way.open.empty()) file << fmt::format("\"open\": [\"{}\"], ", way.open.front());
      file << "\"points\": [";
      for (std::size_t k = 0; k < way.points.size(); ++k) {
        file << fmt::format("{}[{:.3f}, {:.3f}]", k ? ", " : "", way.points[k].x, way.points[k].y);
      }
      file << (i + 1 < ways.ways.size() ? "]},\n" : "]}\n");
    }
    file << "]}\n";
    std::ofstream(folder / "ToolBox.json") << fmt::format(
        "// Where the box with tools stands during live events. Made by build/ways.\n{{\"place\": [{:.2f}, {:.2f}]}}\n",
        ground.toolBox.place.x, ground.toolBox.place.y);
    fmt::print("{}: {} ways\n", engine::ToName(hotel), ways.ways.size());
  });
}
