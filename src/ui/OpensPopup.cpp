/*
 * A click becomes a forced popup request; while another popup is open it waits in the queue,
 * unless its type is open, loading or queued already.
 */
#include "ui/OpensPopup.h"

#include "core/ServiceLocator.h"
#include "engine/ui/Button.h"
#include "ui/UIController.h"

namespace game {

void OpenPopup(PopupType type) {
  The<UIController>().PopupManager().Show(type, [](PopupBase& popup) { popup.Initialize(nullptr); },
                                          {.canShowMultiple = false, .isForced = true});
}

void OpensPopup::OnCreated() {
  GetNode().Need<engine::Button>().onClick.Add({*this, [this] { OpenPopup(popup); }});
}

}  // namespace game
