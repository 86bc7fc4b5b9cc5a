/*
 * Turns the saved level and the balance table into stat modifiers and abilities, and sells further
 * levels for tokens. A purchase goes from the price through the wallet to LevelUp, which stores
 * the level, rebuilds the level modifiers, raises the saved abilities, brings the live ones in
 * line with them, saves, and then tells listeners. The migration target is stored apart from the
 * saved record, and changes the price and size of the next purchase until LevelUp clears it.
 * SetSession connects the stats and abilities to a hotel.
 */
#include "hotel/player/PlayerStatsController.h"

#include <algorithm>

#include "core/GameEventSystem.h"
#include "core/ServiceLocator.h"
#include "economy/Wallet.h"
#include "economy/balance/PlayerData.h"
#include "hotel/GameSession.h"
#include "hotel/Hotel.h"
#include "hotel/player/CharacterEvents.h"
#include "hotel/player/PlayerAbility.h"
#include "hotel/player/PlayerCharacter.h"

namespace game {

namespace {

const Saved<int> kTargetLevel{"TargetMigrationPlayerLevel", -1};
constexpr int kNoTarget = -1;
constexpr float kKeptShare = 0.8f;  // tokens that an old save keeps at most, as a share of the next level's price

float Tokens() { return The<Wallet>().GetValue(Currency::Token); }

// The share is rounded at hundredths of a percent: 0.25 becomes 2500 and then 25.
float ToPercent(float share) { return static_cast<float>(engine::RoundHalfEven(share * 1e4) / 100); }

/// Does nothing unless a hotel is open.
template <class Event>
void Tell(Event event) {
  if (auto* events = ServiceLocator<GameEventSystem>::Get()) events->Emit(std::move(event));
}

}  // namespace

// Stats come first, because a modifier for a stat that doesn't exist is dropped. Abilities are
// learned into the saved record before UpdateAbilities makes objects from it.
PlayerStatsController::PlayerStatsController(const PlayerData& data) : _data(data), _saved(kPlayerSavedStats.Get()) {
  for (const StatBase::Info& info : data.baseStats) {
    if (auto stat = StatsFabric::CreateStat(info)) _currentStats.push_back(std::move(stat));
  }
  LearnAbilities();
  ApplyLevels();
  UpdateAbilities();
}

// Defined here, where PlayerAbility is a complete type, as the unique_ptr members need for
// deletion.
PlayerStatsController::~PlayerStatsController() = default;

void PlayerStatsController::SetSession(GameSession* session) {
  _player = session ? session->Hotel->playerCharacter : nullptr;
  if (session) {
    // Modifiers may have been added while no hotel was open, so each stat is pushed into the new
    // one.
    for (const auto& stat : _currentStats) {
      stat->SetIngameInfo({_player, session});
      stat->Apply();
    }
  }
  for (const auto& ability : _currentAbilities) ability->SetPlayer(_player.Get());
}

// --- Levels ---

bool PlayerStatsController::IsMaxLevel() const { return Level() >= _data.UpgradesCount(); }

std::optional<int> PlayerStatsController::TargetMigrationPlayerLevel() const {
  const int target = kTargetLevel.Get();
  return target > 0 ? std::optional(target) : std::nullopt;
}

int PlayerStatsController::NextUpgradeLevel() const {
  const auto target = TargetMigrationPlayerLevel();
  // The target is a number of levels, the result an index from 0: a target of 3 gives 2.
  return target ? *target - 1 : Level();
}

std::optional<Price> PlayerStatsController::GetNextUpgradePrice() const {
  const auto target = TargetMigrationPlayerLevel();
  return target && !IsMaxLevel() ? MigrationPrice(*target) : _data.GetUpgradePriceForLevel(Level());
}

/// The price of all levels that an old save gets at once. The player keeps the tokens that these levels don't cost, but
/// at most `kKeptShare` of the next level's price, and nothing at the end of the table.
Price PlayerStatsController::MigrationPrice(int target) const {
  const float balance = Tokens();
  const auto next = _data.GetUpgradePriceForLevel(target);
  if (!next || target >= _data.UpgradesCount() - 1) return {Currency::Token, balance};
  float total = 0;
  for (const auto& upgrade : _data.GetUpgradesForLevel(target)) total += upgrade.upgradeCost.value;
  // With 1000 tokens, levels for 300 and a next price of 500, min(700, 400) = 400 are kept and the
  // price is 600. If the levels cost 700, 300 are kept and the price is 700. With only 500 tokens
  // for those 700, `kept` is -200, so the price comes out as the full 700 and CanUpdateLevel
  // refuses it.
  const double kept = std::min(engine::RoundHalfEven(balance - total), engine::RoundHalfEven(kKeptShare * next->value));
  return {Currency::Token, std::max(0.0f, balance - static_cast<float>(kept))};
}

void PlayerStatsController::RecalculateMigrationLevel() {
  const auto target = TargetMigrationPlayerLevel();
  if (!target) return;
  float total = 0;
  int covered = 0;
  // Counts the levels from the first one on that the tokens cover together. Prices of 100, 200 and
  // 400 with 350 tokens reach 100, 300 and 700, so a target of 3 drops to 2. If not even the first
  // is covered, the target is cleared and levels are sold one at a time again.
  for (const auto& upgrade : _data.GetUpgradesForLevel(*target)) {
    total += upgrade.upgradeCost.value;
    if (total > Tokens()) break;
    ++covered;
  }
  if (covered != *target) kTargetLevel.Set(covered > 0 ? covered : kNoTarget);
}

bool PlayerStatsController::CanUpdateLevel() const {
  const auto price = GetNextUpgradePrice();
  return price && Tokens() >= price->value;
}

int PlayerStatsController::GetAvailableUpgradesCount() const {
  float total = 0;
  int count = 0;
  // The price is read without a check because the loop stays below the end of the table. The
  // migration target plays no part in this count.
  for (int level = Level(); level < _data.UpgradesCount(); ++level, ++count) {
    total += _data.GetUpgradePriceForLevel(level)->value;
    if (total > Tokens()) break;
  }
  return count;
}

bool PlayerStatsController::TryUpdateLevel() {
  if (!CanUpdateLevel()) return false;
  // Count and price are both read before LevelUp, which clears the target they depend on.
  const int count = TargetMigrationPlayerLevel().value_or(1);
  const int reached = std::min(Level() + count, _data.UpgradesCount());
  const Price price = *GetNextUpgradePrice();
  // Levels count from 0 but are reported from 1: going from level 4 to 5 is reported as
  // player_upgrade_6. A failed withdrawal leaves the level as it was.
  if (!The<Wallet>().TryWithdraw(price, {.place = fmt::format("player_upgrade_{}", reached + 1)})) return false;
  LevelUp(count);
  return true;
}

void PlayerStatsController::LevelUp(int count) {
  // Must be collected before the level changes, since it describes the next upgrade from the
  // current level, target and bonuses. It is empty at the highest level, and then no level event
  // is sent.
  const auto bought = CollectNextUpgradeInfo(TargetMigrationPlayerLevel().has_value());
  _saved.level = std::clamp(Level() + count, 0, _data.UpgradesCount());
  ApplyLevels();
  LearnAbilities();
  UpdateAbilities();
  // Cleared only after the new level is set, and before the check below, which then asks for the
  // price of a single further level.
  if (kTargetLevel.Get() != kNoTarget) kTargetLevel.Set(kNoTarget);
  kPlayerSavedStats.Set(_saved);
  if (bought) Tell(OnPlayerLevelUpdatedEvent{Level(), *bought});
  OnStatsChanged.Raise();
  if (CanUpdateLevel()) Tell(OnCharacterUpgradeAvailable{*CollectNextUpgradeInfo()});
}

void PlayerStatsController::ResetLevel() {
  _saved = {};
  // Abilities aren't learned again here; that next happens in LevelUp or in the constructor.
  _currentAbilities.clear();
  ApplyLevels();
  kPlayerSavedStats.Set(_saved);
  OnStatsChanged.Raise();
}

void PlayerStatsController::ApplyLevels() {
  // All level modifiers share this object's id, so they can be dropped and rebuilt without
  // doubling, and those of other sources stay.
  RemoveModifier(Id());
  for (const auto& upgrade : _data.GetUpgradesForLevel(Level())) {
    for (const StatInfo& stat : upgrade.stats) AddModifier(stat.type, stat, Id(), false);
  }
}

std::optional<CharacterUpgradeInfo> PlayerStatsController::CollectNextUpgradeInfo(std::optional<bool> isAuto) const {
  const PlayerLevelUpgradeInfo* next = IsMaxLevel() ? nullptr : _data.GetNextUpgradeForLevel(NextUpgradeLevel());
  if (!next) return std::nullopt;
  const int reached = TargetMigrationPlayerLevel().value_or(Level() + 1);
  CharacterUpgradeInfo info;
  // From level 4, `reached` is 5 and the number shown is 6; with a target of 3 it is 4.
  info.level = reached + 1;
  if (!next->unlockedAbilities.empty()) {
    info.perk = engine::ToName(next->unlockedAbilities[0]);
    info.perkAmount = GetAbilityValueOnLevel(next->unlockedAbilities[0], reached);
  }
  // The gain comes from this one table entry, even when several levels are bought at once, while
  // `speed` is the whole visible bonus so far.
  info.speedUp = FirstOf(next->stats, PlayerStatsType::Speed);
  info.speed = ToPercent(GetStatAddedValue(PlayerStatsType::Speed));
  info.incomeUp = FirstOf(next->stats, PlayerStatsType::Income);
  info.income = ToPercent(GetStatAddedValue(PlayerStatsType::Income));
  info.isAuto = isAuto;
  return info;
}

// --- Abilities ---

/// A newer balance table may grant higher abilities than were saved; lower ones are ignored.
void PlayerStatsController::LearnAbilities() {
  // Starts as true when nothing has been saved yet, so that the first run writes a record.
  bool hasChanged = !kPlayerSavedStats.IsSet();
  for (const auto& [type, count] : CountAbilities(_data, Level())) {
    auto known = std::ranges::find(_saved.abilities, type, &AbilitySavedInfo::type);
    // The insertion may move the elements, so `known` is replaced by the iterator that it returns.
    if (known == _saved.abilities.end()) known = _saved.abilities.insert(known, {type, 0});
    if (known->level >= count) continue;
    known->level = count;
    hasChanged = true;
  }
  if (hasChanged) kPlayerSavedStats.Set(_saved);
}

void PlayerStatsController::UpdateAbilities() {
  for (const AbilitySavedInfo& saved : _saved.abilities) {
    const PlayerAbilityInfo* info = _data.GetAbilityInfo(saved.type);
    // A saved level above the table is capped, 5 of 3 becomes 3, and an ability missing from the
    // table is skipped. The saved record keeps its own value.
    const int level = info ? std::min(saved.level, static_cast<int>(info->statsByLevel.size())) : 0;
    if (level < 1) continue;
    if (PlayerAbility* known = FindAbility(saved.type)) {
      if (known->Level() != level) known->SetLevel(level);
    } else if (auto made = PlayerAbility::Create(*info, level, *this)) {
      made->SetPlayer(_player.Get());
      _currentAbilities.push_back(std::move(made));
    }
  }
}

PlayerAbility* PlayerStatsController::FindAbility(PlayerAbilityType type) const {
  const auto found = std::ranges::find(_currentAbilities, type, [](const auto& ability) { return ability->Type(); });
  return found == _currentAbilities.end() ? nullptr : found->get();
}

int PlayerStatsController::GetAbilityLevel(PlayerAbilityType type) const {
  const PlayerAbility* ability = FindAbility(type);
  return ability ? ability->Level() : 0;
}

int PlayerStatsController::GetUnlockedAbilitiesCount() const {
  int count = 0;
  // Adds up levels, not kinds: two abilities at levels 2 and 3 count as 5.
  for (const AbilitySavedInfo& ability : _saved.abilities) count += ability.level;
  return count;
}

float PlayerStatsController::GetAbilityValueOnLevel(PlayerAbilityType type, int playerLevel) const {
  const PlayerAbilityInfo* info = _data.GetAbilityInfo(type);
  const auto counts = CountAbilities(_data, playerLevel);
  const int* count = counts.Find(type);
  if (!info || !count) return 0;
  float sum = 0;
  // Each level adds to those before it: values 5, 5 and 10 at a count of 2 give 10. Only the first
  // stat of a level counts, and `at` throws if a level has none.
  for (int i = 0; i < std::min(*count, static_cast<int>(info->statsByLevel.size())); ++i) {
    sum += info->statsByLevel[i].stats.at(0).value;
  }
  return sum;
}

// --- Stats ---

StatBase* PlayerStatsController::Find(PlayerStatsType type) const {
  const auto found = std::ranges::find(_currentStats, type, [](const auto& stat) { return stat->StatType(); });
  return found == _currentStats.end() ? nullptr : found->get();
}

float PlayerStatsController::GetStatValue(PlayerStatsType type) const {
  const StatBase* stat = Find(type);
  return stat ? stat->GetValue() : 0;
}

float PlayerStatsController::GetStatAddedValue(PlayerStatsType type) const {
  const StatBase* stat = Find(type);
  return stat ? stat->GetAddedValue(false) : 0;
}

void PlayerStatsController::AddModifier(PlayerStatsType type, const StatBase::Info& info, StatBase::Source source,
                                        bool hideInUi) {
  // The stat is chosen by `type`, not by `info.type`.
  if (StatBase* stat = Find(type)) stat->AddModifier(source, info, hideInUi);
}

void PlayerStatsController::RemoveModifier(StatBase::Source source) {
  for (const auto& stat : _currentStats) stat->RemoveModifier(source);
}

void PlayerStatsController::RemoveModifier(PlayerStatsType type, StatBase::Source source) {
  if (StatBase* stat = Find(type)) stat->RemoveModifier(source);
}

}  // namespace game
