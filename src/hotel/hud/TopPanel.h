#pragma once

#include <vector>

#include "core/ReactiveProperty.h"
#include "economy/Currency.h"
#include "engine/scene/Component.h"

namespace engine {
class Group;
}
namespace game {
class StarsBar;
class GameSession;

class MoneyCounter;
class ResourcesCounter;

/// The balances at the top of the HUD and of popups that change them, and the hotel's stars.
class TopPanel : public engine::Component {
 public:
  game::ReactiveProperty<bool> IsCountersInteractable;

  static void Describe(engine::Fields<TopPanel>& fields);

  void Initialize(GameSession& session);
  /// Shows the balances; the soft currency is the hotel's own. When interactive, a tap leads to the shop.
  void EnableCurrencyCounters(bool interactive);
  void EnableStarsBar(bool interactable = false);
  /// Water and electricity, if the hotel needs or has any.
  void EnableResources();
  void Deinitialize();

  game::StarsBar* StarsBar() const;
  /// Null for a currency that isn't shown here.
  MoneyCounter* CounterOf(Currency currency) const;

 private:
  std::vector<MoneyCounter*> Counters() const;

  engine::Ref<engine::Node> _currencies;
  engine::Ref<game::StarsBar> _stars;
  engine::Ref<ResourcesCounter> _resources;
  engine::Ref<GameSession> _session;
};

}  // namespace game
