#pragma once

#include <string>
#include <vector>

#include "economy/PlayerSkinType.h"
#include "features/live_events/LiveEventsData.h"

namespace game::live_events {

/// A step of a rival: from then on he has so many points more.
struct ScoreAdding {
  engine::Date addingTime;  // local
  int scoreAmount = 0;
  static void Describe(engine::Fields<ScoreAdding>& fields) {
    fields.Add<&ScoreAdding::addingTime>("AddingTime").Add<&ScoreAdding::scoreAmount>("ScoreAmount");
  }
};

/// Somebody who takes part in the ranking without playing.
struct Rival {
  int id = 0;  // of his kind
  std::string name;
  PlayerSkinType skin = PlayerSkinType::None;
  int score = 0;
  std::vector<ScoreAdding> steps;  // still to come, the next one first
  int lastRecalculationTime = 0;   // minutes before the end, from which he changes no more
  static void Describe(engine::Fields<Rival>& fields);
};

struct PersonalGoalsInfo {
  Goal goal;
  bool isClaimed = false;
  bool isFirstTimeReached = false;  // reported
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

/// How far an event has come. What it owes follows from its end and stands in none of these: it is paid in the same
/// step in which `Running` ends.
#define LIVE_EVENT_STAGES(X) X(None, 0) X(Running, 1) X(Paid, 2)
ENGINE_ENUM(EventStage, LIVE_EVENT_STAGES)

/// A live event of this player: all that belongs to it, so that nothing of it can live on in the next one. Its
/// currencies lie in the wallet and are emptied at its start.
struct LiveEventRecord {
  int number = 0;  // counts the events of this player
  EventStage stage = EventStage::None;
  bool isActive = false;          // the stage as the first releases knew it
  bool isInvitationOpen = false;  // the player hasn't answered it yet
  ModularEventType type = ModularEventType::None;
  engine::Date start, end;  // local
  int points = 0;           // in the bar
  int barStage = 1;
  std::vector<PersonalGoalsInfo> goals;
  std::vector<PlaceBand> places;
  std::vector<Rival> rivals;
  bool wasFirstPointReported = false;
  int lotteryProgress = 0;
  int openedZones = 0;
  Rewards suitcase;  // won on the wheel, and not yet handed over
  Rewards ofBar;     // what of it the wheel's bar has given
  std::vector<Good> goods;
  RunningOffer offer;
  ScheduledOffer nextOffer;
  std::vector<EventOfferStep> shownOffers;  // each once

  // The result, from `Paid` on.
  int place = 0;
  Rewards won;
  Rewards exchanged;  // money of the event that became a part of it

  static void Describe(engine::Fields<LiveEventRecord>& fields);
};

/// What is stored of live events: the last one, and what outlives it.
struct ModularEventsSaveData : LiveEventRecord {
  bool eventsUnlocked = false;
  engine::OrderedMap<ModularEventType, int> shownEventTypesCount;

  static void Describe(engine::Fields<ModularEventsSaveData>& fields);
};

}  // namespace game::live_events
