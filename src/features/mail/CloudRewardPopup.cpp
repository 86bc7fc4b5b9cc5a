/*
 * Lays out a gift of money with one amount in front and the rest in rows below. It only displays:
 * closing it pays nothing.
 */
#include "features/mail/CloudRewardPopup.h"

#include <algorithm>

namespace game::mail {

namespace {

constexpr std::size_t kMost = 4;  // amounts, including the large one in front

}  // namespace

void CloudRewardPopup::Describe(engine::Fields<CloudRewardPopup>& fields) {
  using T = CloudRewardPopup;
  fields.Inherit<PopupBase>().Add<&T::_claimButton>("claimButton").Add<&T::_mainItem>("mainItem");
  fields.Add<&T::_list>("list");
}

void CloudRewardPopup::OnCreated() {
  PopupBase::OnCreated();
  _claimButton->onClick.Add({*this, [this] { Close(); }});
}

void CloudRewardPopup::Show(const CloudMoney& gift) {
  std::vector<Price> money = gift.money;
  // Comes before the limit, so that empty amounts don't take one of the four places.
  std::erase_if(money, [](const Price& price) { return price.value <= 0; });
  // Gems move to the front and the rest keep their order: dollars, tickets, gems become gems,
  // dollars, tickets. Done before the cut below, or gems in fifth place would be lost.
  std::ranges::stable_partition(money, [](const Price& price) { return price.currency == Currency::Gem; });
  if (money.size() > kMost) money.erase(money.begin() + kMost, money.end());
  constexpr auto kPlace = CurrencyPlacementType::BattlePassPopup;
  Rewards others = ToRewards(money);
  _mainItem->GetNode().SetActive(!money.empty());
  if (!money.empty()) {
    const std::string name(engine::ToName(money.front().currency));
    _mainItem->Initialize(name, money.front().value, kPlace);
    // Keeps the amount in front from appearing a second time in the rows.
    others.Remove(name);
  }
  ShowInRows({_list}, others, kPlace);
}

}  // namespace game::mail
