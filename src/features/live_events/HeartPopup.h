#pragma once

#include "engine/ui/Group.h"
#include "features/live_events/EventPopup.h"

namespace game {
class TopPanel;
}
namespace game::live_events {

/// The wheel of luck and the heart shop.
struct ShowHearts {};

/// The same frame as for the hunts, with other pages and the balances above.
class HeartPopup : public EventPopup {
 public:
  using Asks = ShowHearts;

  static void Describe(engine::Fields<HeartPopup>& fields);
  void OnCreated() override;
  void Show(const ShowEvent& question) override;
  void Deinitialize() override;

 private:
  void ShowAlerts() const;

  engine::Ref<TopPanel> _balances;
  engine::Ref<engine::Node> _wheelAlert, _shopAlert;
  std::vector<engine::Ref<engine::Group>> _closedWhileTurning;
};

/// There is something to do with tickets or hearts: the emblem on the HUD says so.
engine::Task<> WatchHearts(GameSession& hotel);

}  // namespace game::live_events
