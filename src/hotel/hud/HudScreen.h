#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/ui/Button.h"
#include "hotel/hud/NotificationWithTimer.h"
#include "ui/PopupType.h"
#include "ui/ScreenBase.h"

namespace game {
class Touch2DEvent;
class GameSession;

class TopPanel;

/// The interface over the hotel during play. It only connects its parts; most of them decide by themselves when they
/// are seen. Hides while any popup is open that isn't among `popupsToStayFor`.
class HudScreen : public ScreenBase {
 public:
  struct HudScreenData : ScreenData {
    engine::Ref<GameSession> session;
  };
  struct NotificationByType {
    NotificationType type = NotificationType::None;
    engine::PrefabRef prefab;
    static void Describe(engine::Fields<NotificationByType>& fields);
  };

  static void Describe(engine::Fields<HudScreen>& fields);
  /// Null unless the HUD is the current screen.
  static HudScreen* FindOpen();
  void OnDisabled() override;
  void Initialize(const std::shared_ptr<ScreenData>& data) override;

  /// Shows a notification, or takes it away. `getProgress` returns how much of its time is over, from 0 to 1.
  void UpdateNotificationState(NotificationType type, std::function<float()> getProgress,
                               std::function<engine::TimeSpan()> getTimeFunc, std::function<void()> onClick,
                               bool isShowing);
  bool IsNotificationSet(NotificationType type) const { return FindNotification(type) != nullptr; }
  NotificationWithTimer* FindNotification(NotificationType type) const;
  /// Shows or hides the hand that explains how to steer. The next touch hides it, too.
  void SetFingerTutorialState(bool isEnabled, bool immediate);

  game::TopPanel& TopPanel() const { return *_topPanel; }
  engine::Button& SettingsButton() const { return *_settingsButton; }

 private:
  void PopupManager_OnPopupStateChanged(PopupType type, bool isShown);
  void InputManager_OnTouchDown(const game::Touch2DEvent& touch);
  void Not_OnDeinitialize(NotificationWithTimer& notification);
  bool HidesFrom(PopupType type) const;
  void Fade(bool isVisible);

  engine::Ref<game::TopPanel> _topPanel;
  engine::Ref<engine::Button> _settingsButton;
  engine::Ref<engine::Group> _fingerTutorial;
  engine::Ref<engine::Node> _notificationsRoot;
  std::vector<NotificationByType> _notificationPrefabs;
  std::vector<PopupType> _popupsToStayFor;

  engine::Ref<GameSession> _session;
  std::vector<engine::Ref<NotificationWithTimer>> _activeNotifications;
};

/// Replaces the current screen.
void ShowHud(GameSession& session);

}  // namespace game
