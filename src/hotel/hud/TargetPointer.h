#pragma once

#include <functional>
#include <vector>

#include "core/GameEventSystem.h"
#include "engine/assets/Assets.h"
#include "engine/data/Fields.h"

namespace game {

/// The player's situation when he presses the target's button.
struct TargetPointerData {
  bool IsFirstClick = false;  // the first click since this target appeared
  bool IsPlayerHasItems = false;
};

/// Somebody in the hotel wants the player's attention, or no longer does.
struct UITargetStateChangedEvent {
  engine::Ref<engine::Node> followTarget;
  bool isShown = false;
  engine::SpriteRef sprite;
  bool showOnScreenAlways = false;
  std::function<void(const TargetPointerData&)> clickAction;
};

/// The player has pressed the target's button.
struct PlayerClickToTargetPointerEvent {};

/// Keeps a list of all who want the player's attention in the open hotel.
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

  /// Whoever asked last for attention; null when nobody does.
  Target* Newest() { return _targets.empty() ? nullptr : &_targets.back(); }

 private:
  void OnEventFired(const IEvent& evt);

  std::vector<Target> _targets;  // in the order in which they came
};

}  // namespace game
