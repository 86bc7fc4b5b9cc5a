#pragma once

#include <functional>
#include <memory>

#include "ui/UiItemBase.h"

namespace game {

#define UI_SCREEN_TYPES(X) X(None, 0) X(Loader, 1) X(Hud, 2) X(Map, 3) X(BuilderHud, 4) X(BuilderLoader, 5)
ENGINE_ENUM(ScreenType, UI_SCREEN_TYPES)

/// A layer that fills the screen below the popups.
class ScreenBase : public UiItemBase {
 public:
  /// The data that a screen is opened with; each kind of screen has its own class for it.
  struct ScreenData {
    virtual ~ScreenData() = default;
  };

  static void Describe(engine::Fields<ScreenBase>& fields) {
    fields.Inherit<UiItemBase>().Add<&ScreenBase::_screenType>("screenType");
  }

  game::ScreenType ScreenType() const { return _screenType; }
  virtual void Initialize(const std::shared_ptr<ScreenData>&) {}
  virtual void Deinitialize() {}

 private:
  game::ScreenType _screenType = game::ScreenType::None;
};

/// The screen that covers the game while something is loaded.
class LoadingScreen : public ScreenBase {
 public:
  /// With `isDownloading` it shows how many bytes of `size` have arrived, as `progress` returns them; otherwise the
  /// stages of loading a hotel.
  virtual void SetLoadingState(bool isDownloading, std::function<std::int64_t()> progress, std::int64_t size) = 0;
};

}  // namespace game
