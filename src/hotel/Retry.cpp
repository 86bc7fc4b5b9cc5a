#include "hotel/Retry.h"

#include "ui/MessagePopup.h"

namespace game {

engine::Task<bool> AskToRetry(bool canSkip, bool isNetworkAtFault) {
  using Type = Problem::MessageType;
  The<UIController>().SetAllTouchState(true);  // the code that blocked touches may be what failed
  bool isConfirmed = false;
  do {
    isConfirmed = co_await Ask(Problem{isNetworkAtFault ? Type::Internet : Type::Problem, canSkip}, Opening::Above);
  } while (!isConfirmed && !canSkip);
  co_return isConfirmed;
}

}  // namespace game
