#pragma once

#include "engine/ui/Button.h"
#include "ui/Popup.h"

namespace game {

/// Tells the player something; the only answer is "OK". The text is in the prefab.
template <class Question>
class ExplainingPopup : public Popup<Question> {
 public:
  static void Describe(engine::Fields<ExplainingPopup>& fields) {
    fields.template Inherit<PopupBase>().template Add<&ExplainingPopup::_okButton>("okButton");
  }
  void Show(const Question&) override {
    _okButton->onClick.Add({*this, [this] { this->Close(); }});
  }

 private:
  engine::Ref<engine::Button> _okButton;
};

}  // namespace game
