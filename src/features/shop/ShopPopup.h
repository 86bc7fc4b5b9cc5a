#pragma once

#include "economy/InappPopupOpenEvent.h"
#include "engine/ui/Button.h"
#include "engine/ui/ScrollView.h"
#include "ui/Popup.h"

namespace game {
class TopPanel;
}

namespace game::shop {

class ShopPopup : public Popup<VisitShop> {
 public:
  static void Describe(engine::Fields<ShopPopup>& fields);
  /// When another popup takes its place, the shop comes back after it.
  bool IsStackable() const override { return true; }
  void Show(const VisitShop& visit) override;
  void Deinitialize() override;

 private:
  void ScrollTo(InAppShopItemType section);

  engine::Ref<TopPanel> _topPanel;
  engine::Ref<engine::ScrollView> _scroll;
  engine::OrderedMap<InAppShopItemType, engine::Ref<engine::Node>> _sections;  // the first card of each type
};

}  // namespace game::shop
