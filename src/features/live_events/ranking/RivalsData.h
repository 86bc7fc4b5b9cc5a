#pragma once

#include <string>
#include <vector>

#include "economy/PlayerSkinType.h"
#include "engine/data/Fields.h"

namespace game::live_events {

/// So many rivals of one kind. Times in minutes.
struct RivalRow {
  int id = 0, botsAmount = 0;
  float immediateAppearProbability = 1;
  int appearTimeMinMinutes = 0, appearTimeMaxMinutes = 0;
  int firstScoreMin = 0, firstScoreMax = 0;
  int recalculationTimeMinutesMin = 60, recalculationTimeMinutesMax = 60;
  float scoreCoefMin = 0, scoreCoefMax = 0;                        // of the player's points
  int lastRecalculationTimeMin = 0, lastRecalculationTimeMax = 0;  // before the end nothing changes any more
  int addScoreMin = 0, addScoreMax = 0;
  static void Describe(engine::Fields<RivalRow>& fields);
};

/// How rivals come to their points.
enum class RivalKind { Follows, Answers, Plans };

/// content/config/Rivals.json
struct RivalsData {
  std::vector<RivalRow> type1;  // now and then a share of the player's points
  std::vector<RivalRow> type2;  // the same, when the player has got some
  std::vector<RivalRow> type3;  // points of their own
  std::vector<std::string> names;
  engine::OrderedMap<PlayerSkinType, float> skins;  // how often each is worn

  static void Describe(engine::Fields<RivalsData>& fields);
  static RivalsData Read();
  /// None when the rivals' row is gone.
  const RivalRow* Find(int id, RivalKind& kind) const;
};

}  // namespace game::live_events
