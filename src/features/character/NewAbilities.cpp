#include "features/character/NewAbilities.h"

#include <algorithm>

#include "features/character/Character.h"
#include "hotel/GameSession.h"
#include "hotel/hud/RewardClaimPopup.h"
#include "hotel/player/PlayerAbility.h"
#include "ui/Feedback.h"
#include "ui/TextFormat.h"

namespace game::character {

namespace {

constexpr float kLookSeconds = 2;      // at the effect in the hotel
constexpr float kLevelSeconds = 0.9f;  // at the new level in the popup

/// Whatever ends it, the player can touch again.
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

}  // namespace

bool RewardAbility::HasSameType(const RewardBase& other) const {
  const auto* reward = dynamic_cast<const RewardAbility*>(&other);
  return reward && ability != PlayerAbilityType::None && reward->ability == ability;
}

engine::SpriteRef RewardAbility::GetRewardSprite(CurrencyPlacementType) const {
  const PlayerAbilityInfo* info = The<PlayerData>().GetAbilityInfo(ability);
  return info ? info->statsByLevel.at(level - 1).icon : engine::SpriteRef();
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
    // One that is still closing would come back behind the next.
    The<UIController>().PopupManager().CloseAll();
    co_await engine::Until([] { return The<UIController>().PopupManager().ActivePopups().empty(); });
  }
  for (const PlayerAbilityType type : abilities) {
    const PlayerAbilityInfo& info = *The<PlayerData>().GetAbilityInfo(type);
    PlayerAbility& ability = *Stats().FindAbility(type);
    const auto reward = std::make_shared<RewardAbility>(type, ability.Level());
    ability.SetHidden(true);
    co_await Ask(GrantedRewards{.rewardList = {{reward->GetBaseRewardID(), reward}},
                                .titleTextKey = info.statsByLevel[ability.Level() - 1].name,
                                .infoText = DescribeAbility(info, ability.Level())},
                 Opening::InsteadOf);
    const TouchesOff lock;
    PlaySound(SoundType::perk_get);
    Vibrate(HapticType::LightImpact);
    ability.PlayUnlockEffect();
    ability.SetHidden(false);
    co_await engine::Seconds(kLookSeconds);
  }
  Ask(ShowCharacter{Page::Abilities}, Opening::InsteadOf);
}

}  // namespace game::character
