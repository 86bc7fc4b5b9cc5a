#pragma once

#include "engine/ui/Image.h"

namespace game {

/// A ring that fills, above something that takes time.
class Indicator : public engine::Component {
 public:
  engine::Ref<engine::Image> mask;

  static void Describe(engine::Fields<Indicator>& fields) { fields.Add<&Indicator::mask>("mask"); }

  void SetProgress(float value) {
    _value = value;
    if (mask) mask->fillAmount = value;
  }
  bool InProcess() const { return _value > 0 && _value < 1; }

 private:
  float _value = 0;
};

}  // namespace game
