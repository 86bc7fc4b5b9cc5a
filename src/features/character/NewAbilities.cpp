#include "features/character/NewAbilities.h"

#include <algorithm>

#include "economy/Rewards.h"
#include "features/character/Character.h"
#include "hotel/GameSession.h"
#include "hotel/hud/RewardClaimPopup.h"
#include "hotel/player/PlayerAbility.h"
#include "ui/Feedback.h"
#include "ui/TextFormat.h"

namespace game::character {

namespace {

constexpr float kLookSeconds = 2;      // how long the player sees the effect in the hotel
constexpr float kLevelSeconds = 0.9f;  // how long he sees the new level in the popup

/// Blocks touches while it exists, however the presentation ends.
struct TouchesOff {
  TouchesOff() { The<UIController>().SetAllTouchState(false); }
  ~TouchesOff() {
    if (auto* ui = ServiceLocator<UIController>::Get()) ui->SetAllTouchState(true);
  }
};

std::vector<PlayerAbilityType> AbilitiesBetween(int from, int to) {
  std::vector<PlayerAbilityType> abilities;
  for (const auto& upgrade : The<PlayerData>().GetUpgradesForLevelsRange(from, to - 1)) {
    for (const PlayerAbilityType type : upgrade.unlockedAbilities) {
      if (!std::ranges::count(abilities, type) && Stats().FindAbility(type)) abilities.push_back(type);
    }
  }
  return abilities;
}

/// Only lets the popup of rewards show an ability: the player gets it with a level, not as a reward.
RewardKind Presented(PlayerAbilityType type) {
  return {.picture =
              [type](auto) {
                const PlayerAbilityInfo* info = The<PlayerData>().GetAbilityInfo(type);
                const PlayerAbility* ability = Stats().FindAbility(type);
                return info && ability ? info->statsByLevel.at(ability->Level() - 1).icon : engine::SpriteRef();
              },
          .amount = [](float) { return ""; },
          .description = [](float) { return ""; }};
}

}  // namespace

void RegisterAbilities() {
  for (const engine::EnumEntry& entry : TableOf(PlayerAbilityType()).Entries()) {
    const auto type = static_cast<PlayerAbilityType>(entry.value);
    if (type != PlayerAbilityType::None) RegisterReward(entry.name, Presented(type));
  }
}

std::string DescribeAbility(const PlayerAbilityInfo& ability, int level) {
  float value = 0;
  for (int i = 0; i < level; ++i) value += ability.statsByLevel[i].stats.at(0).value;
  const AbilityInfoByLevel& info = ability.statsByLevel.at(level - 1);
  return LocalizedText::GetLocalizedText(info.description,
                                         FormatText(info.descriptionFormat, {ShowAmount(value)}).value_or(""));
}

engine::Task<> PresentNewAbilities(GameSession&, int levelBefore, int level) {
  const auto abilities = AbilitiesBetween(levelBefore, level);
  if (abilities.empty()) co_return;
  {
    const TouchesOff lock;
    co_await engine::RealSeconds(kLevelSeconds);
    // A popup that is still closing would be put on the stack, and come back after the next one.
    The<UIController>().PopupManager().CloseAll();
    co_await engine::Until([] { return The<UIController>().PopupManager().ActivePopups().empty(); });
  }
  for (const PlayerAbilityType type : abilities) {
    const PlayerAbilityInfo& info = *The<PlayerData>().GetAbilityInfo(type);
    PlayerAbility& ability = *Stats().FindAbility(type);
    ability.SetHidden(true);
    co_await Ask(GrantedRewards{.rewards = {{std::string(engine::ToName(type)), 1}},
                                .titleTextKey = info.statsByLevel[ability.Level() - 1].name,
                                .infoText = DescribeAbility(info, ability.Level())},
                 Opening::InsteadOf);
    const TouchesOff lock;
    PlaySound(SoundType::perk_get);
    Vibrate(HapticType::LightImpact);
    ability.PlayUnlockEffect();
    co_await engine::Seconds(kLookSeconds);
    ability.SetHidden(false);
  }
  Ask(ShowCharacter{.page = Page::Abilities, .isReturn = true}, Opening::InsteadOf);
}

}  // namespace game::character
