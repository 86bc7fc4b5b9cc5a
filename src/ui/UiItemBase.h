#pragma once

#include "ui/DynamicElementsSequence.h"

namespace engine {
class Group;
}

namespace game {

/// What popups and screens have in common: they come and go with their sequences, and tell when they are gone.
class UiItemBase : public engine::Component {
 public:
  /// It has finished hiding.
  engine::Event<UiItemBase&> OnClose;

  static void Describe(engine::Fields<UiItemBase>& fields);
  void OnCreated() override;

  /// Its own unless another is set.
  engine::Ref<engine::Group> CanvasGroup() const;

  virtual void OnShow();
  /// Hides it; once is enough. One that is still opening finishes that first.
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
