#pragma once

#include "engine/ui/Button.h"
#include "hotel/hud/RewardCell.h"
#include "ui/Popup.h"

namespace game::live_events {

/// Says that the days of the heart have ended, and what became of hearts and tickets. True once the player has seen it.
struct HeartsOver {
  Rewards exchanged, won;
};

class HeartsOverPopup : public Popup<HeartsOver> {
 public:
  static void Describe(engine::Fields<HeartsOverPopup>& fields);
  void OnCreated() override;
  void Show(const HeartsOver& result) override;

 private:
  void Take();

  engine::PrefabRef _cell, _wonCell;
  engine::Ref<engine::Node> _exchanged, _arrow, _won, _text, _thanks;
  engine::Ref<engine::Button> _exchange, _ok, _close;
};

}  // namespace game::live_events
