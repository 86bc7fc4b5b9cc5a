#pragma once

#include <string>
#include <vector>

#include "core/HotelId.h"
#include "economy/Rewards.h"
#include "economy/UpgradeEventType.h"

namespace game {
struct TessomGameConfig;
}

namespace game::grand_opening {

#define CASCADING_TRACKS(X) X(Free, 0) X(Pro, 1) X(None, 2)
ENGINE_ENUM(Track, CASCADING_TRACKS)

/// What the grand opening pays and asks, from content/config/GrandOpening.json. A server may replace each of the three
/// lists; one that can't be right leaves the game's own. When it runs is remote alone.
struct CascadingAwardsConfig {
  /// A prize on each of the two tracks.
  struct Stage {
    int cost = 0;      // in rosettes; the first stage is open from the start
    int skipCost = 0;  // in gems, without any rosettes
    Rewards free, pro;

    const Rewards& On(Track track) const { return track == Track::Free ? free : pro; }
    static void Describe(engine::Fields<Stage>& fields);
  };
  /// Of the zones in a hotel where no room is left to improve, in its own money.
  struct ZoneCost {
    int first = 0, step = 0;  // the next one costs a step more
    static void Describe(engine::Fields<ZoneCost>& fields);
  };

  std::vector<Stage> stages;
  engine::OrderedMap<std::string, int> tokens;  // by "Build_Room" ...
  engine::OrderedMap<HotelId, ZoneCost> zones;

  static void Describe(engine::Fields<CascadingAwardsConfig>& fields);
  void Check(engine::ReadLog& log) const;
  static CascadingAwardsConfig Read();
  void FillRemote(const TessomGameConfig& remote);

  /// The rosettes that an upgrade to this level brings; 0 for all that is no room.
  int GetTokenCount(UpgradeEventType kind, int level) const;
};

}  // namespace game::grand_opening
