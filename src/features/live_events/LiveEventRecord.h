#pragma once

#include <string>
#include <vector>

#include "economy/PlayerSkinType.h"
#include "features/live_events/LiveEventsData.h"

namespace game::live_events {

/// Points that a rival gains at a certain time. 0 for one who follows the player: worked out from the player's own.
struct ScoreAdding {
  engine::Date addingTime;  // local time
  int scoreAmount = 0;
  static void Describe(engine::Fields<ScoreAdding>& fields) {
    fields.Add<&ScoreAdding::addingTime>("AddingTime").Add<&ScoreAdding::scoreAmount>("ScoreAmount");
  }
};

/// A simulated participant in the ranking.
struct Rival {
  int id = 0;  // of his `RivalRow`
  std::string name;
  PlayerSkinType skin = PlayerSkinType::None;
  int score = 0;
  std::vector<ScoreAdding> steps;  // still to come, the next one first
  int lastRecalculationTime = 0;   // his score stops changing this many minutes before the end; 0: as his row says
  static void Describe(engine::Fields<Rival>& fields);
};

struct PersonalGoalsInfo {
  Goal goal;
  bool isClaimed = false;
  bool isFirstTimeReached = false;  // reaching the goal was reported
  static void Describe(engine::Fields<PersonalGoalsInfo>& fields);
};

#define HEART_SHOP_LOOKS(X) X(Red, 1) X(Green, 2) X(BlueBig, 3) X(Blue, 4)
ENGINE_ENUM(GoodLook, HEART_SHOP_LOOKS)

/// What the heart shop sells.
struct Good {
  Rewards prize;
  int price = 0;  // in hearts
  int left = 1;   // how often it can still be bought; -1: always
  GoodLook look = GoodLook::Blue;
  bool isInLesson = false;
  static void Describe(engine::Fields<Good>& fields);
};

/// How far an event has come. There is no stage for unpaid prizes: they are paid in the same step in which `Running`
/// ends.
#define LIVE_EVENT_STAGES(X) X(None, 0) X(Running, 1) X(Paid, 2)
ENGINE_ENUM(EventStage, LIVE_EVENT_STAGES)

/// A live event of this player, with what belongs to it, so that nothing of that can live on in the next one. Its
/// points, tickets and tools lie in the wallet, and are cleared at its start.
struct LiveEventRecord {
  int number = 0;  // counts the events of this player
  EventStage stage = EventStage::None;
  bool isActive = false;          // whether `stage` is `Running`; the first releases saved only this
  bool isInvitationOpen = false;  // the player hasn't answered it yet
  ModularEventType type = ModularEventType::None;
  engine::Date start, end;  // local time
  int points = 0;           // in the event's progress bar
  int barStage = 1;
  std::vector<PersonalGoalsInfo> goals;
  std::vector<PlaceBand> places;
  std::vector<Rival> rivals;
  bool wasFirstPointReported = false;
  int lotteryProgress = 0;
  int openedZones = 0;
  Rewards suitcase;  // won on the wheel, and not yet handed over
  Rewards ofBar;     // the part of it that came from the wheel's bar
  std::vector<Good> goods;
  RunningOffer offer;
  ScheduledOffer nextOffer;
  std::vector<EventOfferStep> shownOffers;  // each step once, however often it was offered

  // The result; set from the stage `Paid` on.
  int place = 0;
  Rewards won;
  Rewards exchanged;  // hearts and tickets that were exchanged for a part of `won`

  static void Describe(engine::Fields<LiveEventRecord>& fields);
};

/// What is saved of live events: the last one, and what is kept from one event to the next.
struct ModularEventsSaveData : LiveEventRecord {
  bool eventsUnlocked = false;
  engine::OrderedMap<ModularEventType, int> shownEventTypesCount;

  static void Describe(engine::Fields<ModularEventsSaveData>& fields);
};

}  // namespace game::live_events
