#pragma once

#include "engine/base/Event.h"
#include "engine/scene/Component.h"

namespace game {
class CameraController;

/// What the characters in a hotel need to know about it. Base class of its root object.
class HotelScene : public engine::Component {
 public:
  engine::Ref<CameraController> cameraController;  // found while the hotel is set up
  engine::Event<> OnInitialized;
};

}  // namespace game
