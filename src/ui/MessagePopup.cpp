#include "ui/MessagePopup.h"

#include <algorithm>

namespace ui {

void MessagePopup::MessageInfo::Describe(engine::Fields<MessageInfo>& fields) {
  fields.Add<&MessageInfo::type>("type").Add<&MessageInfo::key>("key").Add<&MessageInfo::image>("image");
}

void MessagePopup::Describe(engine::Fields<MessagePopup>& fields) {
  fields.Inherit<PopupBase>().Add<&MessagePopup::_closeButton>("closeButton").Add<&MessagePopup::_okButton>("okButton");
  fields.Add<&MessagePopup::_icon>("icon").Add<&MessagePopup::_text>("text").Add<&MessagePopup::_infos>("infos");
}

void MessagePopup::OnEnabled() {
  _okButton->onClick.Add(this, &MessagePopup::Confirmed);
  _closeButton->onClick.Add(this, &MessagePopup::Skipped);
}

void MessagePopup::OnDisabled() {
  if (_okButton) _okButton->onClick.Remove(this, &MessagePopup::Confirmed);
  if (_closeButton) _closeButton->onClick.Remove(this, &MessagePopup::Skipped);
}

void MessagePopup::Answer(bool isConfirmed) {
  const std::shared_ptr<MessagePopupData> data = _popupData;
  if (data && data->onClose) data->onClose(isConfirmed);
}

void MessagePopup::Initialize(const std::shared_ptr<PopupData>& data) {
  PopupBase::Initialize(data);
  _popupData = std::dynamic_pointer_cast<MessagePopupData>(data);
  if (!_popupData) throw std::invalid_argument("a message needs its data");
  const auto info = std::ranges::find(_infos, _popupData->type, &MessageInfo::type);
  if (info == _infos.end()) throw std::invalid_argument("there is no message of this type");
  _text->SetValue(info->key);
  _icon->Show(info->image);
  _closeButton->GetNode().SetActive(_popupData->canSkip);
}

}  // namespace ui
