/*
 * Implements conditions that can be asked at any moment through IsTrue and that raise
 * OnConditionFullfiled when a relevant change finds them true. Simple ones listen to the wallet,
 * an upgrader or the game's events between Initialize and Deinitialize; composites listen to their
 * children and evaluate them all again. Initialize never announces what already holds, so the
 * owner has to ask IsTrue after it. The event isn't limited to the first time: it can come again
 * with each change while the condition holds.
 */
#include "hotel/Conditions.h"

#include <algorithm>

#include "core/GameEventSystem.h"
#include "core/ServiceLocator.h"
#include "economy/Wallet.h"
#include "economy/progress/GameData.h"
#include "hotel/GameSession.h"
#include "hotel/upgrades/BaseUpgrader.h"
#include "hotel/upgrades/UpgradeHotelEvent.h"

namespace game {

namespace {

GameSession& OpenSession() {
  // Without an open hotel the caller gets an exception rather than a condition that never fires.
  if (GameSession* session = ServiceLocator<GameSession>::Get()) return *session;
  throw std::logic_error("no hotel is open");
}

}  // namespace

void RegisterConditions() {
  engine::RegisterKind<ICondition, AndCondition>("And");
  engine::RegisterKind<ICondition, OrCondition>("Or");
  engine::RegisterKind<ICondition, IsEnoughMoneyCondition>("EnoughMoney");
  engine::RegisterKind<ICondition, IsLevelReachedCondition>("ObjectLevel");
  engine::RegisterKind<ICondition, HotelLevelReachedCondition>("HotelLevel");
}

void CompositeCondition::Initialize() {
  for (const auto& condition : conditions) {
    // Subscribed before the child starts, so nothing that it might raise while starting is lost.
    condition->OnConditionFullfiled.Add(this, &CompositeCondition::Condition_OnConditionFullfiled);
    condition->Initialize();
  }
}

void CompositeCondition::Deinitialize() {
  for (const auto& condition : conditions) {
    condition->OnConditionFullfiled.Remove(this, &CompositeCondition::Condition_OnConditionFullfiled);
    condition->Deinitialize();
  }
}

void CompositeCondition::Condition_OnConditionFullfiled(ICondition&) {
  // One child's event is only a reason to count again. In an AndCondition of two, the first gives
  // 1 of 2 and stays silent; the second gives 2 of 2 and raises.
  if (IsTrue()) OnConditionFullfiled.Raise(*this);
}

int CompositeCondition::CountTrue() const {
  return static_cast<int>(std::ranges::count_if(conditions, [](const auto& condition) { return condition->IsTrue(); }));
}

std::vector<std::shared_ptr<ICondition>> CompositeCondition::CopyConditions() const {
  std::vector<std::shared_ptr<ICondition>> copies;
  // The children are copied too, so that each copy has its own subscriptions and can be started
  // and stopped alone.
  for (const auto& condition : conditions) copies.push_back(condition->Copy());
  return copies;
}

void AndCondition::Describe(engine::Fields<AndCondition>& fields) {
  fields.Add<&AndCondition::conditions>("conditions");
}
std::shared_ptr<ICondition> AndCondition::Copy() const {
  auto copy = std::make_shared<AndCondition>();
  copy->conditions = CopyConditions();
  return copy;
}
bool AndCondition::IsTrue() const { return CountTrue() == static_cast<int>(conditions.size()); }

void OrCondition::Describe(engine::Fields<OrCondition>& fields) { fields.Add<&OrCondition::conditions>("conditions"); }
std::shared_ptr<ICondition> OrCondition::Copy() const {
  auto copy = std::make_shared<OrCondition>();
  copy->conditions = CopyConditions();
  return copy;
}
// With no children the count is 0, so unlike AndCondition this one is false when empty.
bool OrCondition::IsTrue() const { return CountTrue() > 0; }

void IsEnoughMoneyCondition::Describe(engine::Fields<IsEnoughMoneyCondition>& fields) {
  fields.Add<&IsEnoughMoneyCondition::moneyAmount>("moneyAmount");
}
std::shared_ptr<ICondition> IsEnoughMoneyCondition::Copy() const {
  auto copy = std::make_shared<IsEnoughMoneyCondition>();
  copy->moneyAmount = moneyAmount;
  return copy;
}
bool IsEnoughMoneyCondition::IsTrue() const {
  return The<Wallet>().GetValue(moneyAmount.currency) >= moneyAmount.value;
}
void IsEnoughMoneyCondition::Initialize() {
  The<Wallet>().OnChange.Add(this, &IsEnoughMoneyCondition::Wallet_OnChange);
}
void IsEnoughMoneyCondition::Deinitialize() {
  // The wallet may already be unregistered when this runs, and then there is nothing to
  // unsubscribe from.
  if (auto* wallet = ServiceLocator<Wallet>::Get())
    wallet->OnChange.Remove(this, &IsEnoughMoneyCondition::Wallet_OnChange);
}
void IsEnoughMoneyCondition::Wallet_OnChange(game::Currency, float) {
  // Checked on a change of any currency. If 100 is needed, changes to 120 and then to 130 raise
  // twice.
  if (IsTrue()) OnConditionFullfiled.Raise(*this);
}

IsLevelReachedCondition::IsLevelReachedCondition(engine::Ref<BaseUpgrader> target, int level)
    : target(std::move(target)), level(level) {}
void IsLevelReachedCondition::Describe(engine::Fields<IsLevelReachedCondition>& fields) {
  fields.Add<&IsLevelReachedCondition::target>("target").Add<&IsLevelReachedCondition::level>("level");
}
std::shared_ptr<ICondition> IsLevelReachedCondition::Copy() const {
  return std::make_shared<IsLevelReachedCondition>(target, level);
}
// Needs a living target; only Deinitialize allows for one that is gone.
bool IsLevelReachedCondition::IsTrue() const { return target->currentLevel >= level; }
void IsLevelReachedCondition::Initialize() {
  target->OnItemLevelChanged.Add(this, &IsLevelReachedCondition::Target_OnItemLevelChanged);
}
void IsLevelReachedCondition::Deinitialize() {
  if (target) target->OnItemLevelChanged.Remove(this, &IsLevelReachedCondition::Target_OnItemLevelChanged);
}
void IsLevelReachedCondition::Target_OnItemLevelChanged(int, bool) {
  if (IsTrue()) OnConditionFullfiled.Raise(*this);
}

void HotelLevelReachedCondition::Describe(engine::Fields<HotelLevelReachedCondition>& fields) {
  fields.Add<&HotelLevelReachedCondition::level>("level");
}
std::shared_ptr<ICondition> HotelLevelReachedCondition::Copy() const {
  return std::make_shared<HotelLevelReachedCondition>(level);
}
bool HotelLevelReachedCondition::IsTrue() const {
  const GameData& data = The<GameData>();
  // Meaningful only after Initialize, as the level to reach is 0 until then. The `true` asks for
  // the level over all prestiges, to match `_calculatedLevel`.
  return data.GetHotelLevel(data.CurrentHotelId(), true) >= _calculatedLevel;
}
void HotelLevelReachedCondition::Initialize() {
  // Comes first because it may throw, and at this point nothing has been subscribed.
  _session = OpenSession();
  const GameData& data = The<GameData>();
  const HotelId hotel = data.CurrentHotelId();
  const int prestige = data.GetHotelPrestige(hotel);
  // Each prestige adds the maximum level less one. With level 5, prestige 2 and a maximum of 10,
  // the goal is 5 + 2 * 9 = 23; with prestige 0 it stays 5. It is fixed here, so a later prestige
  // doesn't move it.
  _calculatedLevel = level + (prestige > 0 ? prestige * (data.GetHotelMaxLevel(hotel, false) - 1) : 0);
  The<GameEventSystem>().Listener.Add(this, &HotelLevelReachedCondition::Events_Listener);
}
void HotelLevelReachedCondition::Deinitialize() {
  // The session is set only by Initialize, so without that call nothing is removed.
  if (_session) The<GameEventSystem>().Listener.Remove(this, &HotelLevelReachedCondition::Events_Listener);
}
void HotelLevelReachedCondition::Events_Listener(const IEvent& evt) {
  // The type of event is tested first, so other events don't cost a look at the game data.
  if (evt.As<UpgradeHotelEvent>() && IsTrue()) OnConditionFullfiled.Raise(*this);
}

}  // namespace game
