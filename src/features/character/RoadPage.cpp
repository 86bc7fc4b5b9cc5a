/*
 * Draws the levels as a vertical road with the highest at the top, and keeps the view near the
 * player's level. Opening the page builds the stages once, marks the reached ones and jumps to the
 * current one; a level gained while it is open celebrates the new stages and scrolls there
 * smoothly. Every scroll goes through `Scrolled`, which switches off distant stages and decides
 * whether the pointer shows an ability above the window. `_shownLevel` holds the level last drawn,
 * so that a change knows which stages are new.
 */
#include "features/character/RoadPage.h"

#include <algorithm>

#include "engine/App.h"
#include "engine/ui/Interface.h"
#include "engine/ui/Rectangle.h"
#include "features/character/Character.h"
#include "hotel/player/CharacterNotices.h"
#include "ui/PopIn.h"
#include "ui/TextFormat.h"
#include "ui/VfxService.h"

namespace game::character {

namespace {

constexpr float kMargin = 100;            // stages up to this far outside the window are still drawn
constexpr float kBetweenStages = 0.045f;  // seconds, when several are reached at once
constexpr float kFarBelow = 400;          // the pointer skips abilities that lie further below the upper edge
constexpr float kScrollSeconds = 0.5f;

// Counts how often the stat is raised, not by how much; `SumOf` gives the amount. The count
// becomes the number in the stage's name.
int CountOf(const std::vector<PlayerLevelUpgradeInfo>& levels, PlayerStatsType type) {
  std::ptrdiff_t count = 0;
  for (const auto& level : levels) count += std::ranges::count(level.stats, type, &StatInfo::type);
  return static_cast<int>(count);
}

}  // namespace

// --- A level ---

void RoadStage::Describe(engine::Fields<RoadStage>& fields) {
  using T = RoadStage;
  fields.Add<&T::body>("body").Add<&T::icon>("icon").Add<&T::badge>("badge").Add<&T::path>("path");
  fields.Add<&T::level>("level").Add<&T::name>("name").Add<&T::value>("value").Add<&T::check>("check");
  fields.Add<&T::lock>("lock").Add<&T::done>("done").Add<&T::ahead>("ahead");
}

// Index 0 is the upgrade that leads to internal level 1, which the player knows as level 2: hence
// `index + 1` in the queries and `index + 2` on the label.
void RoadStage::Initialize(int index) {
  const PlayerData& data = The<PlayerData>();
  const PlayerLevelUpgradeInfo& upgrade = data.playerLevelUpgradeInfos.at(index);
  _index = index;
  _isAbility = !upgrade.unlockedAbilities.empty();
  level->SetValue(std::to_string(index + 2));
  float amount = 0;
  std::string format;
  if (_isAbility) {
    const PlayerAbilityType type = upgrade.unlockedAbilities[0];
    const PlayerAbilityInfo* info = data.GetAbilityInfo(type);
    const auto counts = CountAbilities(data, index + 1);
    const int* count = counts.Find(type);
    // Without the data for a picture and a name, the stage keeps just its level number.
    if (!info || !count) return;
    // Counts start at 1 and the list at 0. If an ability comes a fourth time but has three
    // entries, the third one is used again.
    const auto& reached = info->statsByLevel.at(std::min<std::size_t>(*count, info->statsByLevel.size()) - 1);
    _picture = reached.icon;
    name->SetValue(reached.name, LocalizedText::NumberParams{*count});
    amount = Stats().GetAbilityValueOnLevel(type, index + 1);
    format = "+" + reached.descriptionFormat;
  } else if (!upgrade.stats.empty()) {
    const PlayerStatsType type = upgrade.stats[0].type;
    const StatsVisualInfo* info = data.GetStatVisualInfo(type);
    if (!info) return;
    _picture = info->mainIcon;
    const auto levels = data.GetUpgradesForLevel(index + 1);
    name->SetValue(info->description, LocalizedText::NumberParams{CountOf(levels, type)});
    // The total that these levels bring together, not the gain of this one alone.
    amount = SumOf(levels, type);
    format = info->descriptionFormat;
  }
  icon->Show(_picture);
  value->text = FormatText(format, {ShowAmount(amount)}).value_or("");
}

void RoadStage::SetCompleted(bool isCompleted) {
  badge->color = isCompleted ? done : ahead;
  path->color = badge->color;
  check->SetActive(isCompleted);
  lock->SetActive(!isCompleted);
}

// The same delay goes to the callback and to the jump, so the colour, the effect and the movement
// start together. Both ignore the time scale, so they run even while the game is paused.
void RoadStage::Celebrate(float delay) {
  engine::CallAfter(*this, delay, [this] {
    SetCompleted(true);
    const auto effect = _isAbility ? VfxType::PlayerUpgradeAbilityStageCompleted : VfxType::PlayerUpgradeStageCompleted;
    The<VfxService>().PlayLocalVfx(effect, badge->GetNode(), engine::vec3(0));
  }).IgnoreTimeScale();
  engine::Sequence jump;
  jump.AppendInterval(delay).Append(engine::ScaleTo(*body, 1.12f, 0.15f)).AppendInterval(0.05f);
  jump.Append(engine::ScaleTo(*body, 1, 0.2f)).IgnoreTimeScale().Link(*this);
}

// --- The road ---

void RoadPage::Describe(engine::Fields<RoadPage>& fields) {
  using T = RoadPage;
  fields.Inherit<TabContent>().Add<&T::statStage>("statStage").Add<&T::abilityStage>("abilityStage");
  fields.Add<&T::scroll>("scroll").Add<&T::stages>("stages").Add<&T::pointer>("pointer");
  fields.Add<&T::pointerIcon>("pointerIcon").Add<&T::pointerLevel>("pointerLevel");
}

void RoadPage::OnCreated() {
  scroll->onScrolled.Add(this, &RoadPage::Scrolled);
  Stats().OnStatsChanged.Add(this, &RoadPage::Stats_OnChanged);
  pointer->onClick.Add({*this, [this] {
                          if (const RoadStage* next = NextAbility()) ScrollTo(*next);
                        }});
}

void RoadPage::OnEnabled() {
  TabContent::OnEnabled();
  // Opening the road counts as having seen the available upgrade, which turns off its alert.
  notices::kWasUpgradeSeen.Set(1);
  if (stages->Children().empty()) {
    const auto& levels = The<PlayerData>().playerLevelUpgradeInfos;
    // Created from the last level to the first, so that the first child is the highest level.
    // `Find` depends on this order.
    for (int i = static_cast<int>(levels.size()) - 1; i >= 0; --i) {
      Create<RoadStage>(levels[i].unlockedAbilities.empty() ? statStage : abilityStage, *stages).Initialize(i);
    }
  }
  // Must be set before the delayed `GoHere`, which scrolls by it. The marks are set again at each
  // opening, as levels may have changed while the page was closed.
  _shownLevel = Stats().Level();
  for (const auto& node : stages->Children()) {
    RoadStage& stage = node->Need<RoadStage>();
    stage.SetCompleted(stage.Level() <= _shownLevel);
  }
  engine::CallAfter(*this, 0, [this] { GoHere(); }).IgnoreTimeScale();
}

/// Scrolls to the player's level; called a moment after the page opens, when it is in its place.
void RoadPage::GoHere() {
  engine::App::Get().interface.LayOutNow(GetNode());
  // At level 0 no stage has been reached, so the view starts at the first one.
  if (const RoadStage* here = Find(std::max(_shownLevel, 1))) scroll->SetOffset(OffsetOf(*here));
  Scrolled();
}

void RoadPage::Stats_OnChanged() {
  // A closed page can skip this, because `OnEnabled` reads the level afresh.
  if (!IsActive()) return;
  const int before = std::exchange(_shownLevel, Stats().Level());
  const RoadStage* here = Find(_shownLevel);
  // If the current stage is out of sight, the celebration waits for the scrolling. Going from
  // level 2 to 5, the stages start at 0.5, 0.545 and 0.59 seconds.
  float delay = here && !IsInSight(here->GetNode()) ? kScrollSeconds : 0;
  for (int level = before + 1; level <= _shownLevel; ++level, delay += kBetweenStages) {
    if (RoadStage* reached = Find(level)) reached->Celebrate(delay);
  }
  if (here) ScrollTo(*here);
  Scrolled();
}

RoadStage* RoadPage::Find(int level) const {
  // With 10 stages, level 10 is child 0 and level 1 is child 9. Level 0 and levels past the end
  // give null, which also ends the loop in `NextAbility`.
  const int index = static_cast<int>(stages->Children().size()) - level;
  const bool isThere = index >= 0 && level > 0;
  return isThere ? stages->Children()[index]->Get<RoadStage>() : nullptr;
}

RoadStage* RoadPage::NextAbility() const {
  for (int level = Stats().Level() + 1; RoadStage* stage = Find(level); ++level) {
    // Climbs from the next level and takes the first ability that isn't too far down. Once the
    // player has scrolled well above one ability, the pointer moves on to a higher one.
    if (stage->IsAbility() && BelowEdge(stage->GetNode()) < kFarBelow) return stage;
  }
  return nullptr;
}

/// How far the middle of a stage lies below the upper edge of the window.
float RoadPage::BelowEdge(const engine::Node& stage) const { return -stage.LocalPosition().y - scroll->Offset(); }

bool RoadPage::IsInSight(const engine::Node& stage) const {
  // Only the middle counts: at y = -900 and offset 700 it lies 200 below the edge, in sight if the
  // window is at least that high.
  const float below = BelowEdge(stage);
  return below >= 0 && below <= scroll->GetNode().Need<engine::Rectangle>().Size().y;
}

/// The scroll offset that puts a stage in the middle of the window.
float RoadPage::OffsetOf(const RoadStage& stage) const {
  const float window = scroll->GetNode().Need<engine::Rectangle>().Size().y;
  // A stage at y = -900 in a window 600 high needs offset 600. Near either end the limits win, and
  // the stage is off the middle.
  return std::clamp(-stage.GetNode().LocalPosition().y - window / 2, 0.0f, scroll->LargestOffset());
}

void RoadPage::ScrollTo(const RoadStage& stage) {
  // Both the player's own scrolling and an earlier tween must end first, or they would compete
  // with the new one for the offset.
  scroll->Stop();
  engine::KillTweensOf(*scroll);
  engine::TweenFloat(scroll->Offset(), OffsetOf(stage), kScrollSeconds,
                     [this](float offset) { scroll->SetOffset(offset); })
      .With(engine::Ease::InOutCubic)
      .IgnoreTimeScale()
      .Link(*scroll);
}

void RoadPage::Scrolled() {
  const float window = scroll->GetNode().Need<engine::Rectangle>().Size().y;
  for (const auto& node : stages->Children()) {
    const float half = node->Need<engine::Rectangle>().Size().y / 2, middle = BelowEdge(*node);
    // Only the body is switched off: the node stays active and keeps its place and size, which
    // these measurements need. For a stage 200 high in a window of 600, the body is on while its
    // middle lies between -200 and 800.
    node->Need<RoadStage>().body->SetActive(middle + half > -kMargin && middle - half < window + kMargin);
  }
  const RoadStage* next = NextAbility();
  // A negative distance means above the window. An ability whose middle is already below the upper
  // edge needs no pointer.
  const bool isAhead = next && BelowEdge(next->GetNode()) < 0;
  pointer->GetNode().SetActive(isAhead);
  if (!isAhead) return;
  pointerIcon->Show(next->Picture());
  pointerLevel->text = next->level->Text().text;
}

}  // namespace game::character
