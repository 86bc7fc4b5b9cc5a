/*
 * Finds the picture of a supply station by its position among the stations of the same kind in its
 * hotel. The picture lists aren't split by hotel, so stations at the same position in different
 * hotels share their pictures.
 */
#include "economy/balance/StationIcons.h"

#include <algorithm>

#include "core/ServiceLocator.h"
#include "economy/balance/BuilderConfig.h"

namespace game {

void StationIcons::Describe(engine::Fields<StationIcons>& fields) {
  fields.Add<&StationIcons::water>("water").Add<&StationIcons::electricity>("electricity");
}

// Uses the station's hotel, type and id to work out the position, then takes the picture of the
// level from the list of that kind. The third water station of a hotel at level 0 gets
// water[2][0].
engine::SpriteRef StationIcons::Find(const SupplyStationConfig& station, int level) const {
  // The list is kept in a local because both iterators of the subtraction below must come from the
  // same object, which has to outlive them.
  const auto ofKind = The<BuilderConfig>().StationsOf(station.hotelId, station.type);
  const auto place = std::ranges::find(ofKind, station.id, &SupplyStationConfig::id) - ofKind.begin();
  // Everything that isn't Water uses the electricity pictures, so a new supply type would need a
  // case of its own here.
  const auto& stations = station.type == SupplyType::Water ? water : electricity;
  // The position is tested before stations[place] is read for its number of levels. With three
  // pictures, levels 0 to 2 are found, and 3 gives an empty reference.
  if (place >= std::ssize(stations) || level < 0 || level >= std::ssize(stations[place])) return {};
  return stations[place][level];
}

}  // namespace game
