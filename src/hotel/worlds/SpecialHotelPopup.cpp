/*
 * Invites the player to the hotel of the season or tells him that its time is over. `Show` reads
 * the state from the service, sets the texts and stores the destination in `_target`; the button
 * then closes the popup with that destination as the answer.
 */
#include "hotel/worlds/SpecialHotelPopup.h"

#include <algorithm>
#include <ranges>

#include "core/ServiceLocator.h"
#include "economy/progress/GameData.h"
#include "hotel/SpecialHotelsService.h"
#include "kit/Kit.h"

namespace game {

namespace {

/// The time starts to run at the first visit; until then, all of it is left.
engine::TimeSpan TimeLeft(HotelId toStart) {
  const auto& special = The<SpecialHotelsService>();
  if (toStart == HotelId::None) return special.GetActiveHotelTimeLeft();
  return engine::TimeSpan::FromHours(special.Data().GetHotelActiveTime(toStart));
}

/// The newest hotel that isn't seasonal, since most players have come from there.
HotelId FindWayBack() {
  const auto stays = [](HotelId hotel) { return !The<SpecialHotelsService>().Data().IsSpecialHotel(hotel); };
  const auto& hotels = The<GameData>().GetUnlockedHotels();
  // The list is searched from its end, where the newest hotels are. If it holds seasonal hotels
  // only, the first hotel is the way back.
  const auto newest = std::ranges::find_if(hotels | std::views::reverse, stays);
  return newest == hotels.rend() ? HotelId::Hotel_1 : *newest;
}

void Report(const char* event, const SpecialHotelVisit& visit) {
  kit::Kit::Get().publisher.Track(event, {0, 0}, {visit.comesByItself ? "force" : "hand"});
}

}  // namespace

void SpecialHotelPopup::Describe(engine::Fields<SpecialHotelPopup>& fields) {
  using T = SpecialHotelPopup;
  fields.Inherit<PopupBase>().Add<&T::_goButton>("goButton");
  fields.Add<&T::_timeRoot>("timeRoot")
      .Add<&T::_timer>("timer")
      .Add<&T::_message>("message")
      .Add<&T::_goLabel>("goLabel");
}

void SpecialHotelPopup::OnCreated() {
  PopupBase::OnCreated();
  _goButton->onClick.Add({*this, [this] { Go(); }});
}

void SpecialHotelPopup::Show(const SpecialHotelVisit& visit) {
  Report("event_screen_opened", visit);
  auto& special = The<SpecialHotelsService>();
  // An end that the player hasn't been told of comes first, even if another hotel could be
  // started.
  const bool hasEnded = special.SavedPendingEndedHotel() != HotelId::None;
  const HotelId toStart = special.FindHotelToStart();
  const bool isOpen = !hasEnded && (special.CurrentActiveSpecialHotel() != HotelId::None || toStart != HotelId::None);
  _timeRoot->SetActive(isOpen);
  if (isOpen) {
    // The timer calls this after `Show` has returned, so `toStart` is captured by value.
    _timer->Initialize([toStart] { return TimeLeft(toStart); });
    _target = toStart != HotelId::None ? toStart : special.CurrentActiveSpecialHotel();
    _message->SetValue("halloween_popup_invitation"_text);
    return _goLabel->SetValue("button_go"_text);
  }
  _message->SetValue("halloween_popup_time_out"_text);
  // Only a player who is inside the ended hotel has to be sent away. For others `_target` is
  // `None`, and the button merely closes the popup.
  const bool mustLeave = hasEnded && special.IsHere();
  _target = mustLeave ? FindWayBack() : HotelId::None;
  _goLabel->SetValue(mustLeave ? "halloween_popup_quit"_text : "button_ok"_text);
  // The news has been told now, so the next popup won't find it pending.
  if (hasEnded) special.ForgetEndedHotel();
}

void SpecialHotelPopup::Go() {
  // Closing with `None` is no trip and isn't reported.
  if (_target != HotelId::None) Report("event_hotel_go", Asked());
  CloseWith(_target);
}

}  // namespace game
