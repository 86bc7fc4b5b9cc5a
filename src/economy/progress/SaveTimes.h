#pragma once

#include "core/HotelId.h"
#include "engine/base/Date.h"

/// What the game remembers of its last save and of the hotel to start over: needed before any hotel is there.
namespace game {

/// Universal time of the last autosave; the earliest date before the first one.
engine::Date GameSavedTime();
void SetGameSavedTime(engine::Date time);
/// False until the game was saved once, by this or an older release.
bool WasGameSaved();
/// Takes over the time that an older release stored in another form.
void MigrateGameSavedTime();

/// The hotel whose next load starts it over; `None` when there is none.
HotelId HotelToReset();
void SetHotelToReset(HotelId hotel);

}  // namespace game
