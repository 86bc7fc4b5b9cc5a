/*
 * Keeps the table from each state to the function that makes its lesson, and passes the signals of
 * a lesson on to the service, with the lesson itself as the argument. What follows from a signal
 * is decided there.
 */
#include "hotel/tutorial/HotelTutorialState.h"

#include "core/ServiceLocator.h"
#include "engine/base/OrderedMap.h"
#include "hotel/tutorial/TutorialService.h"
#include "ui/UIController.h"

namespace game {

namespace {

engine::OrderedMap<TutorialStateNew, LessonMaker> lessons;

}  // namespace

// A second registration for the same state replaces the first.
void RegisterLesson(TutorialStateNew state, LessonMaker make) { lessons[state] = make; }

LessonMaker FindLesson(TutorialStateNew state) {
  const LessonMaker* make = lessons.Find(state);
  return make ? *make : nullptr;
}

bool HotelTutorialState::IsTeaching() const {
  return The<TutorialService>().CurrentTutorialState() == _stateInfo.state;
}

void HotelTutorialState::SendTriggered() { The<TutorialService>().TutorialState_Triggered(*this); }
void HotelTutorialState::SendShown() { The<TutorialService>().TutorialState_OnShown(*this); }
void HotelTutorialState::SendMainPartCompleted() { The<TutorialService>().TutorialState_OnMainPartCompleted(*this); }
void HotelTutorialState::SendFinished() { The<TutorialService>().TutorialState_OnFinished(*this); }

void HotelTutorialState::FinishWhenFound(PopupType popup) {
  const auto follow = [this, popup](PopupType type, bool isOpen) {
    // A running lesson may open the popup as part of its teaching, so an opening counts as the
    // player's own discovery only outside it.
    if (type == popup && isOpen && !IsTeaching()) SendFinished();
  };
  The<UIController>().PopupManager().OnPopupStateChanged.Add({*this, follow});
}

}  // namespace game
