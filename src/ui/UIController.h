#pragma once

#include "ui/PopupManager.h"
#include "ui/ScreenManager.h"

namespace engine {
class Camera;
class Group;
}  // namespace engine
namespace game {
class Input2DListener;

/// The root of the interface: it lives as long as the game, and everybody reaches popups, screens and touches through
/// it.
class UIController : public engine::Component {
 public:
  bool WasInitialized = false;

  static void Describe(engine::Fields<UIController>& fields);
  void OnCreated() override;
  void OnEnabled() override;

  /// Shows the loading screen. Called once, when the game starts.
  void Initialize();

  /// While disabled, new touches have no effect anywhere. A finger that is already down in the game world keeps
  /// steering, unless `SetGameTouchState` stops it. Calls don't nest: the last one wins.
  void SetAllTouchState(bool areEnabled);
  /// Affects only touches on the game world; the interface still works.
  void SetGameTouchState(bool isEnabled);
  /// While a room is upgraded, only some layers of the interface are drawn, and touches go through the HUD.
  void SetIsUpgrade(bool isUpgrade);

  void ShowFade(float timeShow, std::function<void()> shownAction = {});
  void HideFade(float timeHide, std::function<void()> hideAction = {});

  Input2DListener& InputManager() const { return *_inputManager; }
  game::PopupManager& PopupManager() const { return *_popupManager; }
  game::ScreenManager& ScreenManager() const { return *_screenManager; }
  engine::Camera& UiCamera() const { return *_uiCamera; }

 private:
  void Fade(float alpha, float seconds, std::function<void()> done);

  engine::Ref<Input2DListener> _inputManager;
  engine::Ref<game::PopupManager> _popupManager;
  engine::Ref<game::ScreenManager> _screenManager;
  engine::Ref<engine::Camera> _uiCamera;
  int _upgradeLayerMask = 0, _defaultLayerMask = 0;
  engine::Ref<engine::Node> _touchBlocker;
  engine::Ref<engine::Group> _fade;
};

}  // namespace game
