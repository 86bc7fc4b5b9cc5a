#include "features/live_events/shop/HeartsOver.h"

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
  for (const auto& button : {_exchange, _ok, _close}) button->onClick.Add({*this, [this] { CloseWith(true); }});
}

/// Without anything left it only says goodbye.
void HeartsOverPopup::Show(const HeartsOver& result) {
  const auto fill = [](engine::Node& row, const engine::PrefabRef& cell, const Rewards& rewards) {
    row.SetActive(!rewards.IsEmpty());
    for (const auto& [name, count] : rewards) {
      Create<RewardCell>(cell, row).Initialize(name, count, CurrencyPlacementType::Lottery);
    }
  };
  const bool hasExchanged = !result.exchanged.IsEmpty();
  fill(*_exchanged, _cell, result.exchanged);
  fill(*_won, _wonCell, InOrder(result.won));
  _arrow->SetActive(hasExchanged);
  _text->SetActive(hasExchanged);
  _thanks->SetActive(!hasExchanged);
  _exchange->GetNode().SetActive(hasExchanged);
  _ok->GetNode().SetActive(!hasExchanged);
  if (!result.won.IsEmpty()) PopIn(*_won, 0.4f);
}

}  // namespace game::live_events
