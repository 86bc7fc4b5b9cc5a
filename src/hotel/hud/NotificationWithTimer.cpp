/*
 * Runs a timer tile from two callbacks that are polled on each update: one gives the time for the
 * text, the other the elapsed share, which is turned into the share left for the bar. Initialize
 * stores them and scales the tile in. Deinitialize drops them, so text and bar stand still while
 * the tile shrinks, and raises OnDeinitialize at the end.
 */
#include "hotel/hud/NotificationWithTimer.h"

#include <algorithm>

#include "engine/scene/Node.h"
#include "ui/Feedback.h"
#include "ui/TimeText.h"

namespace game {

void NotificationWithTimer::ColorByFillProgress::Describe(engine::Fields<ColorByFillProgress>& fields) {
  fields.Add<&ColorByFillProgress::color>("color").Add<&ColorByFillProgress::percent>("percent");
}

void NotificationWithTimer::Describe(engine::Fields<NotificationWithTimer>& fields) {
  using T = NotificationWithTimer;
  fields.Add<&T::type>("type").Add<&T::time>("time").Add<&T::progressBar>("progressBar");
  fields.Add<&T::colorSettings>("colorSettings").Add<&T::appearTime>("appearTime");
}

void NotificationWithTimer::OnCreated() {
  // Looks up _onClicked at the time of the click, so one subscription serves every later
  // Initialize.
  GetNode().Need<engine::Button>().onClick.Add({*this, [this] {
                                                  if (_onClicked) _onClicked();
                                                }});
}

void NotificationWithTimer::Initialize(std::function<float()> getProgress,
                                       std::function<engine::TimeSpan()> getTimeFunc, std::function<void()> onClicked,
                                       bool isNeedToPlaySound) {
  _getProgressFunc = std::move(getProgress);
  _onClicked = std::move(onClicked);
  _getTimeFunc = std::move(getTimeFunc);
  OnUpdate();
  GetNode().SetLocalScale(0.0f);
  engine::ScaleTo(GetNode(), 1, appearTime).With(engine::Ease::OutBack);
  if (isNeedToPlaySound) PlaySound(SoundType::appear_new_bonus);
}

void NotificationWithTimer::Deinitialize() {
  _getProgressFunc = {};
  _getTimeFunc = {};
  // A tile that is still growing would otherwise have two tweens setting its scale.
  engine::KillTweensOf(GetNode());
  engine::ScaleTo(GetNode(), 0, appearTime / 2).With(engine::Ease::InQuad).OnComplete([this] {
    OnDeinitialize.Raise(*this);
  });
}

void NotificationWithTimer::OnUpdate() {
  if (_getTimeFunc && time) time->text = ToTimeText(_getTimeFunc());
  if (_getProgressFunc && progressBar) ShowProgress(1 - _getProgressFunc());
}

void NotificationWithTimer::ShowProgress(float left) {
  progressBar->fillAmount = left;
  // The first entry at or below the share left wins, so the order matters: with 0.5 and 0.2, a bar
  // at 0.3 takes the second. At 0.1 none fits, and the colour stays. A running fade is left to end
  // before a later update compares again.
  const auto look = std::ranges::find_if(colorSettings, [&](const auto& entry) { return entry.percent <= left; });
  if (look == colorSettings.end() || _changeColor.IsAlive() || progressBar->color == look->color) return;
  _changeColor = engine::TweenFloat(0, 1, 0.25f, [this, from = progressBar->color, to = look->color](float share) {
    progressBar->color = engine::Mix(from, to, share);
  });
  _changeColor.Link(*this);
}

}  // namespace game
