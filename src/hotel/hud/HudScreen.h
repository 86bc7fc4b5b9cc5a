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

/// What lies over the hotel during play. It only wires its pieces; each belongs to its feature, which decides when it
/// is seen. Hides while one of some popups is open.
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
  /// None while another screen is up, or none at all.
  static HudScreen* FindOpen();
  void OnDisabled() override;
  void Initialize(const std::shared_ptr<ScreenData>& data) override;

  /// Shows a notification, or takes it away. `getProgress`: the part of its time that is over.
  void UpdateNotificationState(NotificationType type, std::function<float()> getProgress,
                               std::function<engine::TimeSpan()> getTimeFunc, std::function<void()> onClick,
                               bool isShowing);
  bool IsNotificationSet(NotificationType type) const { return FindNotification(type) != nullptr; }
  NotificationWithTimer* FindNotification(NotificationType type) const;
  /// The hand that shows how to steer; the next touch takes it away.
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

/// In place of the screen that is there.
void ShowHud(GameSession& session);

}  // namespace game
