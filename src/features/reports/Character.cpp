/*
 * Turns events about the character into reports for the publisher. HearOfCharacter is the way in;
 * each handler takes one type of event and sends at most one report, with details as JSON, a plain
 * name or bare numbers. The one thing kept between events is the flag kWasUpgradeTold in the
 * preferences, which UpgradeCame sets and UpgradeWasBought clears.
 */
#include "core/Saved.h"
#include "engine/App.h"
#include "engine/prefs/Preferences.h"
#include "features/reports/Telling.h"
#include "hotel/player/CharacterEvents.h"
#include "hotel/player/PlayerService.h"
#include "hotel/player/PlayerStatsController.h"

/// Reports about the player's character: its levels and its clothes.
namespace game::reports {

namespace {

using engine::Json;

/// Whether the upgrade to the next level was reported. The value isn't copied to the player's other devices.
constexpr const char* kWasUpgradeTold = "WasCharacterUpgradeAvailableSent";

engine::Preferences& Store() { return engine::App::Get().preferences; }

/// Rounds to four decimals: a float that becomes a double brings digits that nobody wrote.
double Short(float value) { return engine::RoundHalfEven(value * 1e4) / 1e4; }

std::string ToText(const CharacterUpgradeInfo& info) {
  Json json = {{"level", info.level},
               {"perk", info.perk},
               {"perk_amount", Short(info.perkAmount)},
               {"speed_up", Short(info.speedUp)},
               {"speed", Short(info.speed)},
               {"income_up", Short(info.incomeUp)},
               {"income", Short(info.income)}};
  // Left out when it isn't set, so that a missing key differs from false.
  if (info.isAuto) json["auto"] = *info.isAuto;
  return json.dump();
}

std::string ToText(const SkinUnlockInfo& info) {
  return Json{{"Skin", info.skin}, {"Type", info.type}, {"Source", info.source}}.dump();
}

void PopupOpened(const PlayerUpgradePopupShownEvent& popup) {
  const auto price = The<PlayerService>().StatsController().GetNextUpgradePrice();
  // Without a next price 0 is sent. Halves go to the even number, so 12.5 becomes 12.
  const double value = price ? engine::RoundHalfEven(price->value) : 0;
  Publisher().Track("character_open", {popup.force, static_cast<std::int64_t>(value)}, {""});
}

void UpgradeCame(const OnCharacterUpgradeAvailable& upgrade) {
  // A repeat of the event before the upgrade is bought isn't reported, not even after a restart,
  // since the flag is stored.
  if (Store().GetInt(kWasUpgradeTold) == 1) return;
  Store().SetInt(kWasUpgradeTold, 1);
  Publisher().Track("character_upgrade_available", {}, {ToText(upgrade.upgradeInfo)});
}

void UpgradeWasBought(const OnPlayerLevelUpdatedEvent& upgrade) {
  Publisher().Track("character_upgrade", {}, {ToText(upgrade.upgradeInfo)});
  // Without this the upgrade to the following level would not be reported.
  Store().SetInt(kWasUpgradeTold, 0);
}

void SkinCame(const SkinUnlockPendingEvent& skin) {
  Publisher().Track("skin_available", {}, {ToText(skin.unlockInfo)});
}
void SkinWasTaken(const SkinUnlockedEvent& skin) { Publisher().Track("skin_get", {}, {ToText(skin.unlockInfo)}); }
// Both flags go as numbers, 1 or 0.
void SkinsWereOpened(const SkinsPanelOpenedEvent& page) {
  Publisher().Track("skin_open", {page.forcedOpen, page.hasBought});
}
// The text is the bare name of the skin, not JSON as in the reports about unlocking.
void SkinWasChosen(const SkinSelectedEvent& skin) {
  Publisher().Track("skin_choose", {}, {std::string(engine::ToName(skin.skinType))});
}
void SkinWasPutOn(const SkinAppliedEvent& skin) {
  Publisher().Track("skin_change", {}, {std::string(engine::ToName(skin.skinType))});
}

}  // namespace

void HearOfCharacter(const IEvent& evt) {
  On(evt, PopupOpened);
  On(evt, UpgradeCame);
  On(evt, UpgradeWasBought);
  On(evt, SkinCame);
  On(evt, SkinWasTaken);
  On(evt, SkinsWereOpened);
  On(evt, SkinWasChosen);
  On(evt, SkinWasPutOn);
}

}  // namespace game::reports
