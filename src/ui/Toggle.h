#pragma once

#include "engine/base/Event.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"

namespace ui {

/// A switch: its knob slides over when it is tapped.
class Toggle : public engine::Component {
 public:
  engine::Ref<engine::Image> track;
  engine::Ref<engine::Node> knob, whenOn, whenOff;
  float way = 38;  // of the knob, to each side

  engine::Event<bool> onChanged;  // by the player

  static void Describe(engine::Fields<Toggle>& fields);
  void OnCreated() override;

  bool IsOn() const { return _isOn; }
  void SetOn(bool isOn);

 private:
  void Tapped();
  void Show(float seconds);

  bool _isOn = false;
};

}  // namespace ui
