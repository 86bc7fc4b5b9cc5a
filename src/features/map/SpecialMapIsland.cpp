/*
 * Shows the season's island in one of its states, worked out anew from `SpecialHotelsService` on
 * each call of `Initialize`.
 */
#include "features/map/SpecialMapIsland.h"

#include "core/ServiceLocator.h"
#include "hotel/SpecialHotelsService.h"

namespace game::map {

void SpecialMapIsland::Describe(engine::Fields<SpecialMapIsland>& fields) {
  using T = SpecialMapIsland;
  fields.Add<&T::_root>("root").Add<&T::_defaultRoot>("defaultRoot").Add<&T::_timeRoot>("timeRoot");
  fields.Add<&T::_youAreHereRoot>("youAreHereRoot").Add<&T::_timer>("timer");
}

void SpecialMapIsland::Initialize() {
  const auto& special = The<SpecialHotelsService>();
  // A season that has ended still counts as active while its end is pending.
  const bool isActive =
      special.CurrentActiveSpecialHotel() != HotelId::None || special.SavedPendingEndedHotel() != HotelId::None;
  const bool isToStart = special.FindHotelToStart() != HotelId::None;
  // The two roots are opposites. A season that can start but isn't active shows `_root` with
  // neither the timer nor the "here" mark.
  _root->SetActive(isActive || isToStart);
  _defaultRoot->SetActive(!isActive && !isToStart);
  _youAreHereRoot->SetActive(isActive && special.IsHere());
  _timeRoot->SetActive(isActive && !special.IsHere());
  if (_timeRoot->IsActive()) _timer->Initialize([] { return The<SpecialHotelsService>().GetActiveHotelTimeLeft(); });
}

}  // namespace game::map
