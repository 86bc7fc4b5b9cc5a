#pragma once

#include "engine/scene/Component.h"

namespace engine {
template <class T>
class Fields;
}
namespace game {
class PlayerCharacter;

/// Marks a character that can use floor zones. Sits on the node of the collider that enters them.
class InteractionWithZone : public engine::Component {
 public:
  static void Describe(engine::Fields<InteractionWithZone>&) {}
  void OnStarted() override;

  bool IsPlayer() const { return static_cast<bool>(_player); }
  /// The player's character that this belongs to, or none.
  PlayerCharacter* Player() const { return _player.Get(); }

  /// While blocked, zones ignore this character when it enters. A zone that it already stands in keeps it.
  bool InteractionIsBlocked() const { return _isBlocked; }
  void BlockInteraction(bool blocked) { _isBlocked = blocked; }

 private:
  engine::Ref<PlayerCharacter> _player;
  bool _isBlocked = false;
};

}  // namespace game
