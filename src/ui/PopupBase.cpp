#include "ui/PopupBase.h"

#include "engine/scene/Node.h"
#include "engine/ui/Button.h"

namespace game {

void PopupBase::Describe(engine::Fields<PopupBase>& fields) {
  fields.Inherit<UiItemBase>().Add<&PopupBase::_isStackable>("isStackable");
  fields.Add<&PopupBase::_isHint>("isHint");
}

/// The cross of `Ui/Popup` closes every popup.
void PopupBase::OnCreated() {
  UiItemBase::OnCreated();
  const engine::Node* cross = GetNode().Find("Card/CloseButton");
  if (auto* button = cross ? cross->Get<engine::Button>() : nullptr) button->onClick.Add({*this, [this] { Close(); }});
}

}  // namespace game
