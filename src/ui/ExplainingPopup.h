#pragma once

#include "engine/ui/Button.h"
#include "ui/Popup.h"

namespace game {

/// Tells the player something, who can only say "OK". What it tells stands in its prefab.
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
