#pragma once

#include "engine/scene/Component.h"

namespace engine {
template <class T>
class Fields;
}
namespace game {
class PlayerCharacter;

/// Marks somebody who can use floor zones. Stands on the collider that enters them.
class InteractionWithZone : public engine::Component {
 public:
  static void Describe(engine::Fields<InteractionWithZone>&) {}
  void OnStarted() override;

  bool IsPlayer() const { return static_cast<bool>(_player); }
  /// The player's character that this belongs to, or none.
  PlayerCharacter* Player() const { return _player.Get(); }

  /// While blocked, zones ignore whoever enters. Who stands in one already stays in it.
  bool InteractionIsBlocked() const { return _isBlocked; }
  void BlockInteraction(bool blocked) { _isBlocked = blocked; }

 private:
  engine::Ref<PlayerCharacter> _player;
  bool _isBlocked = false;
};

}  // namespace game
