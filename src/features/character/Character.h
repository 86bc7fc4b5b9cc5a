#pragma once

#include "core/ServiceLocator.h"
#include "economy/PlayerSkinType.h"
#include "economy/balance/PlayerData.h"
#include "engine/base/Enum.h"
#include "hotel/player/CharacterEvents.h"
#include "hotel/player/PlayerService.h"
#include "hotel/player/PlayerSkinController.h"
#include "hotel/player/PlayerStatsController.h"

/// Where the player sees how far his character has come, buys its next level, and dresses it.
namespace game::character {

#define CHARACTER_PAGES(X) X(None, 0) X(Abilities, 1) X(Skins, 2) X(Road, 3)
ENGINE_ENUM(Page, CHARACTER_PAGES)

/// Opens the popup of the character at this page; `None`: at the page that was open last.
struct ShowCharacter {
  Page page = Page::None;
  bool isReturn = false;  // the player was there a moment ago
};

/// What the player saw last in the popup, for when it comes back from behind another one.
struct LastView {
  Page page = Page::Abilities;
  bool isOpen = false;  // also while the popup waits behind another one
  PlayerSkinType skin = PlayerSkinType::None;
};

inline PlayerStatsController& Stats() { return The<PlayerService>().StatsController(); }
inline PlayerSkinController& Skins() { return The<PlayerService>().SkinController(); }

/// All that these levels add to a stat.
float SumOf(const std::vector<PlayerLevelUpgradeInfo>& levels, PlayerStatsType type);

/// Whether there is an outfit that the player hasn't looked at yet.
bool HasNewOutfit();

/// "20", "0.9": with one decimal unless that is 0.
std::string ShowAmount(float value);

}  // namespace game::character
