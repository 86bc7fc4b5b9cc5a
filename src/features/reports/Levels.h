#pragma once

namespace game {
class BaseUpgrader;
class GameSession;
}  // namespace game

/// Reports count the game in levels: each upgrade that the player is offered begins one, and buying it ends it. So
/// several are open at a time.
namespace game::reports {

/// Reports the first level of a new game, once.
void StartFirstLevel();
/// Begins a level for each upgrade that is for sale when the hotel opens, and counts the time that levels take.
void FollowLevels(GameSession& hotel);

/// False for upgrades that came by themselves, as storage rooms always do.
bool IsLevel(const BaseUpgrader& item, bool wasForced);
void StartLevel(const BaseUpgrader& item);
/// Returns how many levels have been completed so far.
int CompleteLevel(const BaseUpgrader& item);
/// Reports levels that wait for water or electricity, once for each shortage.
void CheckSupply();

}  // namespace game::reports
