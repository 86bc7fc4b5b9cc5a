#pragma once

#include <vector>

#include "economy/TransportType.h"
#include "engine/data/Fields.h"
#include "engine/scene/Node.h"
#include "hotel/player/PlayerAnimator.h"
#include "ui/SoundType.h"
#include "ui/Ticking.h"

namespace game {
class SoundWrapper;

/// A vehicle that the character rides. It makes its sound while it moves.
class CharacterTransport : public engine::Component {
 public:
  TransportType Type = TransportType::None;
  engine::Ref<engine::Node> charRoot;            // where the feet of the rider stand
  std::vector<engine::Ref<engine::Node>> goods;  // where carried things stand: one place or two
  engine::Ref<engine::Node> held;                // a tray or the like that the rider holds; hidden until somebody rides
  engine::Ref<PlayerAnimator> transportAnimator;
  std::string playerController;  // the rider's animation controller
  SoundType sound = SoundType::None;
  float pitch = 1;
  Ticking ticking;  // heard while a borrowed vehicle's time is nearly up

  static void Describe(engine::Fields<CharacterTransport>& fields);
  void OnUpdate() override;
  void OnDisabled() override;

  void AddCharacter(engine::Node& character);

 private:
  void SetDrivingSound(bool isDriving);

  engine::Ref<SoundWrapper> _driving;
  engine::vec3 _lastPosition{0};
  float _quietFor = 0;  // seconds since it last moved
  bool _hasRider = false;
};

}  // namespace game
