/*
 * Fills a popup with the tokens and money of a prestige offer and passes the player's choice to
 * whoever asked. The three buttons lead to Answer, where closing counts as a no.
 */
#include "features/hotel_stats/HotelPrestigePopup.h"

#include "core/NumberFormat.h"
#include "engine/ui/Group.h"
#include "hotel/hud/IconSwitcher.h"
#include "hotel/hud/MoneyCounter.h"

namespace game::hotel_stats {

void HotelPrestigePopup::Describe(engine::Fields<HotelPrestigePopup>& fields) {
  using T = HotelPrestigePopup;
  fields.Inherit<PopupBase>().Add<&T::_yes>("yes").Add<&T::_no>("no").Add<&T::_close>("close");
  fields.Add<&T::_tokensReward>("tokensReward").Add<&T::_moneyReward>("moneyReward");
  fields.Add<&T::_tokensRoot>("tokensRoot").Add<&T::_moneyRoot>("moneyRoot");
}

void HotelPrestigePopup::OnCreated() {
  PopupBase::OnCreated();
  _yes->onClick.Add({*this, [this] { Answer(true); }});
  _no->onClick.Add({*this, [this] { Answer(false); }});
  _close->onClick.Add({*this, [this] { Answer(false); }});
}

void HotelPrestigePopup::Show(const PrestigeOffer& offer) {
  _tokensReward->text = ToFormatNumber(offer.tokens.value);
  _moneyReward->text = ToFormatNumber(offer.money.value);
  _moneyRoot->Need<CurrencyIconSwitcher>().Initialize(offer.money.currency, CurrencyPlacementType::Prestige);
  for (MoneyCounter* counter : GetNode().GetAllBelow<MoneyCounter>()) counter->ShowMoneyOf(offer.hotel);
}

// Turns the input off first, so that a second tap can't answer again while the popup is still
// open. The popup and both reward roots go along with the answer, so the asker can still use them.
void HotelPrestigePopup::Answer(bool isAccepted) {
  CanvasGroup()->isInteractable = false;
  AnswerWith({isAccepted, *this, _moneyRoot, _tokensRoot});
}

}  // namespace game::hotel_stats
