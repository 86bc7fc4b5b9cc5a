#pragma once

#include "ui/PopupType.h"

#include "engine/data/Fields.h"

namespace game {

/// Opens a popup, with its default question, because the player asked for it: even while a lesson blocks others.
void OpenPopup(PopupType type);

/// Makes the button on its node open a popup.
class OpensPopup : public engine::Component {
 public:
  PopupType popup = PopupType::None;

  static void Describe(engine::Fields<OpensPopup>& fields) { fields.Add<&OpensPopup::popup>("popup"); }
  void OnCreated() override;
};

}  // namespace game
