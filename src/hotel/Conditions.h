#pragma once

#include <vector>

#include "core/GameEventSystem.h"
#include "core/ICondition.h"
#include "economy/Cost.h"

namespace game {
class BaseUpgrader;
class GameSession;

/// Makes the conditions known to content.
void RegisterConditions();

/// Base of conditions made of others. Each check evaluates all of them, without short-circuiting.
class CompositeCondition : public ICondition, public engine::Mortal {
 public:
  std::vector<std::shared_ptr<ICondition>> conditions;

  void Initialize() override;
  void Deinitialize() override;

 protected:
  int CountTrue() const;
  std::vector<std::shared_ptr<ICondition>> CopyConditions() const;

 private:
  void Condition_OnConditionFullfiled(ICondition& condition);
};

/// Holds when all its conditions hold, or when it has none.
class AndCondition : public CompositeCondition {
 public:
  static void Describe(engine::Fields<AndCondition>& fields);
  std::shared_ptr<ICondition> Copy() const override;
  bool IsTrue() const override;
};

/// Holds when at least one of its conditions does.
class OrCondition : public CompositeCondition {
 public:
  static void Describe(engine::Fields<OrCondition>& fields);
  std::shared_ptr<ICondition> Copy() const override;
  bool IsTrue() const override;
};

/// The wallet holds at least this much.
class IsEnoughMoneyCondition : public ICondition, public engine::Mortal {
 public:
  Price moneyAmount;

  static void Describe(engine::Fields<IsEnoughMoneyCondition>& fields);
  std::shared_ptr<ICondition> Copy() const override;
  bool IsTrue() const override;
  void Initialize() override;
  void Deinitialize() override;

 private:
  void Wallet_OnChange(game::Currency currency, float value);
};

/// An upgrader of the scene has at least this level.
class IsLevelReachedCondition : public ICondition, public engine::Mortal {
 public:
  engine::Ref<BaseUpgrader> target;
  int level = 0;

  IsLevelReachedCondition() = default;
  IsLevelReachedCondition(engine::Ref<BaseUpgrader> target, int level);
  static void Describe(engine::Fields<IsLevelReachedCondition>& fields);
  std::shared_ptr<ICondition> Copy() const override;
  bool IsTrue() const override;
  void Initialize() override;
  void Deinitialize() override;

 private:
  void Target_OnItemLevelChanged(int newLevel, bool isForce);
};

/// The open hotel has reached `level`, counted within the prestige that it has at `Initialize`.
class HotelLevelReachedCondition : public ICondition, public engine::Mortal {
 public:
  int level = 0;

  HotelLevelReachedCondition() = default;
  explicit HotelLevelReachedCondition(int level) : level(level) {}
  static void Describe(engine::Fields<HotelLevelReachedCondition>& fields);
  std::shared_ptr<ICondition> Copy() const override;
  bool IsTrue() const override;
  void Initialize() override;
  void Deinitialize() override;

  /// The level to reach, counted over all prestiges.
  int Level() const { return _calculatedLevel; }

 private:
  void Events_Listener(const IEvent& evt);
  int _calculatedLevel = 0;
  engine::Ref<GameSession> _session;
};

}  // namespace game
