/*
 * Shows how far the hotel is on its way to the next level. Game events drive it: earned stars send
 * copies flying to the bar, and an upgrade of the hotel refreshes it directly. The amount in the
 * event sets only how many copies fly; the numbers shown are read from the game's data on each
 * refresh. A refresh needs the session, so the bar must be initialised before it.
 */
#include "hotel/hud/StarsBar.h"

#include "core/GameEventSystem.h"
#include "core/ServiceLocator.h"
#include "economy/balance/HotelsData.h"
#include "economy/progress/GameData.h"
#include "economy/progress/HotelData.h"
#include "engine/App.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/WorldAnchor.h"
#include "hotel/GameSession.h"
#include "hotel/upgrades/StarsAddEvent.h"
#include "hotel/upgrades/UpgradeHotelEvent.h"
#include "ui/Feedback.h"

namespace game {

using engine::vec2;
using engine::vec3;

void StarsBar::Describe(engine::Fields<StarsBar>& fields) {
  fields.Add<&StarsBar::_level>("level").Add<&StarsBar::_amount>("amount").Add<&StarsBar::_hotel>("hotel");
  fields.Add<&StarsBar::_bar>("bar").Add<&StarsBar::_lead>("lead").Add<&StarsBar::_star>("star");
  fields.Add<&StarsBar::_completed>("completed").Add<&StarsBar::_flyingStar>("flyingStar");
}

void StarsBar::Initialize(GameSession& session) {
  // Keeps the listener from being added twice. Another session is accepted only after
  // `Deinitialize`.
  if (_session) return;
  _session = session;
  The<GameEventSystem>().Listener.Add(this, &StarsBar::Events_Listener);
  const auto* hotel = The<HotelsData>().GetHotelInfo(session.hotel);
  if (hotel && _hotel) _hotel->SetValue(hotel->description);
  UpdateBar(true);
}

void StarsBar::Deinitialize() {
  // The exchange makes a second call harmless: it finds null and removes nothing.
  if (std::exchange(_session, nullptr)) The<GameEventSystem>().Listener.Remove(this, &StarsBar::Events_Listener);
}

void StarsBar::SetInteractivity(bool interactable) {
  if (auto* button = GetNode().Get<engine::Button>()) button->isInteractable = interactable;
}

void StarsBar::Events_Listener(const IEvent& evt) {
  if (const auto* added = evt.As<StarsAddEvent>()) CreateStarsFlight(added->amount, added->position);
  if (evt.As<UpgradeHotelEvent>()) UpdateBar(false);
}

// --- Filling ---

void StarsBar::Show(float stars, int target) {
  // The fraction is kept, so that an animation can go on from it, while the text is rounded: 12.6
  // of 20 reads "13 / 20" with the bar at 0.63. `target` must be above zero, which the callers
  // ensure.
  _shownStars = stars;
  _shownTarget = target;
  _amount->text = fmt::format("{:.0f} / {}", stars, target);
  _bar->SetValue(stars / static_cast<float>(target));
}

// The lead runs ahead for 0.3 seconds, and after a pause of 0.1 the bar follows. With `seconds` at
// 0.7 the whole takes 1.1.
void StarsBar::FillTo(engine::Sequence& sequence, int stars, int target, float seconds) {
  const auto share = static_cast<float>(stars) / static_cast<float>(target);
  sequence.Append(
      engine::TweenFloat([this] { return _lead->Value(); }, [this](float now) { _lead->SetValue(now); }, share, 0.3f));
  sequence.AppendInterval(0.1f);
  sequence.Append(engine::TweenFloat([this] { return _shownStars; }, [this, target](float now) { Show(now, target); },
                                     static_cast<float>(stars), seconds));
}

/// When a new level is reached, the bar first fills up, then shows the progress towards the next one. A level counts as
/// reached with its last star, even before it is celebrated.
void StarsBar::UpdateBar(bool isImmediate) {
  const int reached = The<GameData>().GetHotelLevel(_session->hotel, true);
  // Levels count from zero, and the label adds one: with 2 reached and the next one pending,
  // `level` is 3 and the label says 4.
  const int level = _session->IsHotelLevelPending() ? reached + 1 : reached;
  const int target = _session->GetStarsCountForHotelLevel(level), stars = The<HotelData>().startsCount;
  _level->text = std::to_string(level + 1);
  _amount->GetNode().SetActive(target > 0);
  if (_completed) _completed->SetActive(target <= 0);
  // The old animation would otherwise go on writing to the same sliders.
  _filling.Kill();
  if (target <= 0) return _bar->SetValue(1);

  // Puts the bar where the interrupted animation would have ended, so the new one starts from
  // there. Skipped as long as no goal has been shown.
  if (_target > 0) Show(static_cast<float>(_stars), _target);
  const int oldTarget = std::exchange(_target, target);
  _stars = stars;
  if (isImmediate || oldTarget <= 0) {
    Show(static_cast<float>(stars), target);
    return _lead->SetValue(_bar->Value());
  }
  engine::Sequence filling;
  // A changed goal means another level. From 8 of 10 to 12 of 25, the bar fills to 10 of 10, is
  // redrawn as 10 of 25 (0.4) with the lead already at 0.48, and then moves to 12 of 25.
  if (target != oldTarget) {
    FillTo(filling, oldTarget, oldTarget, 0.7f);
    filling.AppendCall([this, target, stars] {
      Show(_shownStars, target);
      _lead->SetValue(static_cast<float>(stars) / static_cast<float>(target));
    });
    filling.Append(engine::TweenFloat([this] { return _shownStars; }, [this, target](float now) { Show(now, target); },
                                      static_cast<float>(stars), 0.3f));
  } else {
    FillTo(filling, stars, target, 0.7f);
  }
  _filling = filling.Link(*this);
}

// --- Flying ---

void StarsBar::CreateStarsFlight(int amount, vec3 spawnPoint) {
  constexpr float kBurstTime = 0.3f;
  const auto* canvas = GetNode().GetAbove<engine::Canvas>();
  // No star would land to refresh the bar, so it is done here.
  if (!canvas || amount <= 0) return UpdateBar(false);
  PlaySound(SoundType::flight_stars_bar);
  engine::App& app = engine::App::Get();
  const auto prefab = app.assets.ReadPrefab(_flyingStar.Key());
  engine::Random& random = app.effectsRandom;
  const vec3 start(engine::PlaceOnCanvas(canvas->GetNode(), spawnPoint), 0);
  // The stars become children of the canvas, so both ends of the flight are given in its local
  // space.
  const vec3 target = canvas->GetNode().ToLocal(_star->Position());
  for (int i = 0; i < amount; ++i) {
    engine::Node& star = app.assets.Clone(*prefab, canvas->GetNode());
    star.SetLocalPosition(start);
    const float size = random.Range(0.9f, 1.1f);
    star.SetLocalScale(size);
    const float angle = random.Range(0.0f, 6.2831853f), radius = random.Range(57.0f, 172.0f);
    const vec3 burst = start + vec3(std::cos(angle), std::sin(angle), 0) * radius;
    // Between 0.2 and 0.4 seconds, so that the stars of one burst don't land all at once.
    const float flight = kBurstTime + random.Range(-0.1f, 0.1f);
    engine::Sequence way;
    way.Append(engine::MoveLocalTo(star, burst, kBurstTime)).Join(engine::ScaleTo(star, size * 2.5f, kBurstTime));
    way.Append(engine::MoveLocalTo(star, target, flight).With(engine::Ease::InQuad));
    way.Join(engine::ScaleTo(star, 0.5f, flight).With(engine::Ease::Linear));
    // One refresh covers the whole amount, so only the star created first triggers it; one per
    // star would restart the animation again and again. The bar may be gone or deinitialised by
    // the time it lands, hence the checks.
    way.Link(star).OnComplete([self = engine::Ref(*this), &star, isFirst = i == 0] {
      engine::Destroy(star);
      if (isFirst && self && self->_session) self->UpdateBar(false);
    });
  }
}

}  // namespace game
