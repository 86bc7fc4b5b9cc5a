#pragma once

#include "core/HotelId.h"
#include "engine/base/Date.h"

/// The time of the last save, and the hotels to start over: needed before any hotel is loaded.
namespace game {

/// Universal time of the last save; the earliest possible date when there has been none.
engine::Date GameSavedTime();
void SetGameSavedTime(engine::Date time);
/// Keeps the clock from falling behind the last save when the device has lost its date, or when that was set back by a
/// day or so. Restores the game's own time offset. Call it before anything asks for the time.
void GoOnFromLastSave();
/// False until the game was saved once, by this or an older release.
bool WasGameSaved();
/// Takes over the time that an older release stored in another form.
void MigrateGameSavedTime();

/// Whether the next load of this hotel starts it over. Several hotels may wait for that.
bool IsHotelToReset(HotelId hotel);
void SetHotelToReset(HotelId hotel, bool isToReset = true);

}  // namespace game
