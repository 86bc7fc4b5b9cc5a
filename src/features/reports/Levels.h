#pragma once

namespace game {
class BaseUpgrader;
class GameSession;
}  // namespace game

/// Reports count the game in levels: each upgrade that the player is offered begins one, and buying it ends it. So
/// several are open at a time.
namespace game::reports {

/// Once in a game.
void StartFirstLevel();
/// Levels of the hotel begin, also those that were offered before anybody listened.
void FollowLevels(GameSession& hotel);

/// False for what is no level: what came by itself, and storage rooms, which are only filled.
bool IsLevel(const BaseUpgrader& item, bool wasForced);
void StartLevel(const BaseUpgrader& item);
/// Gives how many were bought so far.
int CompleteLevel(const BaseUpgrader& item);
/// Tells of levels that wait for water or electricity, once for each time they go short.
void CheckSupply();

}  // namespace game::reports
