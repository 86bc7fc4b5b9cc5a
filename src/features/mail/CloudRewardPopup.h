#pragma once

#include "economy/CurrencyData.h"
#include "engine/ui/Button.h"
#include "hotel/hud/RewardCell.h"
#include "ui/Popup.h"

namespace game::mail {

/// Money that has come from the cloud. Mails have a popup of their own, so nobody asks this but testers, who get an
/// example.
struct CloudMoney {
  std::vector<Price> money = {{Currency::Dollar, 2000}, {Currency::Ticket, 5}, {Currency::Gem, 100}};
};

/// Large in front: the gems, or else the first of it. Up to three others stand below.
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
