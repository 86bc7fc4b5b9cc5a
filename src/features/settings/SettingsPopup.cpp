/*
 * Fills the settings popup and passes the player's choices on to the services behind it. OnCreated
 * connects the buttons once; Show then reads the current state of sound, vibration, remote config,
 * consent and sign-in into the controls. The popup keeps no copy of that state: after revoking
 * consent or signing in, it asks the kit again and redraws the part concerned.
 */
#include "features/settings/SettingsPopup.h"

#include <array>

#include "core/ServiceLocator.h"
#include "core/Version.h"
#include "economy/balance/TessomGameConfig.h"
#include "engine/base/Log.h"
#include "hotel/Feature.h"
#include "kit/Kit.h"
#include "ui/SoundService.h"

namespace game::settings {

void SettingsPopup::Describe(engine::Fields<SettingsPopup>& fields) {
  using T = SettingsPopup;
  fields.Inherit<PopupBase>().Add<&T::_sound>("sound").Add<&T::_music>("music").Add<&T::_vibration>("vibration");
  fields.Add<&T::_gdprButton>("gdprButton").Add<&T::_privacyPolicyButton>("privacyPolicyButton");
  fields.Add<&T::_supportButton>("supportButton");
  fields.Add<&T::_cloudSave>("cloudSave").Add<&T::_cloudSaveLogin>("cloudSaveLogin");
  fields.Add<&T::_cloudSaveStatus>("cloudSaveStatus").Add<&T::_version>("version");
  fields.Add<&T::_signedIn>("signedIn");
}

void SettingsPopup::OnCreated() {
  PopupBase::OnCreated();
  kit::Publisher& publisher = kit::Kit::Get().publisher;
  _gdprButton->onClick.Add(this, &SettingsPopup::RevokeConsent);
  // The lambda refers to the kit's own publisher, not to the local name, so it stays valid after
  // this method returns.
  _privacyPolicyButton->onClick.Add([&publisher] { publisher.OpenPrivacyPolicy(); });
  _supportButton->onClick.Add([&publisher] { publisher.OpenSupport(); });
  // The click handler can't wait for a coroutine, so the sign-in is detached and updates the popup
  // itself when it is done.
  _cloudSaveLogin->onClick.Add({*this, [this] { SignIn().Detach(); }});
}

void SettingsPopup::Show(const Settings&) {
  _version->SetValue(kit::Kit::Get().publisher.BuildVersion(kVersion));

  // Without the service both switches are left as they are, with no handler from here. The same
  // goes for vibration below.
  if (auto* sounds = ServiceLocator<SoundService>::Get()) {
    _sound->Initialize(sounds->IsSoundEnabled(), [sounds](bool isOn) { sounds->ChangeSoundAvailability(isOn); });
    _music->Initialize(sounds->IsMusicEnabled(), [sounds](bool isOn) { sounds->ChangeMusicAvailability(isOn); });
  }
  if (auto* vibration = ServiceLocator<VibrationService>::Get()) {
    _vibration->Initialize(vibration->IsVibrationEnabled(),
                           [vibration](bool isOn) { vibration->UpdateVibrationState(isOn); });
  }

  const TessomGameConfig& remote = Remote();
  // The remote flags are numbers, and only 1 turns a part on; 0 or another value hides it.
  _cloudSave->SetActive(remote.IsCloudSaveEnabled == 1);
  _supportButton->GetNode().SetActive(remote.IsSupportButtonEnabled == 1);
  ShowConsentButton();
  ShowCloudSaveStatus();
}

/// Consent can be revoked only when it is known that the rules for it apply.
void SettingsPopup::ShowConsentButton() {
  _gdprButton->GetNode().SetActive(kit::Kit::Get().publisher.DoConsentRulesApply().value_or(false));
}

void SettingsPopup::RevokeConsent() {
  kit::Kit::Get().publisher.RevokeConsent();
  // Asks the publisher again, since the answer decides whether the button stays.
  ShowConsentButton();
}

void SettingsPopup::ShowCloudSaveStatus() {
  const bool isSignedIn = kit::Kit::Get().signIn.IsSignedIn();
  // Once signed in, the button can't start another sign-in.
  _cloudSaveLogin->isInteractable = !isSignedIn;
  _signedIn->SetActive(isSignedIn);
  _cloudSaveStatus->SetValue(isSignedIn ? "button_sign_out"_text : "button_sign_in"_text);
}

engine::Task<> SettingsPopup::SignIn() {
  co_await kit::Kit::Get().signIn.Authenticate();
  // Success is read from the sign-in state, not from the awaited call, and the status is refreshed
  // after a failure too.
  engine::LogInfo(kit::Kit::Get().signIn.IsSignedIn() ? "Signed in to the games service" : "Failed to sign in");
  ShowCloudSaveStatus();
}

/// For developers: chooses a language by its number in this list.
static void ChangeLanguage(int number) {
  constexpr std::array kLanguages{"en", "ru", "de", "fr", "es", "it", "pt", "ja", "zh", "ko"};
  // 0 chooses "en" and 9 chooses "ko"; -1 or 10 does nothing.
  if (number < 0 || number >= std::ssize(kLanguages)) return;
  const char* language = kLanguages[static_cast<std::size_t>(number)];
  if (!kit::Kit::Get().texts.SetLanguage(language)) engine::LogInfo("There are no texts in \"{}\"", language);
}

void Register(Feature& feature) {
  RegisterPopup<SettingsPopup>("SettingsPopup", "Popups/Settings");
  feature.ForDevelopers({{"ChangeLanguage", 0, ChangeLanguage}});
}

}  // namespace game::settings
