/*
 * Declares the manager that keeps screens in order. Callers hand Show a type and an action that
 * fills the new screen before it appears; a request that can't be served yet waits its turn.
 * `_activeScreen`, `_loading` and `_screensQueue` together decide whether a screen may be created
 * now.
 */
#pragma once

#include <deque>

#include "engine/assets/Assets.h"
#include "ui/ScreenBase.h"

namespace engine {
class Canvas;
}

namespace game {

/// Shows one screen after another: each closes the last. The loading screen is handled separately.
class ScreenManager : public engine::Component {
 public:
  using OpenAction = engine::Handler<ScreenBase&>;

  struct ScreenByType {
    ScreenType type = ScreenType::None;
    engine::PrefabRef prefab;
    static void Describe(engine::Fields<ScreenByType>& fields);
  };

  // True is raised after the open action and before OnShow, false after the screen's node was
  // passed to Destroy.
  engine::Event<ScreenType, bool> OnScreenStateChanged;

  static void Describe(engine::Fields<ScreenManager>& fields);
  void OnCreated() override;

  void Show(ScreenType type, OpenAction screenOpenAction = {}, bool isOverlay = false);
  void CloseScreen(ScreenType type);
  void CloseLastScreen();

  engine::Ref<LoadingScreen> LoaderScreen() const { return _loaderScreen; }
  engine::Ref<ScreenBase> ActiveScreen() const { return _activeScreen; }
  engine::Ref<engine::Canvas> ScreensCanvas() const { return _canvas; }

  void OnCloseScreen(UiItemBase& item);

 private:
  struct Request {
    ScreenType type;
    OpenAction openAction;
    // Picks `_overlayRoot` instead of `_root` as the parent.
    bool isOverlay;
  };

  void ShowLoader(const OpenAction& screenOpenAction);
  void Create(const Request& request);
  void Opened(ScreenBase& screen, const Request& request);
  void ServeNext();

  engine::Ref<engine::Node> _root, _overlayRoot;
  std::vector<ScreenByType> _screens;
  engine::Ref<LoadingScreen> _loaderScreen;
  engine::Ref<engine::Canvas> _canvas;
  engine::Ref<ScreenBase> _activeScreen;
  ScreenType _loading = ScreenType::None;
  // A close requested for the screen in `_loading`; used up when that load ends.
  bool _closesWhenLoaded = false;
  std::deque<Request> _screensQueue;
};

}  // namespace game
