/*
 * Sells the waiting guest a room: `Show` prices and sets up the button, and a click on it closes
 * the popup with true, whatever the click's own arguments say.
 */
#include "hotel/guests/VipOfferPopup.h"

#include "economy/balance/GamePrices.h"
#include "hotel/GameSession.h"
#include "hotel/hud/Ads.h"
#include "hotel/hud/RewardedButton.h"
#include "kit/Kit.h"
#include "ui/Feedback.h"

namespace game {

void VipOfferPopup::Describe(engine::Fields<VipOfferPopup>& fields) {
  fields.Inherit<PopupBase>().Add<&VipOfferPopup::_welcome>("welcome");
}

void VipOfferPopup::OnCreated() {
  PopupBase::OnCreated();
  _welcome->onClick.Add({*this, [this](RewardedButtonWithCurrency&, bool) { CloseWith(true); }});
}

void VipOfferPopup::Show(const VipOffer&) {
  // The price is read at each showing, so the button follows the current balance.
  const int gems = The<GamePrices>().GetHardPriceForPlacement(HardPricePointType::vip_customer_price);
  _welcome->Initialize(The<GameSession>(), Ads::AD_REWARDED_VIP_CUSTOMER, {Currency::Gem, static_cast<float>(gems)},
                       "vip_customer", InappPopupOpenEvent::OpenSource::Vip_Customer_Popup);
  // Reported when the offer is set up, whether or not the player takes it.
  kit::Kit::Get().publisher.TrackRewardedOfferShown(Ads::AD_REWARDED_VIP_CUSTOMER, "");
}

void VipOfferPopup::OnShow() {
  PopupBase::OnShow();
  PlaySound(SoundType::pop_up);
}

}  // namespace game
