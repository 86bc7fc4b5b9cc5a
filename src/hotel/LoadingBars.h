#pragma once

#include <cstdint>
#include <functional>

#include "engine/data/Fields.h"
#include "engine/tween/Tween.h"
#include "hotel/LoadState.h"

namespace engine {
class Image;
class Rectangle;
}  // namespace engine
namespace game {
class LocalizedText;
class SpriteStateSwitcher;

/// A progress bar with a cleaner who walks at its tip.
class LoadingBar : public engine::Component {
 public:
  static void Describe(engine::Fields<LoadingBar>& fields);

 protected:
  /// Call when the bar begins anew: the cleaner then starts with his first picture.
  void Restart();
  void Show(float share);

 private:
  engine::Ref<engine::Image> _fillImage;
  engine::Ref<engine::Rectangle> _movingIcon;
  engine::Ref<SpriteStateSwitcher> _cleaner;
  float _previousPercent = 0;  // share at which the cleaner's picture last changed
};

/// Moves slowly through the stages of opening a hotel. Each stage has its share of the bar; at the end of the share,
/// the bar waits for the next stage.
class LoaderBarHandler : public LoadingBar {
 public:
  static constexpr float TessomRefPercent = 0.4f, ScenePercent = 0.55f, InitPercent = 0.05f;

  static void Describe(engine::Fields<LoaderBarHandler>& fields) { fields.Inherit<LoadingBar>(); }
  void OnUpdate() override;

  void Initialize(std::function<LoadState()> getState);
  /// Fills the bar in `time` real seconds, whatever the stage.
  void ForceFillBar(float time);
  float Percent() const { return _totalPercent; }

 private:
  void SetPercent(float percent);

  std::function<LoadState()> _getState;
  engine::Tween _filling;
  float _totalPercent = 0;
};

/// Shows how much of a download is there.
class DownloadBarHandler : public LoadingBar {
 public:
  static void Describe(engine::Fields<DownloadBarHandler>& fields);
  void OnUpdate() override;

  void Initialize(std::int64_t targetSize, std::function<std::int64_t()> getProgress);

 private:
  void UpdateFillBar(std::int64_t currentValue);

  engine::Ref<LocalizedText> _downloadText;
  std::function<std::int64_t()> _getProgress;
  std::int64_t _targetValue = 0;
};

}  // namespace game
