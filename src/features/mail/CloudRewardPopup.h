#pragma once

#include "economy/CurrencyData.h"
#include "engine/ui/Button.h"
#include "hotel/hud/RewardCell.h"
#include "ui/Popup.h"

namespace game::mail {

/// The game never opens this popup: gifts by mail use `GrantedRewards`. Test tools open it with these example amounts.
struct CloudMoney {
  std::vector<Price> money = {{Currency::Dollar, 2000}, {Currency::Ticket, 5}, {Currency::Gem, 100}};
};

/// Shows the gems large in front, or else the first amount. Up to three others stand below.
class CloudRewardPopup : public Popup<CloudMoney> {
 public:
  static void Describe(engine::Fields<CloudRewardPopup>& fields);
  void OnCreated() override;
  void Show(const CloudMoney& gift) override;

 private:
  engine::Ref<engine::Button> _claimButton;
  engine::Ref<RewardCell> _mainItem;
  engine::Ref<engine::Node> _list;
};

}  // namespace game::mail
