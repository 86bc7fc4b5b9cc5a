/*
 * Connects the daily quests to the game: it registers their config, components, popup, lesson and
 * reminders under the names by which they are looked up, adds the service, and starts FollowQuests
 * when a hotel opens.
 */
#include "engine/data/ConfigTypes.h"
#include "features/daily_quests/QuestLesson.h"
#include "features/daily_quests/QuestsPopup.h"
#include "hotel/Feature.h"
#include "hotel/Reminders.h"
#include "hotel/tutorial/TutorialService.h"

/// A few small tasks a day.
namespace game::daily_quests {

namespace {

std::vector<Reminder> FindReminders() {
  // No reminder is offered until the player has completed the tutorial step for the quests button.
  if (!The<TutorialService>().WasTutorialCompleted(TutorialStateNew::QuestsButtonUse)) return {};
  return {{"notification_dailytask_start"}};
}

}  // namespace

void Register(Feature& feature) {
  engine::RegisterConfig<QuestsData>("DailyQuests");
  engine::RegisterComponent<QuestSlot>("QuestSlot");
  engine::RegisterComponent<AllQuestsAmountBar>("AllQuestsAmountBar");
  engine::RegisterComponent<DailyQuestsButton>("DailyQuestsButton");
  RegisterPopup<DailyQuestsPopup>("DailyQuestsPopup", "Popups/Quests");
  RegisterLesson<QuestsButtonUse>(TutorialStateNew::QuestsButtonUse);
  feature.Service<QuestsService>();
  feature.WhenHotelOpens(FollowQuests);
  RegisterReminders(FindReminders);
  // Both options call the service directly, so they change the real saved set.
  feature.ForDevelopersInHotel({{"RefreshQuests", [] { The<QuestsService>().RefreshQuests(); }},
                                {"FinishAllQuests", [] { The<QuestsService>().CompleteAllQuests(); }}});
}

}  // namespace game::daily_quests
