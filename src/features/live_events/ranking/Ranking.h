#pragma once

#include "engine/base/Random.h"
#include "features/live_events/LiveEvents.h"
#include "features/live_events/ranking/RivalsData.h"

/// The player among others, who get points while he plays, and while he doesn't.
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
  /// None for a place without one.
  static const PlaceBand* FindBand(const LiveEventRecord& event, int place);
  /// Whoever stands in the last band is thanked for taking part, and no more.
  static bool IsPrizePlace(const LiveEventRecord& event, int place);

  int CountRivals(const LiveEventRecord& event, RivalKind kind) const;
  void AddRivals(LiveEventRecord& event, engine::Random& random) const;
  /// Gives all rivals the points that are theirs at this time.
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
