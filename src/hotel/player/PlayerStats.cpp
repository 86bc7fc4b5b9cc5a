/*
 * Adds up a base value and the modifiers of several sources, and hands the result to the part of
 * the character or hotel that uses it. Adding or removing a modifier recomputes the whole sum and
 * pushes it at once. StatsFabric binds a stat type to its target, a component of the character or
 * a setter of Bills. Without a player or hotel the push does nothing, but the modifiers stay, so a
 * later Apply delivers them.
 */
#include "hotel/player/PlayerStats.h"

#include "hotel/GameSession.h"
#include "hotel/Hotel.h"
#include "hotel/money/Bills.h"
#include "hotel/money/MoneyCollector.h"
#include "hotel/player/CharacterCarryHandler.h"
#include "hotel/player/PlayerCharacter.h"
#include "hotel/player/PlayerCleaningHandler.h"
#include "hotel/player/PlayerMovement.h"

namespace game {

namespace {

/// Acts on the character.
template <void (*push)(PlayerCharacter&, float)>
struct CharacterStat : StatBase {
  using StatBase::StatBase;
  void Push(float value, const IngameInfo& ingame) const override {
    if (ingame.player) push(*ingame.player, value);
  }
};

/// Acts on the money that the hotel earns.
template <void (Bills::*push)(float)>
struct HotelStat : StatBase {
  using StatBase::StatBase;
  void Push(float value, const IngameInfo& ingame) const override {
    if (ingame.session && ingame.session->Hotel) (*ingame.session->Hotel->bills.*push)(value);
  }
};

void PushSpeed(PlayerCharacter& player, float value) { player.movement->SetMaxSpeed(value); }
void PushCleaningSpeed(PlayerCharacter& player, float value) { player.cleaningHandler->SetCleaningSpeed(value); }
void PushCleaningRadius(PlayerCharacter& player, float value) { player.cleaningHandler->SetRadius(value); }
// The cast drops the fraction: 2.9 becomes 2 items.
void PushItems(PlayerCharacter& player, float value) { player.carryHandler->SetMaxItemsCount(static_cast<int>(value)); }
void PushMoneyRadius(PlayerCharacter& player, float value) { player.moneyCollector->SetRadius(value); }

}  // namespace

// Percentages are added together before they scale the base, so they don't compound: base 4 with
// 10 and 15 gives 4 + 25 / 100 * 4 = 5. Item modifiers are plain counts: base 2 with 1 gives 3.
float StatBase::Sum(bool withHidden) const {
  float sum = 0;
  for (const auto& [source, modifiers] : _modifiers) {
    if (modifiers.isHidden && !withHidden) continue;
    for (const Info& info : modifiers.infos) sum += info.value;
  }
  return _base.value + (CountsItems() ? sum : sum / 100 * _base.value);
}

float StatBase::GetAddedValue(bool fullValue) const {
  const float value = Sum(fullValue);
  // For a percentage stat the base is the divisor and must not be 0: 5 / 4 - 1 = 0.25.
  return CountsItems() ? value - _base.value : value / _base.value - 1;
}

void StatBase::AddModifier(Source source, const Info& info, bool hideInUi) {
  Modifiers& modifiers = _modifiers[source];
  modifiers.infos.push_back(info);
  // Hiding is kept per source: one hidden modifier hides all that the source adds to this stat,
  // until the source is removed.
  modifiers.isHidden |= hideInUi;
  Apply();
}

void StatBase::RemoveModifier(Source source) {
  if (_modifiers.Remove(source)) Apply();
}

std::unique_ptr<StatBase> StatsFabric::CreateStat(const StatBase::Info& info) {
  switch (info.type) {
    case PlayerStatsType::Speed: return std::make_unique<CharacterStat<&PushSpeed>>(info);
    case PlayerStatsType::Income: return std::make_unique<HotelStat<&Bills::SetIncomeScaler>>(info);
    case PlayerStatsType::CleaningSpeed: return std::make_unique<CharacterStat<&PushCleaningSpeed>>(info);
    case PlayerStatsType::ItemsInHands: return std::make_unique<CharacterStat<&PushItems>>(info);
    case PlayerStatsType::TipsIncome: return std::make_unique<HotelStat<&Bills::SetTipsScaler>>(info);
    case PlayerStatsType::MoneyCollectRadius: return std::make_unique<CharacterStat<&PushMoneyRadius>>(info);
    case PlayerStatsType::CleaningRadius: return std::make_unique<CharacterStat<&PushCleaningRadius>>(info);
    default: return nullptr;
  }
}

}  // namespace game
