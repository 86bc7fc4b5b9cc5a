#pragma once

#include <memory>

#include "economy/ConditionInfo.h"
#include "engine/task/Task.h"
#include "ui/ExternalLink.h"

namespace game {
struct TessomGameConfig;
}

namespace game::social {

/// The game's pages in social networks, from content/config/SocialNetworksData.json and the remote configuration.
class SocialNetworksData {
 public:
  bool SettingsButtonsEnabled = true, DiscordHudEnabled = true, FacebookHudEnabled = false;
  std::shared_ptr<ConditionInfo> UnlockCondition;  // of the buttons on the HUD
  std::string FacebookUrl, DiscordUrl, FacebookEventUrl, DiscordEventUrl;

  static void Describe(engine::Fields<SocialNetworksData>& fields);
  void OverrideByRemoteConfig(const TessomGameConfig& gameConfig);
  const std::string& UrlOf(ExternalLinkType type, ExternalLinkButtonSource source) const;
};

/// Knows whether the buttons on the HUD are unlocked; once they are, they stay so for the run.
class SocialNetworksService : public engine::Mortal {
 public:
  engine::Event<> OnUnlockStateChange;

  SocialNetworksData data;

  SocialNetworksService();
  bool SocialNetworksUnlocked() const { return _isUnlocked; }

 private:
  engine::Task<> Unlock();

  bool _isUnlocked = false;
};

/// Opens a page and tells the hotel about it. A button on the HUD appears once the player has unlocked it.
class SocialButton : public engine::Component {
 public:
  ExternalLinkType type = ExternalLinkType::None;
  ExternalLinkButtonSource source = ExternalLinkButtonSource::SettingsPopup;

  static void Describe(engine::Fields<SocialButton>& fields);
  void OnCreated() override;

 private:
  void Clicked();
  void ShowIfUnlocked();
};

}  // namespace game::social
