#pragma once

#include <vector>

#include "core/HotelId.h"
#include "engine/base/Date.h"
#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

namespace game {

/// The hotels that exist for a season only, from content/config/SpecialHotelsData.json.
struct SpecialHotelsData {
  struct SpecialHotelInfo {
    HotelId id = HotelId::None;
    int timeActive = 0;  // hours that it stays open once started
    static void Describe(engine::Fields<SpecialHotelInfo>& fields);
  };
  std::vector<HotelId> specialHotels;
  std::vector<SpecialHotelInfo> hotelInfo;

  static void Describe(engine::Fields<SpecialHotelsData>& fields);
  bool IsSpecialHotel(HotelId id) const;
  int GetHotelActiveTime(HotelId id) const;
};

/// Remembers which special hotel was started, until when it is open, and which one's end the player has not seen yet.
/// Closing times are in the game's own local time (`Now`).
class SpecialHotelsService : public engine::Mortal {
 public:
  engine::Event<> OnEventEnded;
  engine::Event<> OnEventHotelUnlocked;

  /// Picks up a special hotel that was started earlier; it may have ended since.
  SpecialHotelsService();

  static bool IsSpecialHotelUnlockedRemotely(HotelId id);
  static bool WasHotelStarted(HotelId id);
  static bool IsHotelInProgress(HotelId id);
  static bool IsHotelEndingPending(HotelId id);

  const SpecialHotelsData& Data() const { return _data; }
  HotelId CurrentActiveSpecialHotel() const { return _activeHotel; }
  HotelId SavedPendingEndedHotel() const;
  /// A special hotel that the player may start now; `None` when there is none.
  HotelId FindHotelToStart() const;
  /// The player is in a special hotel.
  bool IsHere() const;
  /// Zero when none is open.
  engine::TimeSpan GetActiveHotelTimeLeft() const;

  /// Opens a special hotel for its `timeActive`. Works only once, and does nothing for other hotels.
  void StartHotel(HotelId id);
  void CompleteActiveHotel();
  /// Call when the player has seen that the hotel has ended.
  void ForgetEndedHotel();

 private:
  void GoOn(HotelId hotel);
  void CheckTime();

  SpecialHotelsData _data;
  HotelId _activeHotel = HotelId::None;
};

}  // namespace game
