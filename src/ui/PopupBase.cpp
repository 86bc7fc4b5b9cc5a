#include "ui/PopupBase.h"

namespace ui {

void PopupBase::Describe(engine::Fields<PopupBase>& fields) {
  fields.Inherit<UiItemBase>().Add<&PopupBase::_popupType>("popupType").Add<&PopupBase::_isStackable>("isStackable");
}

}  // namespace ui
