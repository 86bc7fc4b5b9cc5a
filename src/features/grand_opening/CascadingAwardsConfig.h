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

/// Prizes and costs of the grand opening, from content/config/GrandOpening.json. A server may replace them; the game
/// keeps its own value for anything invalid. How long the event and its pauses last is set by remote values alone.
struct CascadingAwardsConfig {
  /// A prize on each of the two tracks.
  struct Stage {
    int cost = 0;      // in rosettes; the first stage is open from the start
    int skipCost = 0;  // in gems, for a player who has no rosettes yet; `SkipPrice` adds one
    Rewards free, pro;

    const Rewards& On(Track track) const { return track == Track::Free ? free : pro; }
    static void Describe(engine::Fields<Stage>& fields);
  };
  /// What the rosette zones of a hotel cost, in its own money.
  struct ZoneCost {
    int first = 0, step = 0;  // the next one costs a step more
    static void Describe(engine::Fields<ZoneCost>& fields);
  };

  std::vector<Stage> stages;
  engine::OrderedMap<std::string, int> tokens;  // by kind of purchase, such as "Build_Room"
  engine::OrderedMap<HotelId, ZoneCost> zones;

  static void Describe(engine::Fields<CascadingAwardsConfig>& fields);
  void Check(engine::ReadLog& log) const;
  static CascadingAwardsConfig Read();
  void FillRemote(const TessomGameConfig& remote);

  /// How many rosettes (the event's currency) the player gets for buying this level. 0 unless it belongs to a room or
  /// to a zone that sells rosettes.
  int GetTokenCount(UpgradeEventType kind, int level) const;
};

}  // namespace game::grand_opening
