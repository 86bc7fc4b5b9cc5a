#include "hotel/hud/RewardClaimPopup.h"

#include <algorithm>

#include "core/GameEventSystem.h"
#include "core/ServiceLocator.h"
#include "economy/CurrencyEvents.h"
#include "economy/Wallet.h"
#include "engine/base/Log.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Rectangle.h"
#include "hotel/GameSession.h"
#include "hotel/hud/MoneyCounter.h"
#include "hotel/hud/RewardCell.h"
#include "hotel/hud/TopPanel.h"
#include "ui/PopIn.h"

namespace game {

void RewardClaimPopup::Describe(engine::Fields<RewardClaimPopup>& fields) {
  using T = RewardClaimPopup;
  fields.Inherit<PopupBase>().Add<&T::_title>("title").Add<&T::_info>("info").Add<&T::_claimButton>("claimButton");
  fields.Add<&T::_topPanel>("topPanel").Add<&T::_rows>("rows").Add<&T::_card>("card");
}

void RewardClaimPopup::OnCreated() {
  PopupBase::OnCreated();
  _claimButton->onClick.Add({*this, [this] { Claim().Detach(); }});
}

void RewardClaimPopup::Show(const GrantedRewards& rewards) {
  _title->SetValue(rewards.titleTextKey);
  _info->GetNode().SetActive(!rewards.infoText.empty());
  _info->SetValue(rewards.infoText);
  if (rewards.crown.IsSet() && _card) {
    Create<engine::Rectangle>(rewards.crown, *_card).GetNode().SetSiblingIndex(0);  // behind the awning
  }
  _topPanel->Initialize(The<GameSession>());
  _topPanel->EnableCurrencyCounters(false);
  ShowRewards();
}

void RewardClaimPopup::Deinitialize() {
  _topPanel->Deinitialize();
  if (_wasClaimed) AnswerWith(true);
}

/// The grant has happened already; the counters show how it was.
float RewardClaimPopup::BalanceBefore(Currency currency) const {
  const auto& known = Asked().overrideStartValues;
  if (const auto price = std::ranges::find(known, currency, &Price::currency); price != known.end()) {
    return price->value;
  }
  float balance = The<Wallet>().GetValue(currency);
  for (const auto& [id, reward] : Asked().rewardList) {
    const auto* money = dynamic_cast<const RewardCurrency*>(reward.get());
    if (money && money->Currency == currency) balance -= money->Count;
  }
  return std::max(balance, 0.0f);
}

void RewardClaimPopup::ShowRewards() {
  std::vector<std::shared_ptr<RewardBase>> rewards;
  for (const auto& [id, reward] : Asked().rewardList) {
    const auto* money = dynamic_cast<const RewardCurrency*>(reward.get());
    if (money && money->Count == 0) continue;
    rewards.push_back(reward);
    if (!money) continue;
    if (MoneyCounter* counter = _topPanel->CounterOf(money->Currency)) {
      counter->ForceSetValue(BalanceBefore(money->Currency));
    }
  }
  std::ranges::stable_sort(rewards, {}, [](const auto& reward) { return reward->ShowPriority(); });

  const auto cells = ShowInRows(_rows, rewards, CurrencyPlacementType::Claim);
  if (cells.size() < rewards.size()) engine::LogError("To many reward objects to show in RewardClaimPopupContent");
  for (std::size_t i = 0; i < cells.size(); ++i) _cellOf[rewards[i].get()] = cells[i];
  PopIn(cells);
}

void RewardClaimPopup::PopIn(const std::vector<engine::Ref<RewardCell>>& cells) {
  engine::Sequence appearing;
  for (const auto& cell : cells) {
    cell->GetNode().SetLocalScale(0.0f);
    appearing.Append(engine::ScaleTo(cell->GetNode(), 1, 0.3f).With(engine::Ease::OutBack));
  }
  appearing.Link(*this);
}

engine::Task<> RewardClaimPopup::Claim() {
  if (std::exchange(_wasClaimed, true)) co_return;
  _claimButton->isInteractable = false;
  FlyToCounters();
  co_await engine::Until([this] { return _flights == 0; });
  CloseWith(true);
}

void RewardClaimPopup::FlyToCounters() {
  engine::OrderedMap<Currency, float> balances;
  for (const auto& [id, reward] : Asked().rewardList) {
    const auto* money = dynamic_cast<const RewardCurrency*>(reward.get());
    const auto* cell = _cellOf.Find(reward.get());
    if (!money || money->Count <= 0 || !cell) continue;
    if (!balances.Contains(money->Currency)) balances[money->Currency] = BalanceBefore(money->Currency);
    const float before = balances[money->Currency];
    balances[money->Currency] += money->Count;

    const auto flight = std::make_shared<MoneyFlightInfo>();
    flight->flightStartPoint = (*cell)->IconRoot();
    flight->useCurrentWindow = true;
    flight->scale = 1.3f;
    ++_flights;
    flight->flightEndAction = [self = engine::Ref(*this)] {
      if (self) --self->_flights;
    };
    The<GameEventSystem>().Emit(MoneyFlightEvent{money->Currency, money->Count, before, flight});
    engine::ScaleTo((*cell)->GetNode(), 0, 0.75f).With(engine::Ease::InBack);
  }
}

}  // namespace game
