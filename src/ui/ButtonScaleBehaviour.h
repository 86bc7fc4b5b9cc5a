#pragma once

#include "engine/tween/Tween.h"
#include "engine/ui/Button.h"

namespace game {

/// Lets a button shrink under the finger and spring back, also while the game is paused.
class ButtonScaleBehaviour : public engine::Component {
 public:
  engine::Ease pointerDownEase = engine::Ease::OutSine;
  float pointerDownDuration = 0.15f;
  engine::vec2 pointerDownScale{0.9f};
  engine::Ease pointerUpEase = engine::Ease::OutElastic;
  float pointerUpDuration = 0.5f;
  engine::vec2 pointerUpScale{1};

  static void Describe(engine::Fields<ButtonScaleBehaviour>& fields);
  void OnEnabled() override;
  void OnDisabled() override;

  /// What is scaled; its own node unless set.
  engine::Node& RootTransform() const { return _rootTransform ? *_rootTransform : GetNode(); }

  virtual void OnPointerDown();
  virtual void OnPointerUp();
  virtual void OnPointerExit() { OnPointerUp(); }

 private:
  void ScaleTo(engine::vec2 scale, float duration, engine::Ease ease);

  engine::Ref<engine::Node> _rootTransform;
  engine::Tween _tween;
};

}  // namespace game
