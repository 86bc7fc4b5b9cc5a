/*
 * Ties live events to the rest of the game through a single call of `Register`. It makes configs,
 * components and popups known by name, then adds the services, the parts of an event and the tasks
 * for the opening of a hotel. The work of an event starts later, from those hotel tasks or from a
 * developer command. The strings given here are keys, so they must stay in step with the code and
 * data that use them.
 */
#include "economy/Wallet.h"
#include "engine/data/ConfigTypes.h"
#include "features/live_events/EventBlock.h"
#include "features/live_events/EventCounter.h"
#include "features/live_events/EventLook.h"
#include "features/live_events/EventPopup.h"
#include "features/live_events/HeartPopup.h"
#include "features/live_events/Invitation.h"
#include "features/live_events/Result.h"
#include "features/live_events/bar/PointZones.h"
#include "features/live_events/bar/ScoreBar.h"
#include "features/live_events/bar/TagPoints.h"
#include "features/live_events/goals/Goals.h"
#include "features/live_events/hunt/Hunt.h"
#include "features/live_events/hunt/MissingTool.h"
#include "features/live_events/lessons/Lessons.h"
#include "features/live_events/offers/EventOffers.h"
#include "features/live_events/offers/ToolBox.h"
#include "features/live_events/offers/ToolPacks.h"
#include "features/live_events/ranking/PlaceBadge.h"
#include "features/live_events/ranking/RankingPage.h"
#include "features/live_events/shop/HeartShopPage.h"
#include "features/live_events/shop/HeartsOver.h"
#include "features/live_events/wheel/WheelPage.h"
#include "features/live_events/wheel/WheelPopups.h"
#include "hotel/Feature.h"

