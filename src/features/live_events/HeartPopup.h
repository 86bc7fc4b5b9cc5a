#pragma once

#include "engine/ui/Group.h"
#include "features/live_events/EventPopup.h"
#include "features/live_events/shop/HeartShopPage.h"
#include "features/live_events/wheel/WheelPage.h"

namespace game {
class TopPanel;
}
namespace game::live_events {

/// Opens the popup with the wheel of luck and the heart shop.
struct ShowHearts {};

/// An `EventPopup` whose pages are the wheel of luck and the heart shop, with the player's tickets and hearts at the
/// top.
class HeartPopup : public EventPopup {
 public:
  using Asks = ShowHearts;

  static void Describe(engine::Fields<HeartPopup>& fields);
  void OnCreated() override;
  void Show(const ShowEvent& question) override;
  void Deinitialize() override;

  // What the lessons show and point at.
  WheelPage& Wheel() const { return *GetNode().GetBelow<WheelPage>(true); }
  HeartShopPage& Shop() const { return *GetNode().GetBelow<HeartShopPage>(true); }
  void ShowWheel() { ShowGoals(); }
  engine::Node& ShopTab() const { return RankingButton(); }
  bool IsShowingShop() const { return !IsShowingGoals(); }

 private:
  void ShowAlerts() const;

  engine::Ref<TopPanel> _balances;
  engine::Ref<UIEventTimer> _time;
  engine::Ref<engine::Node> _wheelAlert, _shopAlert;
  std::vector<engine::Ref<engine::Group>> _closedWhileTurning;
};

/// Marks the event's emblem on the HUD while tickets or hearts can be spent, and calls `ReportHeartMoney` when their
/// number changes.
engine::Task<> WatchHearts(GameSession& hotel);

}  // namespace game::live_events
