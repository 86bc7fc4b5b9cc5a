#pragma once

#include "core/HotelId.h"
#include "engine/base/Date.h"

/// What the game remembers of its last save and of the hotels to start over: needed before any hotel is there.
namespace game {

/// Universal time of the last autosave; the earliest date before the first one.
engine::Date GameSavedTime();
void SetGameSavedTime(engine::Date time);
/// The clock goes on from there when the device's date has been set back since, or lost; and with the offset that the
/// game has always had. Before anything asks for the time.
void GoOnFromLastSave();
/// False until the game was saved once, by this or an older release.
bool WasGameSaved();
/// Takes over the time that an older release stored in another form.
void MigrateGameSavedTime();

/// Whether the next load of a hotel starts it over. Several may wait for that.
bool IsHotelToReset(HotelId hotel);
void SetHotelToReset(HotelId hotel, bool isToReset = true);

}  // namespace game
