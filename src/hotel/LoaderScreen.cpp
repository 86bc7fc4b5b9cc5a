/*
 * Fades a covering screen in and out and tells its owner when each is done. `OnShow` comes before
 * `Initialize`: it makes the screen opaque and remembers how visible it was, so that `Initialize`
 * can resume the fade from there. `OnHide` lets the bar run full, then `FadeOut` and `OnComplete`
 * finish the closing. One tween, `_running`, holds whichever step is current, so showing and
 * hiding each kill it first.
 */
#include "hotel/LoaderScreen.h"

#include "engine/ui/Group.h"
#include "hotel/HotelsController.h"
#include "hotel/LoadingBars.h"

namespace game {

namespace {
constexpr float kNearlyFull = 0.95f;
constexpr float kFillTime = 0.2f;
}  // namespace

void LoaderScreen::Describe(engine::Fields<LoaderScreen>& fields) {
  fields.Inherit<ScreenBase>();
  fields.Add<&LoaderScreen::_fadeDuration>("fadeDuration").Add<&LoaderScreen::_fadeCurve>("fadeCurve");
  fields.Add<&LoaderScreen::_barHandler>("barHandler").Add<&LoaderScreen::_downloadBar>("downloadBar");
}

engine::Tween LoaderScreen::FadeTo(float alpha) {
  const auto group = CanvasGroup();
  const auto set = [group](float now) { group->alpha = now; };
  return engine::TweenFloat([group] { return group->alpha; }, set, alpha, _fadeDuration).Link(*this);
}

// --- Coming ---

void LoaderScreen::OnShow() {
  ScreenBase::OnShow();
  _running.Kill();
  _isClosing = false;
  // A hidden screen counts as 0 whatever alpha its group still has, so a fresh fade starts from
  // nothing.
  _alphaBefore = std::exchange(_isShown, true) ? CanvasGroup()->alpha : 0;
  CanvasGroup()->alpha = 1;
}

void LoaderScreen::Initialize(const std::shared_ptr<ScreenData>& data) {
  ScreenBase::Initialize(data);
  const auto& info = dynamic_cast<const LoaderScreenData&>(*data);
  _onShown = info.onShown;
  _onHidden = info.onHidden;
  if (info.isImmediate) return Shown();
  CanvasGroup()->alpha = _alphaBefore;  // not 0 after a download: the screen is still visible
  _running = FadeTo(1).IgnoreTimeScale().OnComplete([this] { Shown(); });
}

void LoaderScreen::Shown() {
  if (const auto call = std::exchange(_onShown, {})) call();
}

void LoaderScreen::SetLoadingState(bool isDownloading, std::function<std::int64_t()> progress, std::int64_t size) {
  _downloadBar->GetNode().SetActive(isDownloading);
  _barHandler->GetNode().SetActive(!isDownloading);
  if (isDownloading) {
    _downloadBar->Initialize(size, std::move(progress));
  } else {
    _barHandler->Initialize([] { return HotelsController::CurrentState; });
  }
}

// --- Going ---

void LoaderScreen::OnHide() {
  if (!_isShown || std::exchange(_isClosing, true)) return;
  _running.Kill();
  // The killed fade would have made this call, so it is made here. `Shown` empties the callback,
  // so a second call does nothing.
  Shown();
  float delay = 0;
  if (_barHandler->GetNode().IsActiveSelf()) {
    // A bar at 0.6 gets 0.2 seconds to fill before the fade; one at 0.97 isn't waited for.
    delay = _barHandler->Percent() < kNearlyFull ? kFillTime : 0;
    _barHandler->ForceFillBar(delay);
  }
  _running = engine::CallAfter(*this, delay, [this] { FadeOut(); }).IgnoreTimeScale();
}

void LoaderScreen::FadeOut() {
  if (_fadeDuration <= 0) return OnComplete();
  _running = FadeTo(0).OnComplete([this] { OnComplete(); });
  if (!_fadeCurve.IsEmpty()) _running.With(_fadeCurve);
}

void LoaderScreen::OnComplete() {
  _isShown = false;
  if (const auto call = std::exchange(_onHidden, {})) call();
  ScreenBase::OnHide();
}

}  // namespace game
