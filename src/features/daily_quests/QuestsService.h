#pragma once

#include <string>
#include <vector>

#include "core/GameEventSystem.h"
#include "engine/base/Event.h"
#include "engine/scene/Node.h"
#include "engine/task/Task.h"
#include "features/daily_quests/QuestsData.h"

namespace game {
class GameSession;
}

namespace game::daily_quests {

/// These field names are part of the saved game.
struct QuestSaveData {
  int progress = 0;
  float softReward = 0;  // unused; older releases saved it
  bool claimed = false;
  int completedOrderNumber = 0;  // 1 for the first that was done
  bool premium = false;          // an advert must be watched to claim the prize
  static void Describe(engine::Fields<QuestSaveData>& fields);
};

struct Quest : QuestSaveData {
  QuestInfo info;
  Price reward;

  bool IsCompleted() const { return progress >= info.targetValue; }
  bool HasPrize() const { return IsCompleted() && !claimed; }
};

struct SaveData {
  engine::OrderedMap<std::string, QuestSaveData> activeQuests;
  std::int64_t nextUpdateTimeTicks = 0;  // local, since 1970
  bool allQuestRewardClaimed = false;
  int questsUpdateCount = 0;           // sets drawn so far
  float activeQuestsGameplayTime = 0;  // played since the last set was drawn, in seconds
  static void Describe(engine::Fields<SaveData>& fields);
};

/// A few small tasks a day, no two of the same type. A set that was drawn stays until the next morning, whichever hotel
/// the player is in; prizes that he hasn't collected by then are lost.
class QuestsService : public engine::Mortal {
 public:
  QuestsService();

  engine::Event<> OnQuestsUpdated;  // progress, claims, a new set

  const std::vector<Quest>& Quests() const { return _quests; }
  int CompletedQuestsAmount() const;
  /// Something waits to be collected.
  bool HasPrize() const;
  /// For completing all of today's quests, however many there are.
  Price AllQuestsReward() const;
  bool CanClaimAll() const;
  bool IsAllClaimed() const { return _record.allQuestRewardClaimed; }
  /// Sets drawn so far.
  int QuestsUpdateCount() const { return _record.questsUpdateCount; }
  engine::TimeSpan TimeBeforeRefreshLeft() const;

  /// Pays once; icons fly from `from`.
  void ClaimQuestReward(const std::string& id, engine::Ref<engine::Node> from);
  void ClaimTotalQuestsAmountReward(engine::Ref<engine::Node> from);
  /// Reports that the player sets out to do this quest.
  void ReportRedirect(const std::string& id) const;

  /// For developers; `RefreshQuests` also draws each day's new set.
  void CompleteAllQuests();
  void RefreshQuests();

 private:
  friend engine::Task<> FollowQuests(GameSession& hotel);

  void Open(GameSession& hotel);
  void Update(float seconds);
  void Restore();
  std::vector<const QuestInfo*> ChooseQuests() const;
  Quest Make(const QuestInfo& info, const QuestSaveData& state) const;
  Quest* Find(const std::string& id);
  void Count(const IEvent& evt);
  void Advance(Quest& quest, int steps);
  void Expire();
  void Tell(QuestNews news, const Quest* quest = nullptr) const;
  void Save();

  QuestsData _data;
  SaveData _record;
  std::vector<Quest> _quests;
};

/// Counts what the player does in this hotel, from the day on which quests are open to him.
engine::Task<> FollowQuests(GameSession& hotel);

}  // namespace game::daily_quests
