/*
 * Decides when the links to the game's Facebook and Discord pages are shown and which address each
 * opens. The remote configuration overwrites flags and addresses in the shared data, while a
 * service follows one unlock condition and raises an event once it is met. A button on the HUD
 * combines the service's answer with its own flag. It does so in Initialize and on that event, so
 * flags overwritten later don't reach it by themselves.
 */
#include "ui/SocialNetworks.h"

#include "core/ServiceLocator.h"
#include "engine/App.h"
#include "engine/base/Log.h"
#include "engine/data/Records.h"
#include "engine/web/Web.h"
#include "startup/GameData.h"
#include "startup/GameSession.h"
#include "startup/TessomGameConfig.h"

namespace ui {

namespace {

struct RemoteConfigData {
  std::string settings, discord_icon, fb_icon;
  static void Describe(engine::Fields<RemoteConfigData>& fields) {
    fields.Add<&RemoteConfigData::settings>("settings").Add<&RemoteConfigData::discord_icon>("discord_icon");
    fields.Add<&RemoteConfigData::fb_icon>("fb_icon");
  }
};

}  // namespace

void SocialNetworksData::Describe(engine::Fields<SocialNetworksData>& fields) {
  fields.Add<&SocialNetworksData::UnlockCondition>("unlockCondition");
}

void SocialNetworksData::OverrideByRemoteConfig(const startup::TessomGameConfig& gameConfig) {
  RemoteConfigData remote;
  // Leaves before the first assignment, so the earlier flags and addresses all stay in force.
  if (!engine::FromJson(gameConfig.socialNetworksEnabled, remote)) {
    return engine::LogError("Social networks config data is null");
  }
  // Only the text "1" switches a flag on; "0" or "true" switches it off, even where the default
  // was on.
  SettingsButtonsEnabled = remote.settings == "1";
  DiscordHudEnabled = remote.discord_icon == "1";
  FacebookHudEnabled = remote.fb_icon == "1";
  FacebookUrl = gameConfig.facebookUrl;
  DiscordUrl = gameConfig.discordUrl;
  FacebookEventUrl = gameConfig.facebookEventUrl;
  DiscordEventUrl = gameConfig.discordEventUrl;
}

const std::string& SocialNetworksData::UrlOf(ExternalLinkType type, ExternalLinkButtonSource source) const {
  const bool isOnHud = source == ExternalLinkButtonSource::HudEventButton;
  // Facebook from the settings gives `FacebookUrl`, from the HUD `FacebookEventUrl`. A type other
  // than Facebook, None included, falls through to Discord.
  if (type == ExternalLinkType::Facebook) return isOnHud ? FacebookEventUrl : FacebookUrl;
  return isOnHud ? DiscordEventUrl : DiscordUrl;
}

SocialNetworksService::SocialNetworksService(std::shared_ptr<startup::GameData> gameData,
                                             startup::HotelsController& hotelsController) {
  const auto& condition = gameData->socialNetworksData->UnlockCondition;
  _conditionTracker = core::ConditionTracker::CreateNewTracker(hotelsController, gameData, condition);
  // Without a tracker there is nothing to wait for. No event is raised on this path, so buttons
  // have to ask for the state themselves.
  if (!_conditionTracker || _conditionTracker->IsFulFilled()) {
    _conditionTracker.reset();
    _isUnlocked = true;
  } else {
    _conditionTracker->OnConditionFulFilled.Add(this, &SocialNetworksService::Unlock);
  }
}

void SocialNetworksService::Unlock(core::ConditionTracker&) {
  // Makes a second call harmless, and sets the flag before the event, whose listeners read it.
  if (std::exchange(_isUnlocked, true)) return;
  _conditionTracker->Deinitialize();
  OnUnlockStateChange.Raise();
}

void SocialButton::Describe(engine::Fields<SocialButton>& fields) {
  fields.Add<&SocialButton::type>("type").Add<&SocialButton::source>("source");
}

void SocialButton::OnCreated() { GetNode().Need<engine::Button>().onClick.Add(this, &SocialButton::Clicked); }

void SocialButton::Initialize(startup::GameSession& session) {
  _session = session;
  if (source != ExternalLinkButtonSource::HudEventButton) return;
  if (auto* service = core::ServiceLocator<SocialNetworksService>::Get()) {
    service->OnUnlockStateChange.Add(this, &SocialButton::ShowIfUnlocked);
  }
  // Covers an unlock that happened before this button subscribed.
  ShowIfUnlocked();
}

void SocialButton::ShowIfUnlocked() {
  const auto* service = core::ServiceLocator<SocialNetworksService>::Get();
  const SocialNetworksData& data = *_session->GameData->socialNetworksData;
  const bool isOn = type == ExternalLinkType::Facebook ? data.FacebookHudEnabled : data.DiscordHudEnabled;
  // Without the service a HUD button stays hidden, whatever its flag says.
  GetNode().SetActive(isOn && service && service->SocialNetworksUnlocked());
}

void SocialButton::Clicked() {
  // Needs the session, so Initialize must have run before the first click.
  _session->Events->Emit(ExternalLinkClickEvent{source, type});
  engine::App::Get().web.OpenLink(_session->GameData->socialNetworksData->UrlOf(type, source));
}

}  // namespace ui
