#pragma once

#include "ui/Popup.h"

namespace game {
class RewardedButtonWithCurrency;

/// Will he have a room at once? It takes an advert or gems.
struct VipOffer {};

class VipOfferPopup : public Popup<VipOffer> {
 public:
  static void Describe(engine::Fields<VipOfferPopup>& fields);
  void OnCreated() override;
  void Show(const VipOffer& offer) override;
  void OnShow() override;

 private:
  engine::Ref<RewardedButtonWithCurrency> _welcome;
};

}  // namespace game
