/*
 * Draws the daily offers in the shop and passes claims on to DailyBankRewardsProvider. The card
 * creates one cell for each reward when it is created itself. A cell keeps the state it last drew,
 * compares it with the provider's on each update, and redraws only when they differ. The provider
 * decides what may be claimed; the cell only reports which button led there.
 */
#include "features/daily_bonus/BankCard.h"

#include "core/NumberFormat.h"
#include "core/ServiceLocator.h"
#include "economy/CurrencyData.h"
#include "hotel/hud/Ads.h"
#include "kit/Kit.h"
#include "ui/PopIn.h"

namespace game::daily_bonus {

namespace {

struct Look {
  const char *fill, *edge;
  float alpha;  // of the picture
};

// The default is the waiting state, with pale colours and a picture at half strength.
constexpr Look LookOf(BankRewardState state) {
  switch (state) {
    case BankRewardState::Free: return {"#FFF0BE", "#FFB300", 1};
    case BankRewardState::Advert: return {"#F5EEFF", "#B796F2", 1};
    default: return {"#F4ECDF", "#E6DAC7", 0.5f};
  }
}

}  // namespace

void DailyRewardBankCell::Describe(engine::Fields<DailyRewardBankCell>& fields) {
  using T = DailyRewardBankCell;
  fields.Add<&T::icon>("icon").Add<&T::amount>("amount").Add<&T::advertsLeft>("advertsLeft").Add<&T::free>("free");
  fields.Add<&T::advert>("advert").Add<&T::timer>("timer").Add<&T::dot>("dot");
}

void DailyRewardBankCell::OnCreated() {
  free->onClick.Add({*this, [this] { Claim(false); }});
  advert->onClick.Add({*this, [this](SimpleButton&) { Claim(true); }});
}

// The reward has to be stored before UpdateView, which asks for its state. The timer gets its own
// copy of it.
void DailyRewardBankCell::Initialize(const DailyBonus& reward) {
  _reward = reward;
  advert->Initialize(nullptr, Ads::AD_REWARDED_DAILY_BANK_REWARD);
  timer->Initialize([reward] { return The<DailyBankRewardsProvider>().TimeLeft(reward); });
  UpdateView();
  // UpdateView has just set the state, so only a cell that starts out with an advert reports its
  // offer.
  if (_state != BankRewardState::Advert) return;
  kit::Kit::Get().publisher.TrackRewardedOfferShown(Ads::AD_REWARDED_DAILY_BANK_REWARD);
}

/// A new day may begin while the shop is open.
void DailyRewardBankCell::OnUpdate() {
  if (_state != The<DailyBankRewardsProvider>().StateOf(_reward)) UpdateView();
}

void DailyRewardBankCell::UpdateView() {
  const auto& bank = The<DailyBankRewardsProvider>();
  _state = bank.StateOf(_reward);
  const Price value = DailyBankRewardsProvider::ValueOf(_reward);
  icon->Show(The<CurrencyData>().GetCurrencyIconByPlacement(CurrencyPlacementType::DailyBankReward, value.currency));
  amount->text = ToFormatNumber(value.value);
  const Look look = LookOf(_state);
  auto& card = GetNode().Need<engine::Image>();
  card.color = engine::Color::FromHex(look.fill);
  card.edge = engine::Color::FromHex(look.edge);
  icon->color.a = look.alpha;
  dot->SetActive(_state == BankRewardState::Free);
  free->GetNode().SetActive(_state == BankRewardState::Free);
  advert->GetNode().SetActive(_state == BankRewardState::Advert);
  timer->GetNode().SetActive(_state == BankRewardState::Waiting);
  const int left = bank.AdvertsLeft(_reward);
  // The count appears only while more than one advert is left. With a cost of 3 the player sees
  // 3/3, then 2/3, and no number for the last one.
  advertsLeft->GetNode().SetActive(_state == BankRewardState::Advert && left > 1);
  advertsLeft->text = fmt::format("{}/{}", left, _reward.RewardCost);
}

void DailyRewardBankCell::Claim(bool wasWatched) {
  The<DailyBankRewardsProvider>().Claim(_reward, wasWatched, icon->GetNode());
  // Redraws at once, so the claimed button doesn't stay until the next update.
  UpdateView();
}

void DailyRewardBankCard::Describe(engine::Fields<DailyRewardBankCard>& fields) {
  fields.Add<&DailyRewardBankCard::cells>("cells").Add<&DailyRewardBankCard::cell>("cell");
}

void DailyRewardBankCard::OnCreated() {
  // The provider returns no rewards before it has been opened, and then no cell is made.
  for (const DailyBonus& reward : The<DailyBankRewardsProvider>().GetRewards()) {
    Create<DailyRewardBankCell>(cell, *cells).Initialize(reward);
  }
}

// Goes by the state that each cell drew last.
DailyRewardBankCell* DailyRewardBankCard::FreeItem() const {
  for (DailyRewardBankCell* found : cells->GetAllBelow<DailyRewardBankCell>()) {
    if (found->IsFree()) return found;
  }
  return nullptr;
}

}  // namespace game::daily_bonus
