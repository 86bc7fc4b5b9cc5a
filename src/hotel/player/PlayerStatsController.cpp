#include "hotel/player/PlayerStatsController.h"

#include <algorithm>

#include "economy/balance/PlayerData.h"
#include "hotel/GameSession.h"
#include "hotel/Hotel.h"
#include "hotel/player/PlayerCharacter.h"

namespace game {

PlayerStatsController::PlayerStatsController(const PlayerData& data) {
  for (const StatBase::Info& info : data.baseStats) {
    if (auto stat = StatsFabric::CreateStat(info)) _currentStats.push_back(std::move(stat));
  }
}

void PlayerStatsController::SetSession(GameSession* session) {
  if (!session) return;
  for (const auto& stat : _currentStats) {
    stat->SetIngameInfo({session->Hotel->playerCharacter, session});
    stat->Apply();
  }
}

StatBase* PlayerStatsController::Find(PlayerStatsType type) const {
  const auto found = std::ranges::find(_currentStats, type, [](const auto& stat) { return stat->StatType(); });
  return found == _currentStats.end() ? nullptr : found->get();
}

float PlayerStatsController::GetStatValue(PlayerStatsType type) const {
  const StatBase* stat = Find(type);
  return stat ? stat->GetValue() : 0;
}

float PlayerStatsController::GetStatAddedValue(PlayerStatsType type) const {
  const StatBase* stat = Find(type);
  return stat ? stat->GetAddedValue(false) : 0;
}

void PlayerStatsController::AddModifier(PlayerStatsType type, const StatBase::Info& info, StatBase::Source source,
                                        bool hideInUi) {
  if (StatBase* stat = Find(type)) stat->AddModifier(source, info, hideInUi);
}

void PlayerStatsController::RemoveModifier(StatBase::Source source) {
  for (const auto& stat : _currentStats) stat->RemoveModifier(source);
}

void PlayerStatsController::RemoveModifier(PlayerStatsType type, StatBase::Source source) {
  if (StatBase* stat = Find(type)) stat->RemoveModifier(source);
}

}  // namespace game