/// Live events: for some days creatures run loose in the hotel, and the player catches them for points. Most of what
/// belongs to the running event lies in its record (LiveEventRecord.h); the subfolders know that record, but, except
/// for `lessons`, not each other.
namespace game::live_events {
namespace {

// Puts the components for bar points, price tags and the hunt on the root node of the hotel.
// Nothing is awaited; `co_return` makes this a coroutine, so that it can return the task that its
// signature promises.
engine::Task<> PrepareHotel(GameSession& hotel) {
  engine::Node& root = hotel.GetNode();
  root.Add<BarPoints>();
  root.Add<PointZones>();
  root.Add<Hunt>();
  co_return;
}

// A negative count takes tools away, but no more than the player has: with 3 tools, -10 becomes
// max(-10, -3) = -3, and the balance stops at zero. Without a kind nothing tells which currency
// the tools are, hence the early return.
void AddTools(int count) {
  const auto& events = Events();
  const auto kind = events.Kind();
  if (!events.IsInProcess() || !kind) return;
  The<Wallet>().Accrue({kind->tools, static_cast<float>(std::max(count, -events.Tools()))}, {.place = "debug"});
}

void TellDevelopers(Feature& feature) {
  feature.ForDevelopers({{"AddEventTool", 0, AddTools},
                         {"AddEventPoint", 0, [](int points) { Events().AddVictoryPoints(points); }},
                         {"StartHuntEvent", [] { Events().StartForTest(); }},
                         {"FinishHuntEvent", [] { Events().EndForTest(); }}});
  // The command can't wait for the task that shows the offers, so the task is detached and runs on
  // alone. The kind is fixed to Thanksgiving, whichever event is running.
  feature.ForDevelopersInHotel({{"EventsOffers", [] { ShowAllOffers(ModularEventType::Thanksgiving).Detach(); }}});
}

// The string is the key and need not match the class: `MissingToolTip` goes by "EventMissingTool".
// A class can be renamed freely, but a changed string loses whatever refers to the old one.
void RegisterPieces() {
  engine::RegisterComponent<EventLook>("EventLook");
  engine::RegisterComponent<EventCounter>("EventCounter");
  engine::RegisterComponent<EventBlock>("EventBlock");
  engine::RegisterComponent<ResultCrown>("EventResultCrown");
  engine::RegisterComponent<ScoreBar>("EventScoreBar");
  engine::RegisterComponent<TagPoints>("EventTagPoints");
  engine::RegisterComponent<PlaceBadge>("EventPlaceBadge");
  engine::RegisterComponent<MissingToolTip>("EventMissingTool");
  engine::RegisterComponent<RunningCreature>("RunningCreature");
  engine::RegisterComponent<GoalsPage>("EventGoalsPage");
  engine::RegisterComponent<GoalRow>("EventGoalRow");
  engine::RegisterComponent<RankingPage>("EventRankingPage");
  engine::RegisterComponent<RankingRow>("EventRankingRow");
  engine::RegisterComponent<PrizePlate>("EventPrizePlate");
  engine::RegisterComponent<WheelPage>("EventWheelPage");
  engine::RegisterComponent<GoodCard>("EventGoodCard");
  engine::RegisterComponent<HeartShopPage>("EventHeartShopPage");
  engine::RegisterComponent<EventVariant>("EventVariant");
  engine::RegisterComponent<EventOfferButton>("EventOfferButton");
  engine::RegisterComponent<ToolBox>("EventToolBox");
}

}  // namespace

void Register(Feature& feature) {
  engine::RegisterConfig<LiveEventsData>("LiveEvents");
  engine::RegisterConfig<RivalsData>("Rivals");
  engine::RegisterConfig<WheelData>("WheelOfLuck");
  engine::RegisterConfig<HeartShopData>("HeartShop");
  // Every entry of the hotel table gets two configs under its own name: a hotel named X gets
  // "X/CreatureWays" and "X/ToolBox". A hotel added to the table needs no change here.
  for (const auto& hotel : TableOf(HotelId()).Entries()) {
    engine::RegisterConfig<Ways>(std::string(hotel.name) + "/CreatureWays");
    engine::RegisterConfig<ToolBoxPlace>(std::string(hotel.name) + "/ToolBox");
  }
  RegisterPieces();
  RegisterPopup<InvitationPopup>("EventInvitationPopup", "Popups/EventInvitation", PopupType::ModularEventStart);
  RegisterPopup<OfflinePopup>("EventOfflinePopup", "Popups/EventOffline", PopupType::ModularEventNoConnection);
  RegisterPopup<EventPopup>("EventPopup", "Popups/Event", PopupType::ModularEventGoalsAndCompetition);
  RegisterPopup<HeartPopup>("HeartPopup", "Popups/Hearts", PopupType::ModularEventLotteryAndShop);
  RegisterPopup<PossiblePrizesPopup>("PossiblePrizesPopup", "Popups/PossiblePrizes",
                                     PopupType::LotteryRewardsInfoPopup);
  RegisterPopup<MissingTicketsPopup>("MissingTicketsPopup", "Popups/MissingTickets",
                                     PopupType::ModularEventValentineNoTickets);
  RegisterPopup<HeartsOverPopup>("HeartsOverPopup", "Popups/HeartsOver", PopupType::ModularEventLotteryAndShopResult);
  feature.Service<LiveEvents>();
  feature.Service<Ranking>();
  feature.Service<Wheel>();
  feature.Service<EventOffers>();
  RegisterPart(ZonesPart());
  RegisterPart(GoalsPart());
  RegisterPart(RankingPart());
  RegisterPart(WheelPart());
  RegisterPart(HeartShopPart());  // last: it exchanges the hearts and tickets that the parts above owe
  // Keep this ahead of the tasks below, which run and watch the event, as it adds the components
  // of the hunt and the bar.
  feature.WhenHotelOpens(PrepareHotel);
  feature.WhenHotelOpens(RunEvents);
  feature.WhenHotelOpens(WatchGoals);
  feature.WhenHotelOpens(WatchRanking);
  feature.WhenHotelOpens(WatchSuitcase);
  feature.WhenHotelOpens(WatchHearts);
  feature.WhenHotelOpens(RunEventOffers);
  feature.WhenHotelOpens(PresentEventOffers);
  feature.WhenHotelOpens(PlaceToolBoxes);
  RegisterToolPacks();
  RegisterEventTools();
  RegisterLessons();
  TellDevelopers(feature);
}

}  // namespace game::live_events
