#pragma once

namespace game {

struct SavedGameData;

/// Call it before anything reads the saved game. When there is no saved game, or a record isn't valid JSON, the last
/// good copy of the preferences replaces them. A game saved by a newer release is copied to a file of its own; true
/// when that was done just now.
bool CheckSave();
/// Whether parts of the save may be missing or wrong, with no good copy to replace it. Also true when there is no saved
/// game at all.
bool IsSaveDamaged();
/// For a damaged save without a good copy: cuts each broken record off where it breaks.
void MendRecords();
/// Call it when the player has chosen between two saved games: the one that stays may lack permanent purchases.
void NoteLossOfPurchases();
/// True after `MendRecords` has found damage, or after `NoteLossOfPurchases`, until the store has been asked for the
/// permanent purchases and has had time to answer.
bool MayLackPurchases();
void ForgetLossOfPurchases();

/// Limits the numbers of the saved game to what its hotels allow, and logs each change.
void BringIntoRange(const SavedGameData& game);

}  // namespace game
