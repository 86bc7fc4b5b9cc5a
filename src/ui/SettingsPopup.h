/*
 * Declares the settings popup, which gets the game session through its data object and holds
 * references to the switches, buttons and status texts it works with.
 */
#pragma once

#include "ui/PopupBase.h"
#include "ui/SimpleButton.h"
#include "ui/SwitchableButton.h"

namespace engine {
class Rectangle;
}
namespace startup {
class GameSession;
}

namespace ui {

/// Sound, music, vibration, consent, help, and the ways to the game's pages.
class SettingsPopup : public PopupBase {
 public:
  // Initialize takes it as a plain PopupData pointer, so whoever opens the popup must pass this
  // derived type to supply the session.
  struct SettingsPopupData : PopupData {
    engine::Ref<startup::GameSession> session;
  };

  static void Describe(engine::Fields<SettingsPopup>& fields);
  void OnCreated() override;
  void OnShow() override;
  void Initialize(const std::shared_ptr<PopupData>& data) override;

 private:
  void ShowCloudSaveStatus();
  void ShowConsentButton();
  engine::Task<> SignIn();
  void RevokeConsent();

  engine::Ref<SwitchableButton> _sound, _music, _vibration;
  engine::Ref<engine::Button> _gdprButton, _privacyPolicyButton, _closeButton, _supportButton, _cloudSaveLogin;
  engine::Ref<engine::Node> _cloudSave, _social;
  engine::Ref<LocalizedText> _cloudSaveStatus, _version;
};

}  // namespace ui
