#pragma once

#include <deque>
#include <functional>

#include "economy/balance/HotelsData.h"
#include "engine/assets/Assets.h"
#include "engine/tween/Tween.h"
#include "hotel/hud/CurrencyButton.h"

namespace game::hotel_stats {

using IncomeUpgrade = HotelsData::PassiveIncomeUpgradeInfo;

/// An upgrade that brings more income, with its price.
class IncomeUpgradeCell : public engine::Component {
 public:
  static void Describe(engine::Fields<IncomeUpgradeCell>& fields);

  /// `onBought` is called when the upgrade is paid for.
  void Initialize(const IncomeUpgrade& upgrade, std::function<void()> onBought);
  void Show();
  /// Can't be bought for a moment: a second tap in the same place was not meant for it.
  void Rest();
  /// Slides out, and makes room for the next one.
  void Hide(std::function<void()> onComplete);

 private:
  engine::Ref<LocalizedText> _name, _reward;
  engine::Ref<CurrencyButton> _button;
  engine::Ref<engine::Node> _body;
  engine::Tween _waking;
};

/// The next few income upgrades of a hotel. Each can be bought once.
class IncomeUpgradesHandler : public engine::Component {
 public:
  static void Describe(engine::Fields<IncomeUpgradesHandler>& fields);
  void Initialize(HotelId hotel, std::function<void()> onIncomeUpdated);

 private:
  void UpdateCells();
  void OnItemUsed(IncomeUpgradeCell& cell, PassiveIncomeUpgradeType type);

  engine::PrefabRef _cell;
  int _preferredCells = 3;
  HotelId _hotel = HotelId::None;
  int _cells = 0;                        // on show
  bool _isShown = false;                 // the first cells are in place; those added later can't be pressed at once
  std::deque<IncomeUpgrade> _infosLeft;  // not on show yet
  std::function<void()> _onIncomeUpdated;
};

}  // namespace game::hotel_stats
