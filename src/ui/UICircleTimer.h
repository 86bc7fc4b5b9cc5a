#pragma once

#include "engine/tween/Tween.h"
#include "engine/ui/Image.h"
#include "ui/LocalizedText.h"

namespace game {

/// A ring that empties in real time; the last seconds are counted down by a bouncing number.
class UICircleTimer : public engine::Component {
 public:
  static void Describe(engine::Fields<UICircleTimer>& fields);
  void OnUpdate() override;

  void Initialize(float time, float targetTime);

 private:
  void UpdateView();
  void Bounce();

  engine::Ref<engine::Image> _frontImage;
  engine::Ref<LocalizedText> _timerText;
  int _bounceLastSeconds = 5;
  float _bounceScale = 1.2f;
  float _bounceDuration = 0.3f;
  float _timer = -1;  // below 0: stopped
  float _targetTime = 0;
  engine::Tween _bounceTween;
};

}  // namespace game
