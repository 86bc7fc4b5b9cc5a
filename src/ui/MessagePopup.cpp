/*
 * Fills one popup for several kinds of problems. Show looks up the entry for the problem's type
 * and takes the texts, the image and the choice of buttons from it; the buttons then close the
 * popup with true, or with false for the close button.
 */
#include "ui/MessagePopup.h"

#include <algorithm>

namespace game {

void MessagePopup::MessageInfo::Describe(engine::Fields<MessageInfo>& fields) {
  fields.Add<&MessageInfo::type>("type").Add<&MessageInfo::title>("title").Add<&MessageInfo::key>("key");
  fields.Add<&MessageInfo::image>("image").Add<&MessageInfo::isTold>("isTold");
}

void MessagePopup::Describe(engine::Fields<MessagePopup>& fields) {
  using T = MessagePopup;
  fields.Inherit<PopupBase>().Add<&T::_closeButton>("closeButton").Add<&T::_okButton>("okButton");
  fields.Add<&T::_toldButton>("toldButton").Add<&T::_icon>("icon").Add<&T::_title>("title").Add<&T::_text>("text");
  fields.Add<&T::_infos>("infos");
}

void MessagePopup::OnCreated() {
  PopupBase::OnCreated();
  _okButton->onClick.Add({*this, [this] { CloseWith(true); }});
  _toldButton->onClick.Add({*this, [this] { CloseWith(true); }});
  _closeButton->onClick.Add({*this, [this] { CloseWith(false); }});
}

void MessagePopup::Show(const Problem& problem) {
  // The first entry of a type counts. A missing one throws before anything in the popup has
  // changed.
  const auto info = std::ranges::find(_infos, problem.type, &MessageInfo::type);
  if (info == _infos.end()) throw std::invalid_argument("there is no message of this type");
  _title->SetValue(info->title);
  _text->SetValue(info->key);
  _icon->Show(info->image);
  _toldButton->GetNode().SetActive(info->isTold);
  _okButton->GetNode().SetActive(!info->isTold);
  // A message that is only told has no close button, even if the problem can be skipped.
  _closeButton->GetNode().SetActive(problem.canSkip && !info->isTold);
}

}  // namespace game
