#pragma once

#include <memory>

#include "core/HotelId.h"
#include "economy/Cost.h"
#include "economy/MoneySourceTarget.h"
#include "engine/assets/Assets.h"
#include "engine/task/Task.h"
#include "hotel/money/LooseBills.h"

namespace game {
class StackOfMoney;

/// Pays out what a hotel earns, as bills (banknotes) that somebody has to collect.
class Bills : public engine::Mortal {
 public:
  /// Call before the first payment. Bills become children of `hotel`.
  engine::Task<> Load(engine::Node& hotel, HotelId id);
  /// From now on, all payments go straight to the wallet.
  void Close();

  /// Puts a payment on a stack, as bills that fly there from `startPosition`.
  void StackMoney(StackOfMoney& stack, engine::vec3 startPosition, const Price& price, bool necessaryVisual);
  struct ThrownMoney {
    Price price;
    engine::vec3 from{0};
    MoneySourceTarget source = MoneySourceTarget::None;
    float collectDelay = 0;  // seconds until it can be picked up
    float force = -1;        // below 0: the usual one
    bool triggersPiggyBank = false;
  };
  /// Throws the whole amount as one bill.
  void DropMoneyTips(const ThrownMoney& money);
  /// Throws the amount as several bills.
  void DropFixedMoney(const ThrownMoney& money, int bills);
  /// The bills that lie about in the hotel.
  const LooseBills& Loose() const { return _looseBills; }

  /// The value plus the character's income bonus, which comes from levels and costumes. `CheckTipsReward` adds the
  /// bonus on tips instead.
  float CheckServeReward(float baseValue) const;
  float CheckTipsReward(float baseValue) const;
  void SetIncomeScaler(float scaler) { _incomeModifier = scaler; }
  void SetTipsScaler(float scaler) { _tipsIncomeModifier = scaler; }

 private:
  Money* CreateBill(const Price& price, engine::vec3 position, MoneySourceTarget source, bool triggerPiggy);

  engine::Ref<engine::Node> _hotel;
  engine::OrderedMap<Currency, std::shared_ptr<engine::Prefab>> _moneyTemplates;
  LooseBills _looseBills;
  float _incomeModifier = 1, _tipsIncomeModifier = 1;
};

}  // namespace game
