#pragma once

#include "ui/DynamicElementsSequence.h"

namespace engine {
class Group;
}

namespace game {

/// What popups and screens have in common: animated sequences show and hide them, and an event tells when they are
/// gone.
class UiItemBase : public engine::Component {
 public:
  /// Raised when it has finished hiding.
  engine::Event<UiItemBase&> OnClose;

  static void Describe(engine::Fields<UiItemBase>& fields);
  void OnCreated() override;

  /// The group of its own node unless another one is set.
  engine::Ref<engine::Group> CanvasGroup() const;

  virtual void OnShow();
  /// Hides it; further calls do nothing. If it is still opening, that is completed first.
  virtual void OnHide();
  bool IsHiding() const { return _isHiding; }

 protected:
  virtual void ShowSequence_OnAnimationComplete(DynamicElementsSequence& sequence);
  virtual void HideSequence_OnAnimationComplete(DynamicElementsSequence& sequence);

 private:
  void FindSequences(const engine::Node& node);
  void RunHiding(DynamicElementsSequence& sequence, AnimationTargetValueType type);

  engine::Ref<engine::Group> _canvasGroup;
  bool _inverseShowSequenceForHide = true;
  engine::Ref<DynamicElementsSequence> _showSequence, _hideSequence;
  bool _isHiding = false;
};

}  // namespace game
