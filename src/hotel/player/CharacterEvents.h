#pragma once

#include <optional>
#include <string>

#include "economy/balance/SkinsConfig.h"

/// News of the character on the hotel's bus, mostly for the reports.
namespace game {

/// A level that was bought, or can be.
struct CharacterUpgradeInfo {
  int level = 0;     // counted from 1
  std::string perk;  // the ability that it unlocks
  float perkAmount = 0;
  float speedUp = 0, speed = 0;  // what it adds, and what there was; percent
  float incomeUp = 0, income = 0;
  std::optional<bool> isAuto;  // several levels at once, for an old save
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
/// It can be claimed.
struct SkinUnlockPendingEvent {
  SkinUnlockInfo unlockInfo;
};

/// The player looks at his character.
struct PlayerUpgradePopupShownEvent {
  bool force = false;  // it came back by itself
};
struct SkinsPanelOpenedEvent {
  bool forcedOpen = false;
  bool hasBought = false;  // in the shop, from which he comes back
};
struct SkinSelectedEvent {
  PlayerSkinType skinType = PlayerSkinType::None;
};
struct SkinAppliedEvent {
  PlayerSkinType skinType = PlayerSkinType::None;
};

}  // namespace game
