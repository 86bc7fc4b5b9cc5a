#pragma once

#include <map>
#include <optional>
#include <string>

#include "engine/base/Date.h"
#include "engine/task/Task.h"

namespace game {
struct SavedGameData;
}

namespace game::cloud {

/// A summary of a copy of the game, by which the player can tell it from another one.
struct SaveBaseData {
  int HotelsSummLevel = 0;       // levels of all unlocked hotels together
  int MaxOpenedHotelNumber = 0;  // counted from 0
  int HardCount = 0;
  engine::Date SaveTime;  // local; the earliest date for a damaged game, a new one, or when the time is unknown

  bool HasBegun() const { return HotelsSummLevel > 0 || MaxOpenedHotelNumber > 0; }
};

enum class Copy { None, Local, Cloud };

/// Asks which of two copies of the game the player wants to keep.
struct CopyChoice {
  SaveBaseData local, cloud;
  using Answer = Copy;
};

/// The levels of all unlocked hotels together.
int SummedHotelLevel(const SavedGameData& game);

/// Fills in the hotels and levels. Throws when the text is no saved game.
void ReadGame(const std::string& text, SaveBaseData& summary);

/// The preferences that a summary needs, as the cloud has them: key to value.
using BaseValues = std::map<std::string, std::string, std::less<>>;

/// None when it can't be read; such a copy from another device is neither offered nor replaced.
std::optional<SaveBaseData> SummarizeCloud(const BaseValues& values);
/// `wasSent`: this device has sent a copy to the cloud before, or the player has chosen between the one there and the
/// game here.
SaveBaseData SummarizeLocal(bool wasSent);

}  // namespace game::cloud
