#pragma once

#include <optional>
#include <string>

#include "economy/balance/SkinsConfig.h"

/// Events about the player's character, sent on the hotel's event bus; mostly for the reports.
namespace game {

/// A level that was bought, or can be.
struct CharacterUpgradeInfo {
  int level = 0;     // counted from 1
  std::string perk;  // the ability that it unlocks
  float perkAmount = 0;
  float speedUp = 0, speed = 0;  // the bonus that the level adds, and the bonus before it; percent
  float incomeUp = 0, income = 0;
  std::optional<bool> isAuto;  // true: an old save gets several levels at once
};

struct OnPlayerLevelUpdatedEvent {
  int newlevel = 0;  // counted from 0
  CharacterUpgradeInfo upgradeInfo;
};

/// The next level can be paid.
struct OnCharacterUpgradeAvailable {
  CharacterUpgradeInfo upgradeInfo;
};

struct SkinUnlockInfo {
  std::string skin;
  std::string type;    // how it is obtained
  std::string source;  // what granted it

  SkinUnlockInfo(const CharacterSkinData& data, std::string context)
      : skin(engine::ToName(data.skinType)), type(engine::ToName(data.unlockType)), source(std::move(context)) {}
};
struct SkinUnlockedEvent {
  SkinUnlockInfo unlockInfo;
};
/// The player has reached a skin of the battle pass, but can't take it before he buys its track.
struct SkinUnlockPendingEvent {
  SkinUnlockInfo unlockInfo;
};

/// The player looks at his character.
struct PlayerUpgradePopupShownEvent {
  bool force = false;  // the popup reopened by itself
};
struct SkinsPanelOpenedEvent {
  bool forcedOpen = false;  // the popup opened on this page
  bool hasBought = false;   // he comes back from buying a skin for real money
};
struct SkinSelectedEvent {
  PlayerSkinType skinType = PlayerSkinType::None;
};
struct SkinAppliedEvent {
  PlayerSkinType skinType = PlayerSkinType::None;
};

}  // namespace game
