/*
 * Two HUD buttons that show or hide themselves by what the offer services say. On creation a
 * button hooks up its click, subscribes to its service's change event and then checks once by
 * itself, since the event tells only about later changes. The check reads the present state of the
 * service, not the event's arguments, so it can run at any time. A click opens the matching popup
 * and leaves the button as it is until the next event.
 */
#include "features/offers/special/OfferButtons.h"

#include "core/GameEventSystem.h"
#include "core/NumberFormat.h"
#include "core/ServiceLocator.h"
#include "economy/OfferEvents.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "features/offers/special/ConstantOffers.h"
#include "features/offers/special/SpecialOffers.h"

namespace game::offers {

using enum InAppShopItemType;
using OpenSource = InappPopupOpenEvent::OpenSource;

// --- The special offer ---

void SpecialOfferButton::Describe(engine::Fields<SpecialOfferButton>& fields) {
  using T = SpecialOfferButton;
  fields.Add<&T::_icon>("icon").Add<&T::_discountValue>("discountValue").Add<&T::_timer>("timer");
}

void SpecialOfferButton::OnCreated() {
  GetNode().Need<engine::Button>().onClick.Add(this, &SpecialOfferButton::Open);
  if (!ServiceLocator<SpecialOffers>::IsRegistered()) return;
  The<SpecialOffers>().OnOfferStateChanged.Add({*this, [this](SpecialOfferType, bool) { CheckCurrentOffer(); }});
  CheckCurrentOffer();
}

void SpecialOfferButton::CheckCurrentOffer() {
  auto& offers = The<SpecialOffers>();
  const auto* settings = offers.ActiveSettings();
  GetNode().SetActive(settings != nullptr);
  if (!settings) return;
  _icon->Show(settings->hudIcon);
  _discountValue->SetValue(ToDiscount(settings->discountValue));
  // The timer gets a function, not a number, so it reads the time left of whichever offer runs at
  // that moment.
  _timer->Initialize([&offers] { return offers.OfferLeftTime(); });
}

void SpecialOfferButton::Open() {
  The<SpecialOffers>().ShowOfferPopup(OpenSource::Ingame_Screen_Offer, OpenSource::Ingame_Screen_Offer);
}

// --- Premium and no adverts ---

void ConstantOfferButton::Describe(engine::Fields<ConstantOfferButton>& fields) {
  fields.Add<&ConstantOfferButton::_icon>("icon");
}

void ConstantOfferButton::OnCreated() {
  GetNode().Need<engine::Button>().onClick.Add(this, &ConstantOfferButton::Open);
  if (!ServiceLocator<ConstantOffers>::IsRegistered()) return;
  The<ConstantOffers>().OnOffersStateChanged.Add(this, &ConstantOfferButton::CheckVisibility);
  CheckVisibility();
}

void ConstantOfferButton::CheckVisibility() {
  const auto& offers = The<ConstantOffers>();
  const InAppShopItemType now = offers.CanShowPrem() ? Premium : offers.CanShowNoAds() ? NoAds : None;
  GetNode().SetActive(now != None);
  // `exchange` stores the new kind and returns the old one, so an event that changes nothing emits
  // no second InappButtonShowEvent. Hiding is stored too: NoAds, None, NoAds counts as two
  // showings.
  if (std::exchange(_shown, now) == now || now == None) return;
  const auto* look = The<SpecialOffers>().Data().GetVisualScheme(ConstantOffers::TypeOf(now));
  if (look) _icon->Show(look->picture);
  The<GameEventSystem>().Emit(InappButtonShowEvent{now, ""});
}

void ConstantOfferButton::Open() {
  const bool isPremium = _shown == Premium;
  ConstantOffers::Show(_shown, OpenSource::Ingame_Screen,
                       isPremium ? OpenSource::Special_offer_popup : OpenSource::Ingame_Screen);
}

}  // namespace game::offers
