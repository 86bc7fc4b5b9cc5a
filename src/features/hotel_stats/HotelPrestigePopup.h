#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "hotel/HotelStats.h"
#include "ui/Popup.h"

namespace game::hotel_stats {

/// Offers a finished hotel a fresh start, and shows what comes with it. The code that asks closes it.
class HotelPrestigePopup : public Popup<PrestigeOffer> {
 public:
  static void Describe(engine::Fields<HotelPrestigePopup>& fields);
  void OnCreated() override;
  void Show(const PrestigeOffer& offer) override;

 private:
  void Answer(bool isAccepted);

  engine::Ref<engine::Button> _yes, _no, _close;
  engine::Ref<engine::Text> _tokensReward, _moneyReward;
  engine::Ref<engine::Node> _tokensRoot, _moneyRoot;
};

}  // namespace game::hotel_stats
