/*
 * Decides which links to social networks are shown and where they lead. `SocialNetworksService`
 * reads the unlock condition from a file, lays the remote links and switches over its data, and
 * then waits for the condition. Buttons on the HUD listen for that moment and combine it with
 * their own switch, while the row in the settings looks only at its switch, once, when it is
 * created.
 */
#include "features/social/Social.h"

#include "core/GameEventSystem.h"
#include "economy/balance/TessomGameConfig.h"
#include "engine/App.h"
#include "engine/assets/Assets.h"
#include "engine/base/Log.h"
#include "engine/data/ConfigTypes.h"
#include "engine/data/Records.h"
#include "engine/ui/Button.h"
#include "engine/web/Web.h"
#include "hotel/Feature.h"
#include "hotel/Unlocked.h"

/// The game's pages in social networks: buttons in the settings, and on the HUD once they are unlocked there.
namespace game::social {

namespace {

// The switches arrive as text inside a JSON string; "1" means on, and any other text means off.
struct RemoteConfigData {
  std::string settings, discord_icon, fb_icon;
  static void Describe(engine::Fields<RemoteConfigData>& fields) {
    fields.Add<&RemoteConfigData::settings>("settings").Add<&RemoteConfigData::discord_icon>("discord_icon");
    fields.Add<&RemoteConfigData::fb_icon>("fb_icon");
  }
};

/// A row of links in the settings, which a remote value can hide.
struct SocialRow : engine::Component {
  static void Describe(engine::Fields<SocialRow>&) {}
  void OnCreated() override {
    // Without the service the row is hidden, as there would be no links to open.
    const auto* service = ServiceLocator<SocialNetworksService>::Get();
    GetNode().SetActive(service && service->data.SettingsButtonsEnabled);
  }
};

}  // namespace

void SocialNetworksData::Describe(engine::Fields<SocialNetworksData>& fields) {
  // Only the condition is read from the file. Links and switches come from the defaults in the
  // class and from `OverrideByRemoteConfig`.
  fields.Add<&SocialNetworksData::UnlockCondition>("unlockCondition");
}

void SocialNetworksData::OverrideByRemoteConfig(const TessomGameConfig& gameConfig) {
  FacebookUrl = gameConfig.facebookUrl;
  DiscordUrl = gameConfig.discordUrl;
  FacebookEventUrl = gameConfig.facebookEventUrl;
  DiscordEventUrl = gameConfig.discordEventUrl;
  RemoteConfigData remote;
  // If the text can't be read, the switches keep their values, which by default are on for the
  // settings and Discord and off for Facebook. The links above have been replaced by then.
  if (!engine::FromJson(gameConfig.socialNetworksEnabled, remote)) {
    return engine::LogError("Social networks config data is null");
  }
  SettingsButtonsEnabled = remote.settings == "1";
  DiscordHudEnabled = remote.discord_icon == "1";
  FacebookHudEnabled = remote.fb_icon == "1";
}

const std::string& SocialNetworksData::UrlOf(ExternalLinkType type, ExternalLinkButtonSource source) const {
  const bool isOnHud = source == ExternalLinkButtonSource::HudEventButton;
  if (type == ExternalLinkType::Facebook) return isOnHud ? FacebookEventUrl : FacebookUrl;
  // Any type other than Facebook gets a Discord link, `None` included.
  return isOnHud ? DiscordEventUrl : DiscordUrl;
}

SocialNetworksService::SocialNetworksService() {
  engine::App::Get().assets.Read("SocialNetworksData", data);
  // The data must be read before `Unlock` starts, which takes the condition from it. The wait is
  // detached because a constructor can't be suspended.
  data.OverrideByRemoteConfig(Remote());
  Unlock().Detach();
}

engine::Task<> SocialNetworksService::Unlock() {
  co_await Unlocked(*this, data.UnlockCondition);
  // Set before the event is raised, since `ShowIfUnlocked` reads it from within the event.
  _isUnlocked = true;
  OnUnlockStateChange.Raise();
}

void SocialButton::Describe(engine::Fields<SocialButton>& fields) {
  fields.Add<&SocialButton::type>("type").Add<&SocialButton::source>("source");
}

void SocialButton::OnCreated() {
  GetNode().Need<engine::Button>().onClick.Add(this, &SocialButton::Clicked);
  // Buttons elsewhere don't depend on the unlock condition and need no more than the click.
  if (source != ExternalLinkButtonSource::HudEventButton) return;
  if (!ServiceLocator<SocialNetworksService>::IsRegistered()) return GetNode().SetActive(false);
  The<SocialNetworksService>().OnUnlockStateChange.Add(this, &SocialButton::ShowIfUnlocked);
  // The unlocking is announced once. A button created after that would miss the event, so it also
  // looks at the state right away.
  ShowIfUnlocked();
}

void SocialButton::ShowIfUnlocked() {
  const auto& service = The<SocialNetworksService>();
  const bool isOn =
      type == ExternalLinkType::Facebook ? service.data.FacebookHudEnabled : service.data.DiscordHudEnabled;
  // Both are needed: with Facebook switched off, its button stays hidden even after the unlocking.
  GetNode().SetActive(isOn && service.SocialNetworksUnlocked());
}

void SocialButton::Clicked() {
  The<GameEventSystem>().Emit(ExternalLinkClickEvent{source, type});
  engine::App::Get().web.OpenLink(The<SocialNetworksService>().data.UrlOf(type, source));
}

void Register(Feature& feature) {
  engine::RegisterConfig<SocialNetworksData>("SocialNetworksData");
  engine::RegisterComponent<SocialButton>("SocialButton");
  engine::RegisterComponent<SocialRow>("SocialRow");
  feature.Service<SocialNetworksService>();
}

}  // namespace game::social
