/*
 * Keeps the HUD's block for the live event in step with the event and animates each catch.
 * OnCreated subscribes to the shared values and to the event service; from then on Follow shows or
 * hides the block, FollowVisibility fades it and Refresh updates plate and timer. A click goes to
 * Open, which picks a popup by the state of the event. A catch goes to ShowCatch, which builds
 * short-lived nodes on the canvas and destroys them when their animation ends.
 */
#include "features/live_events/EventBlock.h"

#include "core/ServerTimeService.h"
#include "economy/ReactiveData.h"
#include "economy/CurrencyData.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/Text.h"
#include "engine/ui/WorldAnchor.h"
#include "features/live_events/EventPopup.h"
#include "features/live_events/HeartPopup.h"
#include "features/live_events/Invitation.h"
#include "features/live_events/LiveEvents.h"
#include "ui/Feedback.h"
#include "ui/PopIn.h"

namespace game::live_events {

namespace {

constexpr float kSwingEvery = 4;  // seconds from one swing of the emblem to the next, while it has an alert
// Shared by the move and the shrinking of the points, so that both end at the emblem together.
constexpr float kFlight = 0.6f;

}  // namespace

void EventBlock::Describe(engine::Fields<EventBlock>& fields) {
  using T = EventBlock;
  fields.Add<&T::_emblem>("emblem").Add<&T::_plate>("plate").Add<&T::_alert>("alert").Add<&T::_tools>("tools");
  fields.Add<&T::_offers>("offers").Add<&T::_timer>("timer").Add<&T::_timerBack>("timerBack");
  fields.Add<&T::_points>("points").Add<&T::_usedTool>("usedTool").Add<&T::_height>("height");
}

void EventBlock::OnCreated() {
  // Without the service nothing is connected, and the buttons of the block do nothing.
  if (!ServiceLocator<LiveEvents>::IsRegistered()) return;
  for (auto* button : GetNode().GetAllBelow<engine::Button>(true)) button->onClick.Add({*this, [] { Open(); }});
  ReactiveData& shared = The<ReactiveData>();
  _subscriptions.Add(shared.ModularEventInProcess.Subscribe({this, &EventBlock::Follow}));
  _subscriptions.Add(shared.IsEventBlockVisible.Subscribe({this, &EventBlock::FollowVisibility}));
  _subscriptions.Add(Events().hasAlert.Subscribe({*this, [this](bool isReady) { _alert->SetActive(isReady); }}));
  Events().OnChanged.Add(this, &EventBlock::Refresh);
  Events().OnCaught.Add(this, &EventBlock::ShowCatch);
  engine::CallEvery(*this, kSwingEvery, [this] {
    if (!_alert->IsActive()) return;
    engine::Sequence swing;
    // The last angle is 0, so the emblem ends upright. Four turns of 0.12 seconds take 0.48, long
    // before the next swing is due.
    for (const float angle : {4.0f, -4.0f, 3.0f, 0.0f}) {
      swing.Append(engine::TurnTo(_emblem->GetNode(), {0, 0, angle}, 0.12f));
    }
    swing.Link(*this);
  });
}

void EventBlock::Follow(bool isInProcess) {
  GetNode().SetActive(isInProcess);
  // Before the early return, because the offers must also move back up when the event ends.
  MakeRoom(isInProcess);
  if (!isInProcess) return;
  _timer->Initialize([] { return Events().TimeLeft(); });
  Refresh();
}

/// Moves the column of offers, which hangs below the event.
void EventBlock::MakeRoom(bool isHere) const {
  if (!_offers) return;
  float& above = _offers->Need<engine::LayoutGroup>().padding.top;
  // An earlier move may still be running, and two tweens would write the same padding. The new one
  // starts from wherever the old one stopped.
  engine::KillTweensOf(*_offers);
  engine::TweenFloat([&above] { return above; }, [&above](float now) { above = now; }, isHere ? _height : 0, 0.25f)
      .Link(*_offers);
}

void EventBlock::FollowVisibility(bool isVisible) {
  auto& group = GetNode().Need<engine::Group>();
  // Clicks stop or start at once, while the alpha takes 0.3 seconds to follow.
  group.isInteractable = isVisible;
  engine::TweenFloat([&group] { return group.alpha; }, [&group](float alpha) { group.alpha = alpha; }, isVisible, 0.3f)
      .Link(GetNode());
}

void EventBlock::Refresh() {
  _plate->SetActive(Events().HasBegunToPlay());
  // With 59 minutes left this is true, with exactly an hour not yet.
  const bool isLastHour = Events().TimeLeft() < engine::TimeSpan::FromHours(1);
  _timerBack->color = engine::Color::FromHex(isLastHour ? "#B92758" : "#30294D");
}

// The order of the checks matters. A player who has not begun gets the invitation whatever the
// kind; the heart popup opens even when the server time is uncertain; only the hunt, with its
// ranking, needs a certain time. An unknown kind is treated as a hunt.
void EventBlock::Open() {
  if (!Events().IsInProcess()) return;
  const auto kind = Events().Kind();
  if (!Events().HasBegunToPlay()) {
    Ask(Invitation{}, Opening::Once);
  } else if (kind && !kind->IsHunt()) {
    Ask(ShowHearts{}, Opening::Once);
  } else if (!The<ServerTimeService>().IsCertain()) {
    Ask(RankingOffline{}, Opening::Once);
  } else {
    Ask(ShowEvent{}, Opening::Once);
  }
}

// --- A catch ---

/// Creates a prefab on the HUD's canvas, where the screen shows this place of the hotel.
engine::Node& EventBlock::Place(const engine::PrefabRef& prefab, engine::vec3 worldPlace) const {
  // The block must lie below a canvas, and the new node becomes a child of that canvas, not of the
  // block.
  engine::Node& canvas = GetNode().GetAbove<engine::Canvas>()->GetNode();
  engine::Node& made = Create<engine::Rectangle>(prefab, canvas).GetNode();
  made.SetLocalPosition(engine::vec3(engine::PlaceOnCanvas(canvas, worldPlace), 0));
  return made;
}

void EventBlock::ShowCatch(engine::vec3 place) {
  // A hidden block has no emblem to fly to, and without a world camera the place in the hotel
  // cannot be put on the screen.
  if (!GetNode().IsActive() || !engine::WorldCamera()) return;
  engine::Node& points = Place(_points, place);
  if (const auto kind = Events().Kind(); kind && !kind->IsHunt()) {  // in the days of the heart a catch pays tickets
    points.Find("Emblem")->Need<engine::Image>().Show(
        The<CurrencyData>().GetCurrencyIconByPlacement(CurrencyPlacementType::Lottery, kind->victoryPoints));
  }
  points.Find("Count")->Need<engine::Text>().text = "+" + std::to_string(Events().Data().pointsOfCatch);
  engine::Sequence flight;
  // Rises 160 units in 0.3 seconds, then flies for 0.6, so the arrival sound comes after 0.9
  // seconds. The emblem's pulse adds 0.25, and the points are destroyed after 1.15.
  flight.Append(engine::MoveLocalTo(points, points.LocalPosition() + engine::vec3(0, 160, 0), 0.3f));
  // Uses world positions, unlike the step before, because the emblem has a different parent from
  // the points.
  flight.Append(engine::MoveTo(points, _emblem->GetNode().Position(), kFlight).With(engine::Ease::InQuad));
  flight.Join(engine::ScaleTo(points, 0.5f, kFlight));
  flight.AppendCall([] { PlaySound(SoundType::arrival_points); });
  flight.Append(engine::ScaleTo(_emblem->GetNode(), 1.12f, 0.1f));
  flight.Append(engine::ScaleTo(_emblem->GetNode(), 1, 0.15f));
  flight.Link(points).OnComplete([&points] { engine::Destroy(points); });
  // Plays at once, as the sequence above has only been set up so far.
  PlaySound(SoundType::reward_switch);

  engine::Node& tool = Place(_usedTool, place);
  // Below the points: beside them, the tool would look like what the player gains.
  tool.SetLocalPosition(tool.LocalPosition() - engine::vec3(0, 120, 0));
  engine::Sequence use;
  // Slides to the right and slightly down for 0.6 seconds, then shrinks away in 0.25.
  use.Append(engine::MoveLocalTo(tool, tool.LocalPosition() + engine::vec3(110, -40, 0), 0.6f));
  use.Append(engine::ScaleTo(tool, 0, 0.25f));
  use.Link(tool).OnComplete([&tool] { engine::Destroy(tool); });
}

}  // namespace game::live_events
