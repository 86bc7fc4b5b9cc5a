/*
 * Makes the lesson classes known to the engine, so that components and the tutorial configuration
 * can be found by name and a lesson by its state.
 */
#include "hotel/tutorial/TutorialTypes.h"

#include "engine/data/ConfigTypes.h"
#include "hotel/tutorial/CharacterGoalsHandler.h"
#include "hotel/tutorial/GoalArrow.h"
#include "hotel/tutorial/GoalButton.h"
#include "hotel/tutorial/GoalButtonUse.h"
#include "hotel/tutorial/LessonArrow.h"
#include "hotel/tutorial/TutorialHotelRootsHelper.h"
#include "hotel/tutorial/TutorialUIHelper.h"

namespace game {

void RegisterTutorialTypes() {
  engine::RegisterComponent<CharacterGoalsHandler>("CharacterGoalsHandler");
  engine::RegisterComponent<GoalArrow>("GoalArrow");
  engine::RegisterComponent<GoalButton>("GoalButton");
  engine::RegisterComponent<LessonArrow>("LessonArrow");
  engine::RegisterComponent<TutorialHotelRootsHelper>("TutorialHotelRootsHelper");
  engine::RegisterComponent<TutorialUIHelper>("TutorialUIHelper");
  engine::RegisterConfig<TutorialData>("TutorialData");
  // The state is the key here, not a string: a lesson of another state needs its own registration.
  RegisterLesson<GoalButtonUse>(TutorialStateNew::GoalButtonUse);
}

}  // namespace game
