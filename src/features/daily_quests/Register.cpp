#include "engine/data/ConfigTypes.h"
#include "features/daily_quests/QuestLesson.h"
#include "features/daily_quests/QuestsPopup.h"
#include "hotel/Feature.h"

/// A few small tasks a day.
namespace game::daily_quests {

void Register(Feature& feature) {
  engine::RegisterConfig<QuestsData>("DailyQuests");
  engine::RegisterComponent<QuestSlot>("QuestSlot");
  engine::RegisterComponent<AllQuestsAmountBar>("AllQuestsAmountBar");
  engine::RegisterComponent<DailyQuestsButton>("DailyQuestsButton");
  RegisterPopup<DailyQuestsPopup>("DailyQuestsPopup", "Popups/Quests", PopupType::DailyQuestsPopup);
  RegisterLesson<QuestsButtonUse>(TutorialStateNew::QuestsButtonUse);
  feature.Service<QuestsService>();
  feature.WhenHotelOpens(FollowQuests);
}

}  // namespace game::daily_quests
