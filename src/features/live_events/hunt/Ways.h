#pragma once

#include <string>
#include <vector>

#include "core/HotelId.h"
#include "engine/data/Fields.h"

namespace game::live_events {

/// A way that a creature runs back and forth. Never through a guest's room, over a price tag, or where somebody works.
struct Way {
  std::string id;
  std::vector<std::string> open;     // wings that must be bought before creatures run here
  std::vector<engine::vec2> points;  // on the ground
  static void Describe(engine::Fields<Way>& fields) {
    fields.Add<&Way::id>("id").Required().Add<&Way::open>("open").Add<&Way::points>("points").Required();
  }
};

/// content/hotels/HOTEL/config/CreatureWays.json, which `build/ways` generates from the finished hotel.
struct Ways {
  std::vector<Way> ways;
  static void Describe(engine::Fields<Ways>& fields) { fields.Add<&Ways::ways>("ways").Required(); }
  /// Empty when the hotel has no such file.
  static Ways Read(HotelId hotel);
};

}  // namespace game::live_events
