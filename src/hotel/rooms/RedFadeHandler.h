#pragma once

#include <functional>

#include "engine/model/ModelView.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Group.h"

namespace game {

/// The red light over a room that lacks water or electricity.
class RedFadeHandler : public engine::Component {
 public:
  float strength = 0.4f;  // opacity of the light, 0 to 1

  static void Describe(engine::Fields<RedFadeHandler>& fields);
  void OnCreated() override;

  void SetFadeState(bool isActive, bool immediate, std::function<void()> onComplete = {});

 private:
  void Show(float visibility);

  engine::Ref<engine::ModelView> _mesh;
  engine::Ref<engine::Group> _sign;  // says what the room lacks
  engine::Tween _fade;
  float _visibility = 0;
};

}  // namespace game
