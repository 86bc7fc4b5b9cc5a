#pragma once

#include "engine/base/Enum.h"
#include "engine/ui/Button.h"
#include "ui/Feedback.h"
#include "ui/LocalizedText.h"

namespace game {

/// A button that can be made inactive, and passes itself to those who listen for clicks. Its Brick shows which state it
/// is in.
class SimpleButton : public engine::Component {
 public:
#define UI_BUTTON_STATES(X) X(None, 0) X(Active, 1) X(Inactive, 2)
  ENGINE_NESTED_ENUM(ButtonState, UI_BUTTON_STATES)

  engine::Event<SimpleButton&> onClick;
  engine::Ref<LocalizedText> label;

  static void Describe(engine::Fields<SimpleButton>& fields) { fields.Add<&SimpleButton::label>("label"); }
  void OnEnabled() override;
  void OnDisabled() override;

  void SetState(ButtonState state);
  bool IsInteractable() const { return Button().isInteractable; }
  void SetInteractable(bool isInteractable) { Button().isInteractable = isInteractable; }

 protected:
  virtual void OnClick() { onClick.Raise(*this); }
  engine::Button& Button() const { return GetNode().Need<engine::Button>(); }

 private:
  void Clicked() { OnClick(); }
};

/// Answers each click on the button of its node with a sound and a short vibration.
class ButtonSoundBehaviour : public engine::Component {
 public:
  static void Describe(engine::Fields<ButtonSoundBehaviour>& fields);
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  void Clicked();

  SoundType _clickSound = SoundType::button;
  HapticType _tapticType = HapticType::Selection;
};

}  // namespace game
