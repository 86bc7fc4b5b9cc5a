#include "features/offers/soft/SoftOfferPopup.h"

#include "core/NumberFormat.h"
#include "economy/RewardParserUtil.h"
#include "economy/Wallet.h"
#include "hotel/GameSession.h"
#include "hotel/hud/RewardClaimPopup.h"
#include "hotel/hud/TopPanel.h"
#include "ui/Feedback.h"

namespace game::offers {

// --- One pack ---

void SoftOfferCell::Describe(engine::Fields<SoftOfferCell>& fields) {
  using T = SoftOfferCell;
  fields.Add<&T::offerSize>("offerSize").Add<&T::_amount>("amount").Add<&T::_basePrice>("basePrice");
  fields.Add<&T::_discount>("discount").Add<&T::_buyButton>("buyButton");
}

void SoftOfferCell::OnCreated() { _buyButton->onClick.Add(this, &SoftOfferCell::Buy); }
void SoftOfferCell::OnDisabled() { _buyButton->Deinitialize(); }

void SoftOfferCell::Initialize(const std::string& place, InappPopupOpenEvent::OpenSource source) {
  _place = place;
  _buyButton->Initialize(The<GameSession>(), 0, place, source);
}

void SoftOfferCell::UpdateOffer(const SoftOffer& offer) {
  _offer = offer;
  _amount->SetValue(ToFormatNumber(offer.reward.value));
  _buyButton->UpdateCurrencyValue(offer.ToPay());
  const bool isCheaper = offer.discount > 0;
  _basePrice->GetNode().SetActive(isCheaper);
  _discount->GetNode().Parent()->SetActive(isCheaper);
  _basePrice->SetValue(ToFormatNumber(offer.basePrice));
  _discount->SetValue(fmt::format("-{:.0f}%", offer.discount * 100));
}

/// The button has taken the gems.
void SoftOfferCell::Buy(SimpleButton&) {
  const Price reward = _offer.reward;
  The<Wallet>().Accrue(reward, {.place = _place});
  OnAccepted.Raise(reward);
}

// --- All three ---

void SoftOfferPopup::Describe(engine::Fields<SoftOfferPopup>& fields) {
  using T = SoftOfferPopup;
  fields.Inherit<PopupBase>().Add<&T::_cells>("cells").Add<&T::_topPanel>("topPanel").Add<&T::_timer>("timer");
}

void SoftOfferPopup::OnCreated() {
  PopupBase::OnCreated();
  for (const auto& cell : _cells) cell->OnAccepted.Add(this, &SoftOfferPopup::ShowReward);
}

void SoftOfferPopup::OnShow() {
  PopupBase::OnShow();
  PlaySound(SoundType::pop_up);
}

void SoftOfferPopup::Show(const ShowSoftOffers&) {
  _topPanel->Initialize(The<GameSession>());
  _topPanel->EnableCurrencyCounters(false);
  auto& offers = The<SoftOfferService>();
  offers.RefreshSoftOffers();
  for (const auto& cell : _cells) {
    cell->Initialize("soft_offer_popup", InappPopupOpenEvent::OpenSource::Soft_offer_popup);
    cell->UpdateOffer(offers.Find(cell->offerSize));
  }
  _timer->Initialize([&offers] { return offers.LeftTime(); });
}

void SoftOfferPopup::Deinitialize() { _topPanel->Deinitialize(); }

/// Whoever was short of money wants to spend it now: this popup doesn't come back.
void SoftOfferPopup::ShowReward(const Price& reward) {
  AnswerWith(true);
  SetStackable(false);
  Ask(GrantedRewards{.rewardList = RewardParserUtil::GetBaseRewardFromPrice({reward}),
                     .titleTextKey = "ui_title_reward_window_buy"_text},
      Opening::InsteadOf);
}

}  // namespace game::offers
