/*
 * Runs a row of currency counters and a stars bar: Initialize keeps the session, hides the
 * counters and hooks their buttons to the shop, and the two Enable methods later show each part
 * with that session's data. Initialize therefore has to come first. The counters aren't stored but
 * looked up below _currencies each time.
 */
#include "ui/TopPanel.h"

#include "engine/tween/Tween.h"
#include "engine/ui/Group.h"
#include "progression/StarsBar.h"
#include "startup/GameData.h"
#include "startup/GameSession.h"
#include "startup/HotelsData.h"
#include "ui/CurrencyButton.h"
#include "ui/MoneyCounter.h"
#include "ui/UIController.h"

namespace ui {

namespace {

bool IsThereAShop() {
  return UIController::Instance && UIController::Instance->PopupManager().HasTemplate(PopupType::InAppPopup);
}

}  // namespace

void TopPanel::Describe(engine::Fields<TopPanel>& fields) {
  fields.Add<&TopPanel::_currencies>("currencies").Add<&TopPanel::_stars>("stars");
  fields.Add<&TopPanel::_eventCounters>("eventCounters");
}

std::vector<MoneyCounter*> TopPanel::Counters() const { return _currencies->GetAllBelow<MoneyCounter>(true); }

void TopPanel::Initialize(startup::GameSession& session) {
  _session = session;
  _currencies->SetActive(false);
  for (MoneyCounter* counter : Counters()) {
    auto* button = counter->GetNode().Get<engine::Button>();
    if (!button) continue;
    // The currency is read at the tap, not now, so the shop opens for whatever the counter holds
    // by then. Each call of Initialize adds one more handler.
    button->onClick.Add({*this, [counter] {
                           using Source = store::InappPopupOpenEvent::OpenSource;
                           const bool isGems = counter->Currency() == Currency::Gem;
                           OpenShop(counter->Currency(),
                                    isGems ? Source::Ingame_Screen_Gems : Source::Ingame_Screen_Soft);
                         }});
  }
}

void TopPanel::EnableCurrencyCounters(bool interactive) {
  // Without a shop popup to open, the counters stay inert even if `interactive` is true.
  IsCountersInteractable.SetValue(interactive && IsThereAShop());
  _currencies->SetActive(true);
  const startup::GameData& data = *_session->GameData;
  for (MoneyCounter* counter : Counters()) {
    // A repeated call initializes no counter twice, but the soft one is given the currency of the
    // session's hotel each time.
    if (!counter->IsInitialized()) counter->Initialize(_session->GameData);
    if (data.currencyData->IsSoftCurrency(counter->Currency())) {
      counter->ForceSetCurrency(data.hotelsData->GetCurrencyByHotel(_session->hotel));
    }
    counter->SetInteractivity(IsCountersInteractable.Value());
  }
}

void TopPanel::EnableStarsBar(bool interactable) {
  if (!_stars) return;
  _stars->GetNode().SetActive(true);
  _stars->Initialize(*_session);
  _stars->SetInteractivity(interactable);
}

void TopPanel::Deinitialize() {
  if (_stars) _stars->Deinitialize();
  for (MoneyCounter* counter : Counters()) counter->Deinitialize();
}

// Starts from the current alpha, after killing an earlier fade so that two don't pull at the same
// value. Showing waits 0.4 s and is done after 0.6 s; hiding starts at once and takes 0.2 s.
void TopPanel::SetVisible(bool visible) {
  auto& group = GetNode().Need<engine::Group>();
  engine::KillTweensOf(*this);
  engine::TweenFloat([&group] { return group.alpha; }, [&group](float alpha) { group.alpha = alpha; }, visible, 0.2f)
      .Delay(visible ? 0.4f : 0)
      .Link(*this);
}

progression::StarsBar* TopPanel::StarsBar() const { return _stars.Get(); }

MoneyCounter* TopPanel::CounterOf(Currency currency) const {
  for (MoneyCounter* counter : Counters()) {
    if (counter->Currency() == currency) return counter;
  }
  return nullptr;
}

// Hands out each place once, front first: with two places, the third call throws. The node is
// taken before the erase, which removes its entry from the list.
engine::Node& TopPanel::GetFreeEventCounterLayout() {
  if (_eventCounters.empty()) throw std::runtime_error("Have no free layout left");
  engine::Node& place = *_eventCounters.front();
  _eventCounters.erase(_eventCounters.begin());
  return place;
}

}  // namespace ui
