#pragma once

#include "economy/balance/PlayerData.h"
#include "engine/ui/Image.h"
#include "ui/LocalizedText.h"
#include "ui/Tabs.h"

namespace game::character {

/// One stat of the character: what it has by now, and what the next level adds.
class StatChip : public engine::Component {
 public:
  engine::Ref<engine::Image> icon;
  engine::Ref<engine::Text> value, gain;
  engine::Ref<LocalizedText> name;

  static void Describe(engine::Fields<StatChip>& fields);
  void Show(const StatsVisualInfo& info);
};

/// An ability: how good it is, or which level brings it.
class AbilityRow : public engine::Component {
 public:
  engine::Ref<engine::Image> icon;
  engine::Ref<LocalizedText> name, description, next;
  engine::Ref<engine::Node> steps;  // one mark for each level
  engine::Color known, unknown;

  static void Describe(engine::Fields<AbilityRow>& fields);
  void Show(const PlayerAbilityInfo& info);
};

class AbilitiesPage : public TabContent {
 public:
  engine::PrefabRef statChip, abilityRow;
  engine::Ref<engine::Node> stats, abilities;

  static void Describe(engine::Fields<AbilitiesPage>& fields);
  void OnCreated() override;
  void OnEnabled() override;
  void UpdateState() override;
};

}  // namespace game::character
