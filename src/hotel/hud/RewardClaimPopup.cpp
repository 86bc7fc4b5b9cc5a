#include "hotel/hud/RewardClaimPopup.h"

#include <algorithm>

#include "core/GameEventSystem.h"
#include "core/ServiceLocator.h"
#include "economy/CurrencyEvents.h"
#include "economy/Wallet.h"
#include "engine/base/Log.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Interface.h"
#include "engine/ui/Rectangle.h"
#include "hotel/GameSession.h"
#include "hotel/hud/MoneyCounter.h"
#include "hotel/hud/RewardCell.h"
#include "hotel/hud/TopPanel.h"
#include "ui/Awning.h"
#include "ui/Feedback.h"
#include "ui/PopIn.h"

namespace game {

void RewardClaimPopup::Describe(engine::Fields<RewardClaimPopup>& fields) {
  using T = RewardClaimPopup;
  fields.Inherit<PopupBase>().Add<&T::_title>("title").Add<&T::_info>("info").Add<&T::_claimButton>("claimButton");
  fields.Add<&T::_topPanel>("topPanel").Add<&T::_rows>("rows").Add<&T::_card>("card").Add<&T::_letter>("letter");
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
  const Cells cells = ShowRewards();
  rewards.isLetter ? ComeInLetter(cells) : PopIn(cells);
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
  const float* granted = Asked().rewards.Find(std::string(engine::ToName(currency)));
  return std::max(The<Wallet>().GetValue(currency) - (granted ? *granted : 0), 0.0f);
}

/// It drops from above and swings once.
void RewardClaimPopup::ComeInLetter(const Cells& cells) {
  engine::Node& header = *_title->GetNode().Parent();
  header.Need<Awning>().look = AwningLook::Information;
  _title->Text().material.outline = engine::Color::FromHex("#1763B0");
  _letter->SetActive(true);
  engine::App::Get().interface.LayOutNow(GetNode());
  FlyOutOfLetter(cells);
  const engine::vec3 place = _letter->LocalPosition();
  _letter->SetLocalPosition(place + engine::vec3(0, 900, 0));
  engine::Sequence coming;
  coming.Append(engine::MoveLocalTo(*_letter, place, 0.35f).With(engine::Ease::OutBack));
  for (const float angle : {8.0f, -5.0f, 0.0f}) coming.Append(engine::TurnTo(*_letter, {0, 0, angle}, 0.12f));
  coming.Link(*this);
}

/// One after the other, once it hangs still.
void RewardClaimPopup::FlyOutOfLetter(const Cells& cells) {
  float delay = 0.75f;
  for (const auto& cell : cells) {
    engine::Node& icon = cell->IconRoot();
    const engine::vec3 place = icon.LocalPosition();
    icon.SetPosition(_letter->Position());
    icon.SetLocalScale(0.0f);
    engine::Sequence flight;
    flight.AppendInterval(delay).AppendCall([] { PlaySound(SoundType::reward_whoosh); });
    flight.Append(engine::ScaleTo(icon, 1, 0.4f));
    flight.Join(engine::MoveLocalTo(icon, place, 0.4f).With(engine::Ease::OutCubic));
    flight.Link(*this);
    delay += 0.1f;
  }
}

RewardClaimPopup::Cells RewardClaimPopup::ShowRewards() {
  const Rewards rewards = InOrder(Asked().rewards);
  const auto cells = ShowInRows(_rows, rewards, CurrencyPlacementType::Claim);
  if (cells.size() < rewards.Size()) engine::LogError("To many reward objects to show in RewardClaimPopupContent");
  for (const auto& cell : cells) {
    if (cell->Currency() != Currency::None) _cellOf[cell->Currency()] = cell;
  }
  for (const auto& [name, count] : rewards) {
    const auto currency = engine::FromName<Currency>(name);
    MoneyCounter* counter = currency ? _topPanel->CounterOf(*currency) : nullptr;
    if (counter) counter->ForceSetValue(BalanceBefore(*currency));
  }
  return cells;
}

void RewardClaimPopup::PopIn(const Cells& cells) {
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
  for (const auto& [currency, cell] : _cellOf) {
    const float amount = *Asked().rewards.Find(std::string(engine::ToName(currency)));
    if (amount <= 0) continue;
    const auto flight = std::make_shared<MoneyFlightInfo>();
    flight->flightStartPoint = cell->IconRoot();
    flight->useCurrentWindow = true;
    flight->scale = 1.3f;
    ++_flights;
    flight->flightEndAction = [self = engine::Ref(*this)] {
      if (self) --self->_flights;
    };
    The<GameEventSystem>().Emit(MoneyFlightEvent{currency, amount, BalanceBefore(currency), flight});
    engine::ScaleTo(cell->GetNode(), 0, 0.75f).With(engine::Ease::InBack);
  }
}

}  // namespace game
