#pragma once

#include <memory>
#include <vector>

#include "hotel/player/PlayerStats.h"

namespace game {

struct PlayerData;

/// Owns the stats of the character for the whole run, and lets them act in the open hotel. Nobody buys levels yet: they
/// and their abilities will be further sources here.
class PlayerStatsController : public engine::Mortal {
 public:
  explicit PlayerStatsController(const PlayerData& data);

  void SetSession(GameSession* session);

  float GetStatValue(PlayerStatsType type) const;
  /// As the interface shows it.
  float GetStatAddedValue(PlayerStatsType type) const;

  void AddModifier(PlayerStatsType type, const StatBase::Info& info, StatBase::Source source, bool hideInUi);
  void RemoveModifier(StatBase::Source source);
  void RemoveModifier(PlayerStatsType type, StatBase::Source source);

 private:
  StatBase* Find(PlayerStatsType type) const;

  std::vector<std::unique_ptr<StatBase>> _currentStats;
};

}  // namespace game
