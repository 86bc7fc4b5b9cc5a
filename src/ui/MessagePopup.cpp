#include "ui/MessagePopup.h"

#include <algorithm>

namespace game {

void MessagePopup::MessageInfo::Describe(engine::Fields<MessageInfo>& fields) {
  fields.Add<&MessageInfo::type>("type").Add<&MessageInfo::title>("title").Add<&MessageInfo::key>("key").Add<&MessageInfo::image>("image");
}

void MessagePopup::Describe(engine::Fields<MessagePopup>& fields) {
  fields.Inherit<PopupBase>().Add<&MessagePopup::_closeButton>("closeButton").Add<&MessagePopup::_okButton>("okButton");
  fields.Add<&MessagePopup::_icon>("icon").Add<&MessagePopup::_title>("title").Add<&MessagePopup::_text>("text").Add<&MessagePopup::_infos>("infos");
}

void MessagePopup::OnCreated() {
  PopupBase::OnCreated();
  _okButton->onClick.Add({*this, [this] { CloseWith(true); }});
  _closeButton->onClick.Add({*this, [this] { CloseWith(false); }});
}

void MessagePopup::Show(const Problem& problem) {
  const auto info = std::ranges::find(_infos, problem.type, &MessageInfo::type);
  if (info == _infos.end()) throw std::invalid_argument("there is no message of this type");
  _title->SetValue(info->title);
  _text->SetValue(info->key);
  _icon->Show(info->image);
  _closeButton->GetNode().SetActive(problem.canSkip);
}

}  // namespace game
