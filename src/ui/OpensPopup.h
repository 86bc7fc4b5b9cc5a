#pragma once

#include "ui/PopupType.h"

#include "engine/data/Fields.h"

namespace game {

/// Asks a popup's default question for a player who wants it now: also while a lesson keeps all others away.
void OpenPopup(PopupType type);

/// Makes the button beside it open a popup.
class OpensPopup : public engine::Component {
 public:
  PopupType popup = PopupType::None;

  static void Describe(engine::Fields<OpensPopup>& fields) { fields.Add<&OpensPopup::popup>("popup"); }
  void OnCreated() override;
};

}  // namespace game
