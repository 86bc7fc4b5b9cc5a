#pragma once

#include <memory>
#include <string>
#include <vector>

#include "economy/ConditionInfo.h"
#include "economy/QuestEvent.h"
#include "engine/assets/Assets.h"
#include "features/daily_quests/QuestKinds.h"
#include "ui/LocalizationKeys.h"

namespace game::daily_quests {

/// How quests of a kind look, and the ids of these quests. Their targets, their rewards and the places in the daily
/// list for which they can be drawn come from the remote document alone.
struct QuestLook {
  std::string kind;
  QuestType type = QuestType::None;
  engine::SpriteRef icon;
  engine::OrderedMap<HotelId, engine::SpriteRef> iconByHotel;
  LocalizationKeys description;
  engine::OrderedMap<HotelId, LocalizationKeys> descriptionByHotel;
  std::vector<std::string> ids;
  static void Describe(engine::Fields<QuestLook>& fields);

  const engine::SpriteRef& IconIn(HotelId hotel) const;
  LocalizationKeys DescriptionIn(HotelId hotel) const;
};

struct QuestInfo {
  std::string questId;
  QuestLook look;
  const QuestKind* kind = nullptr;
  int targetValue = 1;
  Price reward;
  std::vector<int> positions;  // places in the daily list for which it can be drawn, counted from 1
};

struct QuestRemoteData;

/// content/config/DailyQuests.json, completed by the remote document.
struct QuestsData {
  std::shared_ptr<ConditionInfo> unlockCondition;
  int positions = 5;
  float premiumRewardMultiplier = 2;
  std::vector<QuestLook> looks;

  std::vector<QuestInfo> quests;
  int premiumSlotsCount = 0;
  Price allQuestsReward;

  static void Describe(engine::Fields<QuestsData>& fields);
  void Check(engine::ReadLog& log) const;
  static QuestsData Read();
  /// A row that can't be read is left out; a document without any good one changes nothing. Both leave a line in the
  /// log.
  void FillRemote(const std::string& document);
  const QuestInfo* GetQuestInfoById(const std::string& id) const;

 private:
  QuestInfo ReadQuest(const QuestRemoteData& row) const;
};

}  // namespace game::daily_quests
