#pragma once

#include "economy/balance/PlayerData.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollView.h"
#include "ui/LocalizedText.h"
#include "ui/Tabs.h"

namespace game::character {

/// A level on the road, with what it brings.
class RoadStage : public engine::Component {
 public:
  engine::Ref<engine::Node> body;  // hidden while it is far out of sight
  engine::Ref<engine::Image> icon, badge, path;
  engine::Ref<LocalizedText> level, name;
  engine::Ref<engine::Text> value;
  engine::Ref<engine::Node> check, lock;
  engine::Color done, ahead;

  static void Describe(engine::Fields<RoadStage>& fields);

  /// `index`: of its entry in the table of levels.
  void Initialize(int index);
  bool IsAbility() const { return _isAbility; }
  int Level() const { return _index + 1; }
  engine::SpriteRef Picture() const { return _picture; }
  void SetCompleted(bool isCompleted);
  void Celebrate(float delay);

 private:
  int _index = 0;
  bool _isAbility = false;
  engine::SpriteRef _picture;
};

/// The road: all levels of the character, from the bottom up. A sign at the upper edge leads to the next ability.
class RoadPage : public TabContent {
 public:
  engine::PrefabRef statStage, abilityStage;
  engine::Ref<engine::ScrollView> scroll;
  engine::Ref<engine::Node> stages;
  engine::Ref<engine::Button> pointer;
  engine::Ref<engine::Image> pointerIcon;
  engine::Ref<engine::Text> pointerLevel;

  static void Describe(engine::Fields<RoadPage>& fields);
  void OnCreated() override;
  void OnEnabled() override;
  void UpdateState() override {}

 private:
  void GoHere();
  void Stats_OnChanged();
  void Scrolled();
  void ScrollTo(const RoadStage& stage);
  float OffsetOf(const RoadStage& stage) const;
  RoadStage* Find(int level) const;
  RoadStage* NextAbility() const;
  float BelowEdge(const engine::Node& stage) const;
  bool IsInSight(const engine::Node& stage) const;

  int _shownLevel = 0;
};

}  // namespace game::character
