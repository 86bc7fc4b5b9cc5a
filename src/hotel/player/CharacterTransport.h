#pragma once

#include "engine/data/Fields.h"
#include "engine/scene/Node.h"
#include "hotel/player/PlayerAnimator.h"

namespace game {

/// A vehicle that the character sits on or wears.
class CharacterTransport : public engine::Component {
 public:
  engine::Ref<engine::Node> charRoot;  // where the rider sits
  engine::Ref<PlayerAnimator> transportAnimator;
  std::string playerController;  // the clips of the rider

  static void Describe(engine::Fields<CharacterTransport>& fields) {
    fields.Add<&CharacterTransport::charRoot>("charRoot")
        .Add<&CharacterTransport::transportAnimator>("transportAnimator")
        .Add<&CharacterTransport::playerController>("playerController");
  }
};

}  // namespace game
