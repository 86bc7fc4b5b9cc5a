#pragma once

#include <string>

#include "economy/UpgradeEventType.h"

/// Functions that find what can be bought in a hotel.
namespace game {
class BaseUpgrader;
class GameSession;
class Hotel;

/// A guest room, however its latest design was paid for.
constexpr bool IsRoom(UpgradeEventType kind) {
  return kind == UpgradeEventType::Room || kind == UpgradeEventType::RoomRw || kind == UpgradeEventType::RoomHard;
}

/// The upgrader of an object; null when it has none.
BaseUpgrader* FindUpgrader(const Hotel& hotel, const std::string& objectId);
/// Also finds an upgrader that isn't on the hotel's list, but stands in its scene.
BaseUpgrader* FindUpgrader(const GameSession& session, const std::string& objectId);
BaseUpgrader* FindUnlockedRoomOfType(const Hotel& hotel, UpgradeEventType type);

/// The highest price of all that is for sale now, except for wings; 0 when nothing else is for sale.
float FindHighestPrice(const Hotel& hotel);
/// Like `FindHighestPrice`, but when that is 0, what the latest level of the newest room cost. Rewards in soft currency
/// grow with it.
float CalculateMaxPrice(const Hotel& hotel);

void UnlockAll(const Hotel& hotel);

}  // namespace game
