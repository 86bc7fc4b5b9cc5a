#pragma once

#include "engine/base/Random.h"
#include "features/live_events/LiveEvents.h"
#include "features/live_events/ranking/RivalsData.h"

/// The player's place among simulated rivals, who also get points while he is away.
namespace game::live_events {

struct Participant {
  std::string name;
  PlayerSkinType skin = PlayerSkinType::None;
  int points = 0;
  bool isPlayer = false;
  int place = 0;
};

class Ranking : public engine::Mortal {
 public:
  Ranking() : _data(RivalsData::Read()) {}

  /// The best first.
  std::vector<Participant> Participants(const LiveEventRecord& event) const;
  int PlaceOfPlayer(const LiveEventRecord& event) const;
  /// None for a place without prizes.
  static const PlaceBand* FindBand(const LiveEventRecord& event, int place);
  /// The last band doesn't count: it only thanks for taking part.
  static bool IsPrizePlace(const LiveEventRecord& event, int place);

  int CountRivals(const LiveEventRecord& event, RivalKind kind) const;
  void AddRivals(LiveEventRecord& event, engine::Random& random) const;
  /// Gives all rivals the points that they gain up to this time.
  void Advance(LiveEventRecord& event, engine::Date until, engine::Random& random) const;

 private:
  void Plan(Rival& rival, const RivalRow& row, const LiveEventRecord& event, engine::Random& random) const;
  void Advance(Rival& rival, const LiveEventRecord& event, engine::Date until, engine::Random& random) const;
  PlayerSkinType DrawSkin(engine::Random& random) const;

  RivalsData _data;
};

/// Keeps the places up to date as long as the event runs.
engine::Task<> WatchRanking(GameSession& hotel);
EventPart RankingPart();

}  // namespace game::live_events
