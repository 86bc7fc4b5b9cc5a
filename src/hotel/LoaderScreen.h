#pragma once

#include "engine/tween/Tween.h"
#include "ui/ScreenBase.h"

namespace game {

class DownloadBarHandler;
class LoaderBarHandler;

/// Covers the game while it starts, while a hotel is opened, and while the player waits for a download.
class LoaderScreen : public LoadingScreen {
 public:
  struct LoaderScreenData : ScreenData {
    bool isImmediate = false;
    std::function<void()> onShown;  // called even when the screen is closed before it has faded in
    std::function<void()> onHidden;
  };

  static void Describe(engine::Fields<LoaderScreen>& fields);

  void Initialize(const std::shared_ptr<ScreenData>& data) override;
  /// Covers the game at once, unless `Initialize` follows in the same frame and fades the screen in.
  void OnShow() override;
  /// Fills the bar, then fades out. Does nothing while it is hidden or hiding.
  void OnHide() override;
  void SetLoadingState(bool isDownloading, std::function<std::int64_t()> progress, std::int64_t size) override;

  /// True until the screen has faded out.
  bool IsShown() const { return _isShown; }

 private:
  engine::Tween FadeTo(float alpha);
  void FadeOut();
  void OnComplete();
  void Shown();

  float _fadeDuration = 0.3f;
  engine::Curve _fadeCurve;
  engine::Ref<LoaderBarHandler> _barHandler;
  engine::Ref<DownloadBarHandler> _downloadBar;

  std::function<void()> _onShown, _onHidden;
  engine::Tween _running;
  bool _isShown = false, _isClosing = false;
  float _alphaBefore = 0;  // at the last `OnShow`: above 0 if the screen was still visible
};

}  // namespace game
