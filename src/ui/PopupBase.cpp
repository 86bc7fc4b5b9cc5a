#include "ui/PopupBase.h"

namespace game {

void PopupBase::Describe(engine::Fields<PopupBase>& fields) {
  fields.Inherit<UiItemBase>().Add<&PopupBase::_isStackable>("isStackable");
  fields.Add<&PopupBase::_isHint>("isHint");
}

}  // namespace game
