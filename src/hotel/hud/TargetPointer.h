#pragma once

#include <functional>
#include <vector>

#include "core/GameEventSystem.h"
#include "engine/assets/Assets.h"
#include "engine/data/Fields.h"

namespace game {

/// What the player has done when he presses the target's button.
struct TargetPointerData {
  bool IsFirstClick = false;  // since this target is there
  bool IsPlayerHasItems = false;
};

/// Somebody in the hotel wants the player's attention, or no longer.
struct UITargetStateChangedEvent {
  engine::Ref<engine::Node> followTarget;
  bool isShown = false;
  engine::SpriteRef sprite;
  bool showOnScreenAlways = false;
  std::function<void(const TargetPointerData&)> clickAction;
};

/// The player has pressed the target's button.
struct PlayerClickToTargetPointerEvent {};

/// All who want the player's attention in the open hotel.
class TargetPointer : public engine::Component {
 public:
  struct Target {
    UITargetStateChangedEvent announced;
    bool wasClicked = false;
  };
  engine::Event<> OnTargetUpdated;

  static void Describe(engine::Fields<TargetPointer>&) {}
  void OnCreated() override;
  void OnUpdate() override;

  /// None when nobody does.
  Target* Newest() { return _targets.empty() ? nullptr : &_targets.back(); }

 private:
  void OnEventFired(const IEvent& evt);

  std::vector<Target> _targets;  // in the order in which they came
};

}  // namespace game
