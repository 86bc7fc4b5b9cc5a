#pragma once

#include "engine/base/Event.h"
#include "engine/scene/Component.h"

namespace player {
class CameraController;
}

namespace hotel {

/// What the people of a hotel need to know of it: base of its root object.
class HotelScene : public engine::Component {
 public:
  engine::Ref<player::CameraController> cameraController;  // found while the hotel is set up
  engine::Event<> OnInitialized;
};

}  // namespace hotel
