/*
 * Drives two progress bars through a shared base that sets the fill, moves the icon to the tip and
 * changes its picture. The stage bar has no real measure: `OnUpdate` asks a callback for the
 * current stage and creeps toward that stage's end. The download bar asks its callback for the
 * bytes so far and divides them by the total. Neither moves by itself until `Initialize` has
 * supplied the callback.
 */
#include "hotel/LoadingBars.h"

#include <fmt/core.h>

#include "core/NumberFormat.h"
#include "engine/App.h"
#include "engine/ui/Image.h"
#include "engine/ui/Rectangle.h"
#include "ui/LocalizedText.h"
#include "ui/SpriteStateSwitcher.h"

namespace game {

// --- The bar ---

void LoadingBar::Describe(engine::Fields<LoadingBar>& fields) {
  fields.Add<&LoadingBar::_fillImage>("fillImage").Add<&LoadingBar::_movingIcon>("movingIcon");
  fields.Add<&LoadingBar::_cleaner>("cleaner");
}

void LoadingBar::Restart() {
  // A mark left from an earlier run would keep the picture from changing until the new bar had
  // passed it.
  _previousPercent = 0;
  _cleaner->Initialize();
}

void LoadingBar::Show(float share) {
  constexpr float kDistanceToSwitchIcon = 0.025f;
  _fillImage->fillAmount = share;
  const float width = _movingIcon->GetNode().Parent()->Need<engine::Rectangle>().Size().x;
  _movingIcon->SetPosition({share * width, _movingIcon->Position().y});
  if (share - _previousPercent < kDistanceToSwitchIcon) return;
  _previousPercent = share;
  _cleaner->SwitchState();
}

// --- Stages ---

void LoaderBarHandler::Initialize(std::function<LoadState()> getState) {
  _filling.Kill();
  _getState = std::move(getState);
  Restart();
  SetPercent(0);
}

void LoaderBarHandler::SetPercent(float percent) {
  _totalPercent = percent;
  Show(percent);
}

void LoaderBarHandler::OnUpdate() {
  if (!_getState) return;
  constexpr float kSceneEnd = TessomRefPercent + ScenePercent;
  float start = 0, end = 0;  // of the current stage, as shares of the bar
  switch (_getState()) {
    case LoadState::None: break;
    case LoadState::Tessom: end = TessomRefPercent; break;
    case LoadState::SceneLoad: start = TessomRefPercent, end = kSceneEnd; break;
    case LoadState::Init: start = kSceneEnd, end = kSceneEnd + InitPercent; break;
  }
  // Still at 0.2 when `SceneLoad` starts at 0.4, the bar covers 0.4 of its length per second; from
  // there on it covers 0.1 per second, up to 0.95.
  const float secondsForAll = _totalPercent < start ? 2.5f : 10;  // faster while it lags behind the current stage
  const float step = _totalPercent < end ? engine::App::Get().time.delta / secondsForAll : 0;
  SetPercent(_totalPercent + step);
}

void LoaderBarHandler::ForceFillBar(float time) {
  // Without its callback `OnUpdate` returns early, so only the tween moves the bar from here on.
  _getState = {};
  _filling = engine::TweenFloat(_totalPercent, 1, time, [this](float now) { SetPercent(now); });
  _filling.IgnoreTimeScale().Link(*this);
}

// --- Bytes ---

void DownloadBarHandler::Describe(engine::Fields<DownloadBarHandler>& fields) {
  fields.Inherit<LoadingBar>().Add<&DownloadBarHandler::_downloadText>("downloadText");
}

void DownloadBarHandler::Initialize(std::int64_t targetSize, std::function<std::int64_t()> getProgress) {
  _targetValue = targetSize;
  _getProgress = std::move(getProgress);
  Restart();
  UpdateFillBar(0);
}

void DownloadBarHandler::OnUpdate() {
  if (_getProgress) UpdateFillBar(_getProgress());
}

void DownloadBarHandler::UpdateFillBar(std::int64_t currentValue) {
  // The total picks the unit for both numbers. With a total of 1572864 bytes, 1048576 so far reads
  // "1mb" and the total "1.5mb", with `DecimalMark` in place of the point.
  const bool isSmall = _targetValue < 1 << 20;
  const auto amount = [isSmall](std::int64_t bytes) {
    std::string text = fmt::format("{:.1f}", static_cast<float>(bytes) / (isSmall ? 1 << 10 : 1 << 20));
    if (text.ends_with(".0")) {
      text.resize(text.size() - 2);
    } else {
      text.replace(text.size() - 2, 1, DecimalMark());
    }
    return text + (isSmall ? "kb" : "mb");
  };
  // An unknown size gives an empty text and an empty bar, and avoids dividing by zero.
  const bool isSizeKnown = _targetValue > 0;
  _downloadText->SetValue(isSizeKnown ? " " + amount(currentValue) + "/ " + amount(_targetValue) : "");
  Show(isSizeKnown ? static_cast<float>(currentValue) / static_cast<float>(_targetValue) : 0);
}

}  // namespace game
