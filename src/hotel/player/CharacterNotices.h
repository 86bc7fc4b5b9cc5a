#pragma once

#include <string>

#include "engine/App.h"
#include "engine/prefs/Preferences.h"

namespace game {

/// A small number that is saved on this device only: what the player was told here, he wasn't told on his other
/// devices.
struct DeviceNumber {
  const char* key;
  int byDefault = 0;

  int Get() const { return engine::App::Get().preferences.GetInt(key, byDefault); }
  void Set(int value) const {
    if (Get() != value) engine::App::Get().preferences.SetInt(key, value);
  }
};

/// Which reasons for the dot on the character's button the player has already seen.
namespace notices {
inline constexpr DeviceNumber kWasUpgradeSeen{"CharacterButton_WasUpgradeNotificationHidden"};
inline constexpr DeviceNumber kWasEventStarted{"CharacterButton_WasEventStarted"};
inline constexpr DeviceNumber kWasEventSeen{"CharacterButton_WasEventNotificationHidden", 1};
inline constexpr DeviceNumber kLastUpgradesCount{"CharacterButton_PreviousUpgradesCount"};
}  // namespace notices

}  // namespace game
