/*
 * Connects the parts of the HUD to the game session, to touches and to popups. `Initialize` sets
 * up the top panel and subscribes, and `OnDisabled` undoes both. Notifications are cloned from a
 * prefab for their type when asked for, and destroyed when they report their end. Each change of a
 * popup decides anew whether the whole HUD fades in or out.
 */
#include "hotel/hud/HudScreen.h"

#include <algorithm>

#include "core/ServiceLocator.h"
#include "engine/App.h"
#include "engine/ui/Group.h"
#include "hotel/GameSession.h"
#include "hotel/hud/TopPanel.h"
#include "ui/Input2DListener.h"
#include "ui/UIController.h"

namespace game {

void HudScreen::NotificationByType::Describe(engine::Fields<NotificationByType>& fields) {
  fields.Add<&NotificationByType::type>("type").Add<&NotificationByType::prefab>("prefab");
}

void HudScreen::Describe(engine::Fields<HudScreen>& fields) {
  using T = HudScreen;
  fields.Inherit<ScreenBase>().Add<&T::_topPanel>("topPanel").Add<&T::_settingsButton>("settingsButton");
  fields.Add<&T::_fingerTutorial>("fingerTutorial").Add<&T::_notificationsRoot>("notificationsRoot");
  fields.Add<&T::_notificationPrefabs>("notificationPrefabs").Add<&T::_popupsToStayFor>("popupsToStayFor");
}

void HudScreen::Initialize(const std::shared_ptr<ScreenData>& data) {
  // The cast is to a reference, so data of another kind throws `std::bad_cast`.
  _session = dynamic_cast<HudScreenData&>(*data).session;
  _topPanel->Initialize(*_session);
  _topPanel->EnableCurrencyCounters(true);
  _topPanel->EnableStarsBar(true);
  _topPanel->EnableResources();
  SetFingerTutorialState(false, true);
  if (auto* root = ServiceLocator<UIController>::Get()) {
    root->PopupManager().OnPopupStateChanged.Add(this, &HudScreen::PopupManager_OnPopupStateChanged);
    root->InputManager().onTouchDown.Add(this, &HudScreen::InputManager_OnTouchDown);
  }
}

HudScreen* HudScreen::FindOpen() {
  auto* interface = ServiceLocator<UIController>::Get();
  return interface ? dynamic_cast<HudScreen*>(interface->ScreenManager().ActiveScreen().Get()) : nullptr;
}

void HudScreen::OnDisabled() {
  // The controller may be gone by now; then there is nothing to unsubscribe from.
  if (auto* root = ServiceLocator<UIController>::Get()) {
    root->PopupManager().OnPopupStateChanged.Remove(this, &HudScreen::PopupManager_OnPopupStateChanged);
    root->InputManager().onTouchDown.Remove(this, &HudScreen::InputManager_OnTouchDown);
  }
  if (_session && _topPanel) _topPanel->Deinitialize();
}

// --- The finger ---

void HudScreen::SetFingerTutorialState(bool isEnabled, bool immediate) {
  engine::Group& finger = *_fingerTutorial;
  // A fade that still runs would otherwise go on changing the alpha, and its end would switch the
  // node to the older state.
  engine::KillTweensOf(finger);
  // To fade in, the node must be active from the start. To fade out, it stays active until the
  // tween completes.
  if (isEnabled || immediate) finger.GetNode().SetActive(isEnabled);
  const float alpha = isEnabled ? 1.0f : 0.0f;
  if (immediate) {
    finger.alpha = alpha;
    return;
  }
  // Starts from the present alpha, so a fade that is reversed halfway doesn't jump.
  engine::TweenFloat([&finger] { return finger.alpha; }, [&finger](float now) { finger.alpha = now; }, alpha, 0.3f)
      .Link(finger)
      .OnComplete([&finger, isEnabled] { finger.GetNode().SetActive(isEnabled); });
}

void HudScreen::InputManager_OnTouchDown(const game::Touch2DEvent&) { SetFingerTutorialState(false, false); }

// --- Notifications ---

void HudScreen::UpdateNotificationState(NotificationType type, std::function<float()> getProgress,
                                        std::function<engine::TimeSpan()> getTimeFunc, std::function<void()> onClick,
                                        bool isShowing) {
  if (!isShowing) {
    const auto shown = std::ranges::find_if(_activeNotifications, [&](const auto& one) { return one->type == type; });
    // Hiding a notification that isn't shown is allowed and does nothing.
    if (shown == _activeNotifications.end()) return;
    // Copied before the erase, which invalidates the iterator. The list no longer holds the
    // notification when its end is reported.
    const auto notification = *shown;
    _activeNotifications.erase(shown);
    return notification->Deinitialize();
  }
  const auto entry = std::ranges::find(_notificationPrefabs, type, &NotificationByType::type);
  if (entry == _notificationPrefabs.end()) {
    // Each type that is shown needs an entry among the prefabs; a missing one throws here, before
    // anything is created.
    throw std::invalid_argument(fmt::format("Have no this type of notification {}", engine::ToName(type)));
  }
  engine::Assets& assets = engine::App::Get().assets;
  engine::Node& node = assets.Clone(*assets.ReadPrefab(entry->prefab.Key()), *_notificationsRoot);
  // The Vip notification goes before its siblings.
  if (type == NotificationType::Vip) node.SetSiblingIndex(0);
  auto& notification = node.Need<NotificationWithTimer>();
  notification.OnDeinitialize.Add(this, &HudScreen::Not_OnDeinitialize);
  notification.Initialize(std::move(getProgress), std::move(getTimeFunc), std::move(onClick),
                          type == NotificationType::Vip);
  _activeNotifications.push_back(notification);
  // `Not_OnDeinitialize` switches the root off when no children are left, so each new notification
  // switches it on again.
  _notificationsRoot->SetActive(true);
}

void HudScreen::Not_OnDeinitialize(NotificationWithTimer& notification) {
  engine::Destroy(notification.GetNode());
  _notificationsRoot->SetActive(!_notificationsRoot->Children().empty());
}

// Null entries are skipped, so a notification that was destroyed counts as not set.
NotificationWithTimer* HudScreen::FindNotification(NotificationType type) const {
  const auto found =
      std::ranges::find_if(_activeNotifications, [&](const auto& one) { return one && one->type == type; });
  return found == _activeNotifications.end() ? nullptr : found->Get();
}

// --- Popups ---

bool HudScreen::HidesFrom(PopupType type) const {
  return std::ranges::find(_popupsToStayFor, type) == _popupsToStayFor.end();
}

void HudScreen::PopupManager_OnPopupStateChanged(PopupType type, bool isShown) {
  // A popup for which the HUD stays changes nothing, whether it opens or closes.
  if (!HidesFrom(type)) return;
  const PopupManager& popups = The<UIController>().PopupManager();
  const bool isAnotherOpen =
      std::ranges::any_of(popups.ActivePopups(), [&](const auto& one) { return one && HidesFrom(one->PopupType()); });
  // Popups that are still loading count as well. When one closes while the next loads, `isShown`
  // is false but this is true, and the HUD stays hidden.
  const bool isAnotherLoading =
      std::ranges::any_of(popups.PopupsInProgress(), [&](PopupType one) { return HidesFrom(one); });
  Fade(!isShown && !isAnotherOpen && !isAnotherLoading);
}

/// The HUD returns with a delay, so that it doesn't flash up between two popups.
void HudScreen::Fade(bool isVisible) {
  engine::Group& group = *CanvasGroup();
  // Clicks are switched at once, while the alpha follows in 0.1 seconds, so a HUD that is fading
  // out no longer reacts.
  group.isInteractable = isVisible;
  // Also cancels a return that is still waiting: if a popup closes and another opens 0.1 seconds
  // later, the delay of 0.15 seconds hasn't passed and the HUD never shows.
  engine::KillTweensOf(group);
  engine::TweenFloat([&group] { return group.alpha; }, [&group](float alpha) { group.alpha = alpha; }, isVisible, 0.1f)
      .Delay(isVisible ? 0.15f : 0)
      .Link(group);
}

void ShowHud(GameSession& session) {
  const auto hud = std::make_shared<HudScreen::HudScreenData>();
  hud->session = session;
  // The lambda shares ownership of the data, which therefore lives until the screen has been
  // initialized with it.
  const auto open = [hud](ScreenBase& screen) { screen.Initialize(hud); };
  The<UIController>().ScreenManager().Show(ScreenType::Hud, open);
}

}  // namespace game
