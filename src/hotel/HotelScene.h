#pragma once

#include "engine/base/Event.h"
#include "engine/scene/Component.h"

namespace game {
class CameraController;

/// What the people of a hotel need to know of it: base of its root object.
class HotelScene : public engine::Component {
 public:
  engine::Ref<CameraController> cameraController;  // found while the hotel is set up
  engine::Event<> OnInitialized;
};

}  // namespace game
