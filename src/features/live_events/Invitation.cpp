/*
 * Runs two small popups that count down to the end of the event. The invitation also lets its
 * creatures slide in, and closes by its button or when the time is up. The offline notice closes
 * by its button and merely shows the time.
 */
#include "features/live_events/Invitation.h"

#include "engine/tween/Tween.h"
#include "features/live_events/LiveEvents.h"

namespace game::live_events {

void InvitationPopup::Describe(engine::Fields<InvitationPopup>& fields) {
  using T = InvitationPopup;
  fields.Inherit<PopupBase>().Add<&T::_timer>("timer").Add<&T::_go>("go").Add<&T::_creature>("creature");
  fields.Add<&T::_left>("left").Add<&T::_right>("right");
}

void InvitationPopup::OnCreated() {
  PopupBase::OnCreated();
  _go->onClick.Add({*this, [this] { Close(); }});
}

void InvitationPopup::Show(const Invitation&) {
  _timer->Initialize([] { return Events().TimeLeft(); });
  _timer->SetTimerCompleteAction([this] { Close(); });
  LetIn(*_left, -900, 0);
  LetIn(*_right, 900, 0.08f);
  LetIn(*_creature, -1100, 0.16f);
}

void InvitationPopup::LetIn(engine::Node& creature, float from, float delay) {
  // The node must stand at its final place when this is called: the place is read first, then the
  // node is shifted and tweened back. With `from` -900, a node at x 100 starts at -800 and returns
  // to 100.
  const engine::vec3 place = creature.LocalPosition();
  creature.SetLocalPosition(place + engine::vec3(from, 0, 0));
  engine::MoveLocalTo(creature, place, 0.5f).Delay(delay).With(engine::Ease::OutBack);
}

// --- Without a connection ---

void OfflinePopup::Describe(engine::Fields<OfflinePopup>& fields) {
  fields.Inherit<PopupBase>().Add<&OfflinePopup::_timer>("timer").Add<&OfflinePopup::_ok>("ok");
}

void OfflinePopup::OnCreated() {
  PopupBase::OnCreated();
  _ok->onClick.Add({*this, [this] { Close(); }});
}

void OfflinePopup::Show(const RankingOffline&) {
  _timer->Initialize([] { return Events().TimeLeft(); });
}

}  // namespace game::live_events
