#pragma once

#include "core/Disposable.h"
#include "economy/Cost.h"
#include "economy/MoneySourceTarget.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Node.h"
#include "engine/task/Task.h"

namespace game {
class GameSession;

/// A bill: a banknote in the hotel. It is worth its base value, or more if it is paid while the premium income is on;
/// only base values are ever stored.
class Money final : public engine::Component {
 public:
  static constexpr float kPremiumIncome = 2;

  game::Currency currency = game::Currency::Dollar;
  engine::Ref<engine::ThrownBody> rb;
  engine::Ref<engine::Collider> col;  // its size is also the room that the bill takes on a stack
  engine::Ref<engine::Node> defaultSkin, premiumSkin;

  bool IsCanCollect = false;  // false at first for a thrown bill
  MoneySourceTarget Source = MoneySourceTarget::None;
  bool TriggerPiggy = false;

  ~Money() override;
  static void Describe(engine::Fields<Money>& fields);

  /// The first thing to be called on a new bill; again when its source changes.
  void Init(MoneySourceTarget source, bool triggerPiggy);
  void SetValue(float value) { _value = value; }
  float BaseValue() const { return _value; }
  float Value() const { return Worth(_value, Source); }
  Price ToPrice() const { return {currency, Value()}; }
  bool AffectedByPremiumIncome() const { return IsAffectedByPremiumIncome(Source); }
  /// Throws the bill up; it can be collected after `collectTimeout` seconds. A negative force means the usual one.
  void Drop(float collectTimeout, float force);

  /// On its way to a collector: nobody else can have it.
  bool IsTaken() const { return _isTaken; }
  void Take();

  /// What a base value is worth now, with the premium income if that is on.
  static float Worth(float baseValue, MoneySourceTarget source);

 private:
  static bool IsAffectedByPremiumIncome(MoneySourceTarget source) { return source != MoneySourceTarget::Instant_Offer; }
  void UpdateSkin(bool isPremiumIncomeActive);
  engine::Task<> LetCollectAfter(float seconds);

  DisposablePtr _premiumIncome;  // subscription to its beginning and end
  float _value = 0;
  bool _isTaken = false;
};

void PayToWallet(const Price& price, const std::string& place, bool triggerPiggy);

}  // namespace game
