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

/// What a hotel pays, as bills on their way to the player.
class Bills : public engine::Mortal {
 public:
  /// Before the first payment. The bills will be parts of the hotel.
  engine::Task<> Load(engine::Node& hotel, HotelId id);
  /// From now on the wallet gets everything at once.
  void Close();

  /// Puts a payment on the stack of whoever earned it, as bills that fly there from `startPosition`.
  void StackMoney(StackOfMoney& stack, engine::vec3 startPosition, const Price& price, bool necessaryVisual);
  struct ThrownMoney {
    Price price;
    engine::vec3 from{0};
    MoneySourceTarget source = MoneySourceTarget::None;
    float collectDelay = 0;  // seconds until it can be picked up
    float force = -1;        // below 0: the usual one
    bool triggersPiggyBank = false;
  };
  /// Throws one bill that is worth all of it.
  void DropMoneyTips(const ThrownMoney& money);
  /// The same in several bills.
  void DropFixedMoney(const ThrownMoney& money, int bills);
  /// Those that lie about.
  const LooseBills& Loose() const { return _looseBills; }

  /// With the modifiers that the player's stats give.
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
