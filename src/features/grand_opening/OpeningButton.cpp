/*
 * Draws the progress towards the next stage and animates rosettes that fly from a place in the
 * hotel to the HUD. Changes of the event reach Update, which refreshes the button at once, while
 * earned tokens reach Fly. As long as `_areRosettesFlying` is set, Update leaves the bar alone;
 * the last icon to land clears it through CountUp, and the bar then counts to the new number.
 */
#include "features/grand_opening/OpeningButton.h"

#include <algorithm>

#include "core/ServiceLocator.h"
#include "engine/App.h"
#include "engine/camera/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "engine/ui/WorldAnchor.h"
#include "features/grand_opening/Reports.h"
#include "hotel/hud/PeeksOut.h"
#include "ui/Feedback.h"
#include "ui/OpensPopup.h"
#include "ui/PopIn.h"
#include "ui/UIEventTimer.h"

namespace game::grand_opening {

namespace {

constexpr float kBetween = 0.08f, kFlight = 0.7f, kCounting = 0.5f;
constexpr int kMostIcons = 8;

}  // namespace

// --- The bar ---

void TokenBar::Describe(engine::Fields<TokenBar>& fields) {
  fields.Add<&TokenBar::bar>("bar").Add<&TokenBar::amount>("amount").Add<&TokenBar::stage>("stage");
  fields.Add<&TokenBar::ring>("ring");
}

// Takes a fraction while counting and shows it rounded: 3.4 of 10 reads "3/10" and fills 0.34 of
// the bar. A need of 0 means that no stage is left, so the text is empty and the bar full.
void TokenBar::Set(float tokens, int needed) {
  _shown = tokens;
  _needed = needed;
  amount->text = needed > 0 ? fmt::format("{:.0f}/{}", tokens, needed) : "";
  bar->SetValue(needed > 0 ? tokens / static_cast<float>(needed) : 1);
  // Copied from the bar, so it has to come after SetValue.
  if (ring) ring->fillAmount = bar->Value();
}

void TokenBar::Show() {
  _counting.Kill();
  _stage = Event().CurrentStage();
  // Stages count from zero, so the next one is shown as CurrentStage plus 2: at stage 0 it reads
  // "2". The limit keeps the last number once the final stage is open.
  stage->text = std::to_string(std::min(_stage + 2, Event().StageCount()));
  Set(static_cast<float>(Event().TokenCount()), Event().NeededTokens());
}

void TokenBar::CountUp() {
  // `_stage` still holds what Show saw last. With 8 of 10 shown and a stage opened since, the bar
  // runs from 8 to 10, and only then does Show switch to the new stage and its remainder.
  const bool isNewStage = _stage != Event().CurrentStage();
  const int target = isNewStage ? _needed : Event().TokenCount();
  _counting.Kill();
  _counting =
      engine::TweenFloat(_shown, static_cast<float>(target), kCounting, [this](float now) { Set(now, _needed); })
          .IgnoreTimeScale()
          .Link(*this)
          .OnComplete([this, isNewStage] {
            Show();
            if (!isNewStage) return;
            PlaySound(SoundType::reward_switch);
            engine::ScaleTo(*stage->GetNode().Parent(), 1.4f, 0.25f).With(engine::Ease::OutBack).From();
          });
}

// --- The button ---

void OpeningButton::Describe(engine::Fields<OpeningButton>& fields) {
  using T = OpeningButton;
  fields.Add<&T::alert>("alert").Add<&T::time>("time").Add<&T::bar>("bar").Add<&T::rosette>("rosette");
}

void OpeningButton::OnCreated() {
  GetNode().Need<engine::Button>().onClick.Add({*this, [] {
                                                  reports::Opened(Event());
                                                  OpenPopup(PopupType::CascadingAwardsPopup);
                                                }});
  // Without the service there is nothing to listen to, so the button hides before it subscribes.
  if (!ServiceLocator<CascadingAwardsService>::IsRegistered()) return GetNode().SetActive(false);
  Event().OnChanged.Add(this, &OpeningButton::Update);
  Event().OnTokensEarned.Add(this, &OpeningButton::Fly);
  Update();
}

void OpeningButton::Update() {
  GetNode().SetActive(Event().IsOpen());
  alert->SetActive(Event().HasPending());
  if (!Event().IsOpen()) return;
  // starts the timer again when the last chance begins
  time->Need<UIEventTimer>().Initialize([] { return Event().TimeToClose(); });
  if (!_areRosettesFlying) bar->Show();
}

/// Rosettes fly in an arc, one after another. While no hotel is in sight, the bar simply shows the new number.
void OpeningButton::Fly(const CascadingAwardsService::Earned& earned) {
  auto* canvas = GetNode().GetAbove<engine::Canvas>();
  if (!GetNode().IsActive() || !canvas || !engine::WorldCamera()) return;
  _areRosettesFlying = true;
  bar->bar->GetNode().Need<PeeksOut>().Come();
  const engine::vec3 start(engine::PlaceOnCanvas(canvas->GetNode(), earned.from), 0);
  const engine::vec3 target = canvas->GetNode().ToLocal(GetNode().Position());
  // However many are earned, at most 8 icons fly. The eighth waits 7 * 0.08 = 0.56 seconds, then
  // grows for 0.2 and flies for 0.7, so the bar starts counting after about 1.5 seconds.
  const int count = std::min(earned.count, kMostIcons);
  for (int i = 0; i < count; ++i) {
    auto& icon = Create<engine::Image>(rosette, canvas->GetNode()).GetNode();
    icon.SetLocalPosition(start);
    icon.SetLocalScale(0);
    const engine::vec3 above = (start + target) * 0.5f + engine::vec3(0, 260, 0);
    engine::Sequence flight;
    flight.AppendInterval(kBetween * static_cast<float>(i));
    flight.Append(engine::ScaleTo(icon, 1, 0.2f).With(engine::Ease::OutBack));
    // Mixing the two mixes gives a curve that bends towards `above` without touching it: halfway,
    // an icon is 130 units over the straight line, half of the 260.
    flight.Append(engine::TweenFloat(0, 1, kFlight, [&icon, start, above, target](float t) {
                    icon.SetLocalPosition(glm::mix(glm::mix(start, above, t), glm::mix(above, target, t), t));
                  }).With(engine::Ease::InQuad));
    // A flight may outlive the HUD.
    flight.Link(icon).OnComplete([button = engine::Ref(*this), &icon, isLast = i + 1 == count] {
      engine::Destroy(icon);
      PlaySound(SoundType::arrival_points);
      if (isLast && button) button->CountUp();
    });
  }
}

void OpeningButton::CountUp() {
  _areRosettesFlying = false;
  bar->CountUp();
}

}  // namespace game::grand_opening
