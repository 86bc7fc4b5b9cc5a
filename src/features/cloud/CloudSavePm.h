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

/// What tells one copy of a game from another.
struct SaveBaseData {
  int HotelsSummLevel = 0;       // of all hotels
  int MaxOpenedHotelNumber = 0;  // counted from 0
  int HardCount = 0;
  engine::Date SaveTime;  // local; the earliest date for a damaged game, a new one, or when nobody knows

  bool HasBegun() const { return HotelsSummLevel > 0 || MaxOpenedHotelNumber > 0; }
};

enum class Copy { None, Local, Cloud };

/// Which of two copies is the player's?
struct CopyChoice {
  SaveBaseData local, cloud;
  using Answer = Copy;
};

/// The levels of all unlocked hotels together.
int SummedHotelLevel(const SavedGameData& game);

/// Its hotels and levels. Throws when the text is no saved game.
void ReadGame(const std::string& text, SaveBaseData& summary);

/// The preferences that tell it, as the cloud has them: key to value.
using BaseValues = std::map<std::string, std::string, std::less<>>;

/// None when it can't be read: then nobody may judge this copy.
std::optional<SaveBaseData> SummarizeCloud(const BaseValues& values);
/// `wasSent`: something was kept from this device before.
SaveBaseData SummarizeLocal(bool wasSent);

}  // namespace game::cloud
