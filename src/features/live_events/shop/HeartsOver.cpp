/*
 * Shows what became of the hearts when the event ended, and animates the prizes on the way out.
 * `Show` fills one row with exchanged items and one with prizes, and `Take` later walks the cells
 * of the prize row to send a flight for each. Nothing is paid here: the flights only replay a
 * change that the wallet already contains.
 */
#include "features/live_events/shop/HeartsOver.h"

#include "core/GameEventSystem.h"
#include "economy/CurrencyEvents.h"
#include "economy/Wallet.h"
#include "ui/PopIn.h"

namespace game::live_events {

void HeartsOverPopup::Describe(engine::Fields<HeartsOverPopup>& fields) {
  using T = HeartsOverPopup;
  fields.Inherit<PopupBase>().Add<&T::_cell>("cell").Add<&T::_wonCell>("wonCell").Add<&T::_exchanged>("exchanged");
  fields.Add<&T::_arrow>("arrow").Add<&T::_won>("won").Add<&T::_text>("text").Add<&T::_thanks>("thanks");
  fields.Add<&T::_exchange>("exchange").Add<&T::_ok>("ok").Add<&T::_close>("close");
}

void HeartsOverPopup::OnCreated() {
  PopupBase::OnCreated();
  // All three buttons lead to `Take`, so the prizes fly whichever way the popup is closed.
  for (const auto& button : {_exchange, _ok, _close}) button->onClick.Add({*this, [this] { Take(); }});
}

/// When nothing was exchanged, the popup says goodbye, and shows only prizes that were still owed.
void HeartsOverPopup::Show(const HeartsOver& result) {
  const auto fill = [](engine::Node& row, const engine::PrefabRef& cell, const Rewards& rewards, bool isInFull) {
    row.SetActive(!rewards.IsEmpty());
    for (const auto& [name, count] : rewards) {
      auto& shown = Create<RewardCell>(cell, row);
      shown.Initialize(name, count, CurrencyPlacementType::Lottery);
      if (isInFull) shown.amount->text = fmt::format("{}", count);  // otherwise 1250 hearts would read "1.3K"
    }
  };
  const bool hasExchanged = !result.exchanged.IsEmpty();
  fill(*_exchanged, _cell, result.exchanged, true);
  fill(*_won, _wonCell, InOrder(result.won), false);
  _arrow->SetActive(hasExchanged);
  _text->SetActive(hasExchanged);
  _thanks->SetActive(!hasExchanged);
  _exchange->GetNode().SetActive(hasExchanged);
  _ok->GetNode().SetActive(!hasExchanged);
  if (!result.won.IsEmpty()) PopIn(*_won, 0.4f);
}

/// The prizes were paid when the event ended; now the player sees them fly to the counters of the HUD.
void HeartsOverPopup::Take() {
  for (const RewardCell* cell : _won->GetAllBelow<RewardCell>()) {
    const Currency currency = cell->Currency();
    // The amount comes from the result, because the text in the cell may be shortened. Cells whose
    // currency isn't among the prizes are skipped.
    const float* amount = Asked().won.Find(std::string(engine::ToName(currency)));
    if (!amount) continue;
    const auto flight = std::make_shared<MoneyFlightInfo>();
    flight->flightStartPoint = cell->IconRoot();
    // The wallet already holds the prize, so the earlier balance is worked out backwards: 500 now
    // with 200 won gives 300. If the balance is now below the prize, the count starts from 0.
    const float before = std::max(The<Wallet>().GetValue(currency) - *amount, 0.0f);
    The<GameEventSystem>().Emit(MoneyFlightEvent{currency, *amount, before, flight});
  }
  CloseWith(true);
}

}  // namespace game::live_events
