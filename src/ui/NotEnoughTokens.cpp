/*
 * Offers missing tokens for gems in a popup. Initialize keeps the data and sets up the panel, the
 * reward cell and the gem button, whose click leads to Bought. That announces the reward with two
 * events, for the flight and for the change of currency, and then has the session collect it.
 */
#include "ui/NotEnoughTokens.h"

#include "core/ReactiveData.h"
#include "startup/GameData.h"
#include "startup/GameSession.h"
#include "ui/CurrencyButton.h"
#include "ui/CurrencyEvents.h"
#include "ui/RewardCell.h"
#include "ui/TopPanel.h"
#include "ui/Wallet.h"

namespace ui {

void NotEnoughTokens::Describe(engine::Fields<NotEnoughTokens>& fields) {
  using T = NotEnoughTokens;
  fields.Inherit<PopupBase>().Add<&T::_rewardCell>("rewardCell").Add<&T::_gemButton>("gemButton");
  fields.Add<&T::_closeButton>("closeButton").Add<&T::_topPanel>("topPanel");
}

void NotEnoughTokens::OnCreated() {
  PopupBase::OnCreated();
  _gemButton->onClick.Add(this, &NotEnoughTokens::Bought);
  _closeButton->onClick.Add({*this, [this] { Close(); }});
}

void NotEnoughTokens::Initialize(const std::shared_ptr<PopupData>& data) {
  _popupData = std::dynamic_pointer_cast<NotEnoughTokensData>(data);
  // Null data and data of another type both end here, as the cast gives null for either.
  if (!_popupData) throw std::invalid_argument("tokens to sell need their data");
  startup::GameSession& session = *_popupData->session;
  _topPanel->Initialize(session);
  _topPanel->EnableCurrencyCounters(false);
  if (session.ReactiveData) session.ReactiveData->CreateEventCounter.Notify(*_topPanel);
  _rewardCell->Initialize(_popupData->reward.value, _popupData->reward.currency, *session.GameData);
  // The button takes a whole number of gems, so the price is rounded first.
  _gemButton->Initialize(session, static_cast<int>(engine::RoundHalfEven(_popupData->price.value)),
                         _popupData->placement, _popupData->openSource);
}

void NotEnoughTokens::Deinitialize() {
  _topPanel->Deinitialize();
  _gemButton->Deinitialize();
}

/// The gems are paid.
void NotEnoughTokens::Bought(SimpleButton&) {
  // Comes first, so that another press cannot grant the reward again while the popup is still
  // open.
  _gemButton->SetInteractable(false);
  startup::GameSession& session = *_popupData->session;
  const Price& reward = _popupData->reward;
  // Read before the reward is collected, since both events report the old balance: with 5 tokens
  // and a reward of 20, they carry 5 and 20.
  const float before = session.GameData->wallet->GetValue(reward.currency);
  const auto flight = std::make_shared<MoneyFlightInfo>();
  flight->flightStartPoint = _rewardCell->IconRoot();
  flight->useCurrentWindow = true;
  // Travels with the flight instead of being called here, where the tokens have not landed yet.
  flight->flightEndAction = _popupData->onTokensBought;
  session.Events->Emit(MoneyFlightEvent{reward.currency, reward.value, before, flight});
  session.Events->Emit(CurrencyChangeEvent{.place = _popupData->placement,
                                           .currency = reward.currency,
                                           .amount = reward.value,
                                           .amountBefore = before,
                                           .shouldUseAnimation = true});
  session.CollectMoney(reward);
}

}  // namespace ui
