/*
 * Connects the balance counters, the stars bar and the resources display to one hotel session.
 * `Initialize` stores that session, hides the counters and wires their taps; the `Enable...`
 * methods read the session, so it has to come first. The stars bar and the resources display may
 * be absent, but the currencies node has to be there.
 */
#include "hotel/hud/TopPanel.h"

#include "core/ServiceLocator.h"
#include "economy/balance/TessomGameConfig.h"
#include "engine/ui/Group.h"
#include "hotel/GameSession.h"
#include "hotel/hud/CurrencyButton.h"
#include "hotel/hud/MoneyCounter.h"
#include "hotel/hud/ResourcesCounter.h"
#include "hotel/hud/StarsBar.h"
#include "hotel/rooms/RoomResourcesManagementService.h"
#include "ui/Popup.h"

namespace game {

void TopPanel::Describe(engine::Fields<TopPanel>& fields) {
  fields.Add<&TopPanel::_currencies>("currencies").Add<&TopPanel::_stars>("stars");
  fields.Add<&TopPanel::_resources>("resources");
}

// Searches below `_currencies` at each call, so no list has to be kept in step with the scene.
std::vector<MoneyCounter*> TopPanel::Counters() const { return _currencies->GetAllBelow<MoneyCounter>(true); }

void TopPanel::Initialize(GameSession& session) {
  _session = session;
  _currencies->SetActive(false);
  for (MoneyCounter* counter : Counters()) {
    auto* button = counter->GetNode().Get<engine::Button>();
    if (!button) continue;
    // The currency is read at the tap, not here. It also picks the source passed to `OpenShop`:
    // gems give `Ingame_Screen_Gems`, tokens `Shop`, and the rest `Ingame_Screen_Soft`.
    button->onClick.Add({*this, [counter] {
                           using Source = InappPopupOpenEvent::OpenSource;
                           const Currency currency = counter->Currency();
                           OpenShop(currency, currency == Currency::Gem     ? Source::Ingame_Screen_Gems
                                              : currency == Currency::Token ? Source::Shop
                                                                            : Source::Ingame_Screen_Soft);
                         }});
  }
}

void TopPanel::EnableCurrencyCounters(bool interactive) {
  // Set before the loop, which reads it back. Even a request for interactive counters yields false
  // while `VisitShop` can't be asked.
  IsCountersInteractable.SetValue(interactive && CanAsk<VisitShop>());
  _currencies->SetActive(true);
  for (MoneyCounter* counter : Counters()) {
    counter->ShowMoneyOf(_session->hotel);
    counter->SetInteractivity(IsCountersInteractable.Value());
  }
}

void TopPanel::EnableStarsBar(bool interactable) {
  if (!_stars) return;
  _stars->GetNode().SetActive(true);
  _stars->Initialize(*_session);
  _stars->SetInteractivity(interactable);
}

void TopPanel::EnableResources() {
  // Anything but exactly 1 in the remote setting leaves the display uninitialized.
  if (!_resources || Remote().IsBuilderOn != 1) return;
  const auto& supplies = The<RoomResourcesManagementService>();
  _resources->Initialize(supplies.GetResourcesBalanceForHotel(_session->hotel), _session->hotel,
                         [](SupplyType type) { The<RoomResourcesManagementService>().OnRedirectToBuilder(type); });
}

void TopPanel::Deinitialize() {
  if (_resources) _resources->Deinitialize();
  if (_stars) _stars->Deinitialize();
  for (MoneyCounter* counter : Counters()) counter->Deinitialize();
}

game::StarsBar* TopPanel::StarsBar() const { return _stars.Get(); }

MoneyCounter* TopPanel::CounterOf(Currency currency) const {
  for (MoneyCounter* counter : Counters()) {
    if (counter->Currency() == currency) return counter;
  }
  return nullptr;
}

}  // namespace game
