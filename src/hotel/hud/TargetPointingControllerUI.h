#pragma once

#include "engine/data/Fields.h"
#include "engine/scene/Node.h"
#include "engine/ui/Image.h"

namespace game {
class TargetPointer;

/// The button on the HUD with the icon of whoever asked last for the player's attention.
class TargetPointingControllerUI : public engine::Component {
 public:
  engine::Ref<engine::Image> icon;

  static void Describe(engine::Fields<TargetPointingControllerUI>& fields) {
    fields.Add<&TargetPointingControllerUI::icon>("icon");
  }
  void OnCreated() override;

 private:
  void TargetPointer_OnTargetUpdated();
  void OnClick();

  engine::Ref<TargetPointer> _targets;
};

}  // namespace game
