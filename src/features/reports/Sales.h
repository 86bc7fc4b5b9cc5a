#pragma once

#include <optional>
#include <string>

#include "core/GameEventSystem.h"
#include "economy/InappPopupOpenEvent.h"

namespace game::reports {

/// Reports what is offered for real money or gems, and what led the player to a purchase.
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
  std::optional<Popup> _popup;  // the latest popup that sells something; empty once it has closed
};

}  // namespace game::reports
