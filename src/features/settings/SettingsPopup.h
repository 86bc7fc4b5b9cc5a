/*
 * Declares the popup where the player changes settings. OnCreated connects its buttons, Show
 * refreshes its controls, and the private methods redraw single parts after a change.
 */
#pragma once

#include "ui/Popup.h"
#include "ui/SimpleButton.h"
#include "ui/SwitchableButton.h"

namespace game::settings {

// Carries no data: it only names the popup to Popup<Settings>.
struct Settings {};

/// Sound, music, vibration, consent, help, and links to the game's pages.
class SettingsPopup : public Popup<Settings> {
 public:
  static void Describe(engine::Fields<SettingsPopup>& fields);
  void OnCreated() override;
  void Show(const Settings&) override;

 private:
  void ShowCloudSaveStatus();
  void ShowConsentButton();
  engine::Task<> SignIn();
  void RevokeConsent();

  engine::Ref<SwitchableButton> _sound, _music, _vibration;
  engine::Ref<engine::Button> _gdprButton, _privacyPolicyButton, _supportButton, _cloudSaveLogin;
  engine::Ref<engine::Node> _cloudSave, _signedIn;
  engine::Ref<LocalizedText> _cloudSaveStatus, _version;
};

}  // namespace game::settings
