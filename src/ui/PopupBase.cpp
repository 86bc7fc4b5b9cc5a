#include "ui/PopupBase.h"

#include "engine/scene/Node.h"
#include "engine/ui/Button.h"
#include "ui/Feedback.h"

namespace game {

void PopupBase::Describe(engine::Fields<PopupBase>& fields) {
  fields.Inherit<UiItemBase>().Add<&PopupBase::_isStackable>("isStackable");
  fields.Add<&PopupBase::_isHint>("isHint").Add<&PopupBase::_sound>("sound");
}

/// Connects the close button that most popups inherit from the prefab `Ui/Popup`.
void PopupBase::OnCreated() {
  UiItemBase::OnCreated();
  const engine::Node* cross = GetNode().Find("Card/CloseButton");
  if (auto* button = cross ? cross->Get<engine::Button>() : nullptr) button->onClick.Add({*this, [this] { Close(); }});
}

void PopupBase::OnShow() {
  UiItemBase::OnShow();
  PlaySound(_sound);
}

}  // namespace game
