/*
 * Shows a message popup over the interface and suspends the calling coroutine until the player
 * answers it.
 */
#include "startup/Retry.h"

#include "ui/MessagePopup.h"
#include "ui/UIController.h"

namespace startup {

engine::Task<bool> AskToRetry(bool canSkip, bool isNetworkAtFault) {
  using ui::MessagePopup;
  const engine::Completion<bool> answer;
  const auto message = std::make_shared<MessagePopup::MessagePopupData>();
  message->type = isNetworkAtFault ? MessagePopup::MessageType::Internet : MessagePopup::MessageType::Problem;
  message->canSkip = canSkip;
  // The callback keeps its own copy of the completion, and setting it resumes the wait below.
  message->onClose = [answer](bool isConfirmed) { answer.Set(isConfirmed); };
  ui::UIController& interface = *ui::UIController::Instance;
  interface.SetAllTouchState(true);  // whoever blocked them may be the one that failed
  interface.PopupManager().ShowOverlayMessagePopup(message);
  const bool isConfirmed = co_await answer;
  // The controller is looked up again, since the wait may have lasted long.
  ui::UIController::Instance->PopupManager().ClosePopup(ui::PopupType::MessagePopup);
  co_return isConfirmed;
}

}  // namespace startup
