#pragma once

#include <string>
#include <vector>

#include "economy/PlayerSkinType.h"
#include "engine/data/Fields.h"

namespace game::live_events {

/// Describes `botsAmount` rivals that gain points in the same way. Times are in minutes.
struct RivalRow {
  int id = 0, botsAmount = 0;
  float immediateAppearProbability = 1;
  int appearTimeMinMinutes = 0, appearTimeMaxMinutes = 0;
  int firstScoreMin = 0, firstScoreMax = 0;
  int recalculationTimeMinutesMin = 60, recalculationTimeMinutesMax = 60;
  float scoreCoefMin = 0, scoreCoefMax = 0;                        // a rival's points, as a share of the player's
  int lastRecalculationTimeMin = 0, lastRecalculationTimeMax = 0;  // how long before the end a rival's points freeze
  int addScoreMin = 0, addScoreMax = 0;
  static void Describe(engine::Fields<RivalRow>& fields);
};

/// How rivals come to their points.
enum class RivalKind { Follows, Answers, Plans };

/// content/config/Rivals.json
struct RivalsData {
  std::vector<RivalRow> type1;  // catch up with a share of the player's points now and then
  std::vector<RivalRow> type2;  // the same, a while after the player has gained points
  std::vector<RivalRow> type3;  // gain points whatever the player does
  std::vector<std::string> names;
  engine::OrderedMap<PlayerSkinType, float> skins;  // how often rivals wear each of them

  static void Describe(engine::Fields<RivalsData>& fields);
  static RivalsData Read();
  /// Null when this row no longer exists.
  const RivalRow* Find(int id, RivalKind& kind) const;
};

}  // namespace game::live_events
