#pragma once

namespace game {

struct SavedGameData;

/// Before anything reads the saved game: when its text is damaged as a whole, the last good copy of the preferences takes
/// their place; a game that a newer release has saved is copied aside. True for such a game when it is seen first.
bool CheckSave();

/// Brings the numbers of the saved game back to what its hotels have, and logs each.
void BringIntoRange(const SavedGameData& game);

}  // namespace game
