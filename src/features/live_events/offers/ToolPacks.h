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
  int reward = 0;
  Price price, priceWithoutDiscount;
  float discountValue = 0;  // 0.15: so much less than usual
  static void Describe(engine::Fields<ToolPack>& fields);
  bool HasDiscount() const { return discountValue > 0; }
};

/// So many tools of the running event. Who has paid for them and gets them too late gets what they cost in gems.
Rewards ToolsOrTheirWorth(int count);

/// One of them in the shop.
class ToolPackCell : public engine::Component {
 public:
  static void Describe(engine::Fields<ToolPackCell>& fields);
  void OnCreated() override;
  void Initialize(const ToolPack& pack, int size);

 private:
  /// In the step in which it was paid for.
  void Give();

  ToolPack _pack;
  engine::Ref<engine::Image> _icon;
  engine::Ref<engine::Text> _amount, _percent, _usualPrice;
  engine::Ref<engine::Node> _discount;
  engine::Ref<GemsButton> _buy;
  Disposables _subscriptions;
};

/// The card of the shop with all of them.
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
