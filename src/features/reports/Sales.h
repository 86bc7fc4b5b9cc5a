#pragma once

#include <optional>
#include <string>

#include "core/GameEventSystem.h"
#include "economy/InappPopupOpenEvent.h"

namespace game::reports {

/// What is offered for real money or gems, and where from the player came who bought it.
class Sales : public engine::Mortal {
 public:
  Sales();
  void Hear(const IEvent& evt);

 private:
  void PopupOpened(const InappPopupOpenEvent& popup);
  void PopupChanged(PopupType type, bool isOpen);
  void Bought(std::string productId, bool isRestored);

  struct Popup {
    PopupType type;
    InappPopupOpenEvent::OpenSource source;
  };
  std::optional<Popup> _popup;  // the last that sells something, while it is open
};

}  // namespace game::reports
