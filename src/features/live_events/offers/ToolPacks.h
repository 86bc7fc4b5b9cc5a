#pragma once

#include "core/Disposable.h"
#include "economy/Rewards.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "hotel/hud/CurrencyButton.h"
#include "ui/UIEventTimer.h"

namespace game::live_events {

/// Tools of the running event, for gems.
struct ToolPack {
  int size = 0;  // 1 to 3: chooses the picture
  int reward = 0;
  Price price, priceWithoutDiscount;
  float discountValue = 0;  // 0.15: 15 % less than usual
  static void Describe(engine::Fields<ToolPack>& fields);
  bool HasDiscount() const { return discountValue > 0; }
};

/// `count` tools of the running event, or gems of the same worth when it is already over.
Rewards ToolsOrTheirWorth(int count);

/// One of the packs in the shop.
class ToolPackCell : public engine::Component {
 public:
  static void Describe(engine::Fields<ToolPackCell>& fields);
  void OnCreated() override;
  void Initialize(const ToolPack& pack);

 private:
  /// Runs in the same step as the payment, so that a save holds both or neither.
  void Give();

  ToolPack _pack;
  engine::Ref<engine::Image> _icon;
  engine::Ref<engine::Text> _amount, _percent, _usualPrice;
  engine::Ref<engine::Node> _discount;
  engine::Ref<GemsButton> _buy;
  Disposables _subscriptions;
};

/// The card in the shop that holds all packs of tools.
class ToolPacksCard : public engine::Component {
 public:
  static void Describe(engine::Fields<ToolPacksCard>& fields);
  void OnCreated() override;

 private:
  engine::PrefabRef _cell;
  engine::Ref<engine::Node> _cells;
  engine::Ref<UIEventTimer> _timer;
};

void RegisterToolPacks();

}  // namespace game::live_events
