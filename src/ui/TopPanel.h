#pragma once

#include <vector>

#include "core/ReactiveProperty.h"
#include "engine/scene/Component.h"
#include "ui/Currency.h"

namespace engine {
class Group;
}
namespace progression {
class StarsBar;
}
namespace startup {
class GameSession;
}

namespace ui {

class MoneyCounter;

/// The balances at the top of the HUD and of popups that change them, and the hotel's stars.
class TopPanel : public engine::Component {
 public:
  core::ReactiveProperty<bool> IsCountersInteractable;

  static void Describe(engine::Fields<TopPanel>& fields);

  void Initialize(startup::GameSession& session);
  /// Shows them; the soft currency is the hotel's own. When interactive, a tap leads to the shop.
  void EnableCurrencyCounters(bool interactive);
  void EnableStarsBar(bool interactable = false);
  void Deinitialize();
  void SetVisible(bool visible);

  progression::StarsBar* StarsBar() const;
  /// None for a currency that isn't shown here.
  MoneyCounter* CounterOf(Currency currency) const;
  /// A place for the counter of a live event; throws when all are taken.
  engine::Node& GetFreeEventCounterLayout();

 private:
  std::vector<MoneyCounter*> Counters() const;

  engine::Ref<engine::Node> _currencies;
  engine::Ref<progression::StarsBar> _stars;
  std::vector<engine::Ref<engine::Node>> _eventCounters;  // free places
  engine::Ref<startup::GameSession> _session;
};

}  // namespace ui
