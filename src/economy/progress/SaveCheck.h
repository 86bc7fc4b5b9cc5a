#pragma once

namespace game {

struct SavedGameData;

/// Before anything reads the saved game: when a record is broken as a whole, the last good copy of the preferences
/// takes their place; a game that a newer release has saved is copied aside. True for such a game when it is seen
/// first.
bool CheckSave();
/// Something of it may be missing or wrong, and it has no good copy. Also when there is no game at all.
bool IsSaveDamaged();
/// When a damaged save has no good copy: of each broken record remains what stands before the break.
void MendRecords();
/// The player has chosen between two games: the one that stays may lack what was bought to last.
void NoteLossOfPurchases();
/// After either: the store is to be asked for what was bought to last, until the saved game has its answer.
bool MayLackPurchases();
void ForgetLossOfPurchases();

/// Brings the numbers of the saved game back to what its hotels have, and logs each.
void BringIntoRange(const SavedGameData& game);

}  // namespace game
