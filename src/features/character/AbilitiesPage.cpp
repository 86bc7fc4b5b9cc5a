/*
 * Fills the page that shows the character's stats and abilities, with what the next levels will
 * bring. AbilitiesPage creates its chips and rows once and refills them whenever the stats change.
 * The rows are handed out by position after sorting, so a row may show another ability after each
 * update and Show has to set everything anew.
 */
#include "features/character/AbilitiesPage.h"

#include <algorithm>

#include "engine/ui/Group.h"
#include "features/character/Character.h"
#include "features/character/NewAbilities.h"
#include "hotel/player/CharacterNotices.h"
#include "ui/PopIn.h"

namespace game::character {

namespace {

/// What the next purchase of levels adds to a stat, in percent.
float NextGain(PlayerStatsType type) {
  return SumOf(The<PlayerData>().GetUpgradesForLevelsRange(Stats().Level(), Stats().NextUpgradeLevel()), type);
}

}  // namespace

void StatChip::Describe(engine::Fields<StatChip>& fields) {
  fields.Add<&StatChip::icon>("icon").Add<&StatChip::value>("value").Add<&StatChip::gain>("gain");
  fields.Add<&StatChip::name>("name");
}

void StatChip::Show(const StatsVisualInfo& info) {
  icon->Show(info.mainIcon);
  name->SetValue(info.description);
  // The stat is a fraction, so 0.15 is shown as +15%. The gain below is in percent already and
  // isn't multiplied.
  value->text = "+" + ShowAmount(Stats().GetStatAddedValue(info.type) * 100) + "%";
  const float next = NextGain(info.type);
  // Hides the parent, so that whatever surrounds the number goes with it.
  gain->GetNode().Parent()->SetActive(next > 0);
  gain->text = "+" + ShowAmount(next);
}

void AbilityRow::Describe(engine::Fields<AbilityRow>& fields) {
  using T = AbilityRow;
  fields.Add<&T::icon>("icon").Add<&T::name>("name").Add<&T::description>("description").Add<&T::next>("next");
  fields.Add<&T::steps>("steps").Add<&T::known>("known").Add<&T::unknown>("unknown");
}

void AbilityRow::Show(const PlayerAbilityInfo& info) {
  const int level = Stats().GetAbilityLevel(info.ability);
  // An ability not learnt yet shows what its first level will be: levels 0 and 1 both read entry
  // 0, level 3 reads entry 2.
  const AbilityInfoByLevel& shown = info.statsByLevel[std::max(level, 1) - 1];
  icon->Show(shown.icon);
  GetNode().Need<engine::Image>().color = level > 0 ? known : unknown;
  icon->color.a = level > 0 ? 1 : 0.5f;
  name->SetValue(shown.name);
  description->SetValue(DescribeAbility(info, std::max(level, 1)));
  int step = 0;
  for (const auto& mark : steps->Children()) {
    // Marks beyond the ability's highest level are hidden. This has to come before the next line,
    // which advances the step.
    mark->SetActive(step < static_cast<int>(info.statsByLevel.size()));
    mark->Need<engine::Image>().color = engine::Color::FromHex(step++ < level ? "#FFBE3B" : "#DDD2C2");
  }
  // A negative result means that no further level can be unlocked, and the label is hidden. A
  // result of 3 is shown as level 5.
  const int nextAt = The<PlayerData>().GetAbilityUnlockLevel(info.ability, level + 1);
  next->GetNode().SetActive(nextAt >= 0);
  if (nextAt >= 0) next->SetValue("character_level"_text, LocalizedText::NumberParams{nextAt + 2});
}

void AbilitiesPage::Describe(engine::Fields<AbilitiesPage>& fields) {
  using T = AbilitiesPage;
  fields.Inherit<TabContent>().Add<&T::statChip>("statChip").Add<&T::abilityRow>("abilityRow");
  fields.Add<&T::stats>("stats").Add<&T::abilities>("abilities");
}

void AbilitiesPage::OnCreated() {
  Stats().OnStatsChanged.Add({*this, [this] { UpdateState(); }});
}

void AbilitiesPage::OnEnabled() {
  TabContent::OnEnabled();
  // Opening the page is enough to mark the upgrade as seen.
  notices::kWasUpgradeSeen.Set(1);
  PopIn(*abilities);
}

/// Lists the learnt abilities first, then the others by the level that brings them.
void AbilitiesPage::UpdateState() {
  const PlayerData& data = The<PlayerData>();
  // Runs on the first update only; later ones find the children by index and rely on their number
  // staying the same.
  if (stats->Children().empty()) {
    for (std::size_t i = 0; i < data.statsShownInMainUi.size(); ++i) Create<StatChip>(statChip, *stats);
    for (std::size_t i = 0; i < data.abilityInfos.size(); ++i) Create<AbilityRow>(abilityRow, *abilities);
  }
  std::size_t index = 0;
  for (const PlayerStatsType type : data.statsShownInMainUi) {
    StatChip& chip = stats->Children()[index++]->Need<StatChip>();
    // The index has moved on even if a stat has no visual info, so the following chips keep their
    // places.
    if (const StatsVisualInfo* info = data.GetStatVisualInfo(type)) chip.Show(*info);
  }
  std::vector<const PlayerAbilityInfo*> order;
  for (const PlayerAbilityInfo& info : data.abilityInfos) order.push_back(&info);
  std::ranges::sort(order, {}, [&data](const PlayerAbilityInfo* info) {
    const int firstAt = data.GetAbilityUnlockLevel(info->ability, 1);
    // False sorts before true, which puts learnt abilities first. Learnt ones from levels 4 and 7
    // come before an unlearnt one from level 2. The address settles ties, so that equal entries
    // don't swap places between updates.
    return std::tuple(Stats().GetAbilityLevel(info->ability) == 0, firstAt, info);
  });
  index = 0;
  for (const PlayerAbilityInfo* info : order) abilities->Children()[index++]->Need<AbilityRow>().Show(*info);
}

}  // namespace game::character
