#include "core/GameStateService.h"
#include "engine/data/ConfigTypes.h"
#include "features/gift_a_day/MarathonLesson.h"
#include "features/gift_a_day/MarathonPopup.h"
#include "hotel/Feature.h"
#include "hotel/GameEventsService.h"
#include "hotel/GameSession.h"
#include "hotel/Unlocked.h"

/// A gift for coming back each day.
namespace game::gift_a_day {
namespace {

constexpr double kTimeForLesson = 600;  // seconds until the first gift is offered without the lesson

/// Offers today's gift, and only one in each run of the game. If the player closes the popup without taking the gift,
/// the next hotel offers it again; the very first gift is also offered again in the same hotel, after `kTimeForLesson`.
/// If he leaves for the map or the supply stations instead, the popup opens again when he returns.
engine::Task<> PresentGift(GameSession& hotel) {
  auto& marathon = The<RewardsMarathon>();
  if (!marathon.IsActive()) co_return;
  co_await Unlocked(hotel, FeatureType::RewardsMarathon);
  marathon.Unlock();
  marathon.CheckRow();
  if (!marathon.IsDue() || marathon.HasTaken()) co_return;
  if (!std::exchange(marathon.wasTold, true)) marathon.Tell(GiftNews::Available);
  if (marathon.IsFirst()) {
    marathon.OnFirstIsDue.Raise();
    co_await engine::Seconds(kTimeForLesson);
  }
  do {
    const Turn turn = co_await The<GameEventsService>().TryShowEvent(GameEventType::MarathonPopup, hotel);
    if (!marathon.IsDue() || marathon.HasTaken()) co_return;
    co_await Ask(ShowGifts(), Opening::Once);
  } while (The<GameStateService>().CurrentState() != GameStateType::Ingame);
}

}  // namespace

void Register(Feature& feature) {
  engine::RegisterConfig<GiftsData>("GiftADay");
  engine::RegisterComponent<DayReward>("DayReward");
  engine::RegisterComponent<ProgressRewardIcon>("ProgressRewardIcon");
  RegisterPopup<RewardsMarathonPopup>("RewardsMarathonPopup", "Popups/GiftADay", PopupType::RewardsMarathon);
  RegisterLesson<MarathonTutorial>(TutorialStateNew::MarathonPopup);
  feature.Service<RewardsMarathon>();
  feature.WhenHotelOpens(PresentGift);
}

}  // namespace game::gift_a_day
