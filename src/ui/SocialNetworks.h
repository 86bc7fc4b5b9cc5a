#pragma once

#include <memory>

#include "core/ConditionTracker.h"
#include "engine/ui/Button.h"

namespace startup {
class GameSession;
struct TessomGameConfig;
}  // namespace startup

namespace ui {

// clang-format off
#define UI_LINK_SOURCES(X) X(None, 0) X(SettingsPopup, 1) X(HudEventButton, 2)
#define UI_LINK_TYPES(X) X(None, 0) X(Facebook, 1) X(Discord, 2)
// clang-format on
ENGINE_ENUM(ExternalLinkButtonSource, UI_LINK_SOURCES)
ENGINE_ENUM(ExternalLinkType, UI_LINK_TYPES)

/// The player follows a link out of the game.
struct ExternalLinkClickEvent {
  ExternalLinkButtonSource source = ExternalLinkButtonSource::None;
  ExternalLinkType type = ExternalLinkType::None;
};

/// The game's pages in social networks, from content/config/SocialNetworksData.json and the remote configuration.
class SocialNetworksData {
 public:
  bool SettingsButtonsEnabled = true, DiscordHudEnabled = true, FacebookHudEnabled = false;
  std::shared_ptr<core::ConditionInfo> UnlockCondition;  // of the buttons on the HUD
  std::string FacebookUrl, DiscordUrl, FacebookEventUrl, DiscordEventUrl;

  static void Describe(engine::Fields<SocialNetworksData>& fields);
  void OverrideByRemoteConfig(const startup::TessomGameConfig& gameConfig);
  const std::string& UrlOf(ExternalLinkType type, ExternalLinkButtonSource source) const;
};

/// Knows whether the buttons on the HUD are unlocked; once they are, they stay so for the run.
class SocialNetworksService : public engine::Mortal {
 public:
  engine::Event<> OnUnlockStateChange;

  SocialNetworksService(std::shared_ptr<startup::GameData> gameData, startup::HotelsController& hotelsController);
  bool SocialNetworksUnlocked() const { return _isUnlocked; }

 private:
  void Unlock(core::ConditionTracker&);

  bool _isUnlocked = false;
  std::shared_ptr<core::ConditionTracker> _conditionTracker;  // only while they are locked
};

/// Opens a page and tells the hotel about it.
class SocialButton : public engine::Component {
 public:
  ExternalLinkType type = ExternalLinkType::None;
  ExternalLinkButtonSource source = ExternalLinkButtonSource::SettingsPopup;

  static void Describe(engine::Fields<SocialButton>& fields);
  void OnCreated() override;
  /// One on the HUD shows itself as soon as it may.
  void Initialize(startup::GameSession& session);

 private:
  void Clicked();
  void ShowIfUnlocked();

  engine::Ref<startup::GameSession> _session;
};

}  // namespace ui
