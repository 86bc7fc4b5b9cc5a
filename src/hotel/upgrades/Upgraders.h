#pragma once

#include <string>

#include "economy/UpgradeEventType.h"

/// Looking for what can be bought in a hotel.
namespace game {
class BaseUpgrader;
class GameSession;
class Hotel;

/// However its last design was paid.
constexpr bool IsRoom(UpgradeEventType kind) {
  return kind == UpgradeEventType::Room || kind == UpgradeEventType::RoomRw || kind == UpgradeEventType::RoomHard;
}

/// The upgrader of an object; none when there is none.
BaseUpgrader* FindUpgrader(const Hotel& hotel, const std::string& objectId);
/// Also one that isn't part of the hotel, but stands in its scene.
BaseUpgrader* FindUpgrader(const GameSession& session, const std::string& objectId);
BaseUpgrader* FindUnlockedRoomOfType(const Hotel& hotel, UpgradeEventType type);

/// Of what is for sale, wings apart; 0 when there is nothing left.
float FindHighestPrice(const Hotel& hotel);
/// What the next thing to buy costs at most: the measure of soft-currency rewards.
float CalculateMaxPrice(const Hotel& hotel);

void UnlockAll(const Hotel& hotel);

}  // namespace game
