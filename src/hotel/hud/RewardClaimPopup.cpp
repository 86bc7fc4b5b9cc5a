/*
 * Presents rewards that the wallet already holds and plays their way into the counters. Show fills
 * the cells and sets the popup's counters back to the balance before the grant; then the cells pop
 * in, or a crown's bearer brings them. Claim starts a flight for each currency with a positive
 * amount, waits until _flights is back at 0 and closes with true. _cellOf links the two halves:
 * ShowRewards fills it, and FlyToCounters takes the starting points from it.
 */
#include "hotel/hud/RewardClaimPopup.h"

#include <algorithm>

#include "core/GameEventSystem.h"
#include "core/ServiceLocator.h"
#include "economy/CurrencyEvents.h"
#include "economy/Wallet.h"
#include "economy/balance/SkinsConfig.h"
#include "engine/base/Log.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Rectangle.h"
#include "hotel/GameSession.h"
#include "hotel/hud/HudScreen.h"
#include "hotel/hud/MoneyCounter.h"
#include "hotel/hud/RewardCell.h"
#include "hotel/hud/TopPanel.h"
#include "hotel/player/CharacterPreview.h"
#include "ui/GrowsInWindow.h"
#include "ui/PopIn.h"

namespace game {

void RewardClaimPopup::Describe(engine::Fields<RewardClaimPopup>& fields) {
  using T = RewardClaimPopup;
  fields.Inherit<PopupBase>().Add<&T::_title>("title").Add<&T::_info>("info").Add<&T::_claimButton>("claimButton");
  fields.Add<&T::_topPanel>("topPanel").Add<&T::_rows>("rows").Add<&T::_card>("card");
  fields.Add<&T::_outfit>("outfit");
}

void RewardClaimPopup::OnCreated() {
  PopupBase::OnCreated();
  _claimButton->onClick.Add({*this, [this] { Claim().Detach(); }});
}

void RewardClaimPopup::Show(const GrantedRewards& rewards) {
  _title->SetValue(rewards.titleTextKey);
  _info->GetNode().SetActive(!rewards.infoText.empty());
  _info->SetValue(rewards.infoText);
  _topPanel->Initialize(The<GameSession>());
  _topPanel->EnableCurrencyCounters(false);
  const Cells cells = ShowRewards();
  RewardsBearer* bearer = nullptr;
  if (rewards.crown.IsSet()) {
    const auto& crown = Create<engine::Rectangle>(rewards.crown, *_card);
    crown.GetNode().SetSiblingIndex(0);  // behind the awning at the top of the popup
    GetNode().Need<GrowsInWindow>().MakeRoomFor(crown);
    // A crown without a RewardsBearer leaves this null, and the cells pop in as they do without a
    // crown.
    bearer = crown.GetNode().Get<RewardsBearer>();
  }
  bearer ? bearer->Bring(cells) : PopIn(cells);
}

void RewardClaimPopup::Deinitialize() {
  _topPanel->Deinitialize();
  if (_wasClaimed) return AnswerWith(true);
  const auto* hud = HudScreen::FindOpen();
  for (const auto& [currency, cell] : _cellOf) {  // the HUD's counter may be waiting for icons that will never fly
    if (MoneyCounter* counter = hud ? hud->TopPanel().CounterOf(currency) : nullptr) counter->CheckAmount();
  }
}

/// The rewards are granted already, but the counters start from the balance before that.
float RewardClaimPopup::BalanceBefore(Currency currency) const {
  // Start values that came with the request win over the calculation. Otherwise a wallet of 150
  // with 50 granted gives 100, and one of 30 with 50 granted gives 0 rather than -20.
  const auto& known = Asked().overrideStartValues;
  if (const auto price = std::ranges::find(known, currency, &Price::currency); price != known.end()) {
    return price->value;
  }
  const float* granted = Asked().rewards.Find(std::string(engine::ToName(currency)));
  return std::max(The<Wallet>().GetValue(currency) - (granted ? *granted : 0), 0.0f);
}

/// An outfit is shown on the character, not as a picture in a cell.
void RewardClaimPopup::ShowOutfit(Rewards& rewards) {
  const PlayerSkinType type = SkinIn(rewards);
  const auto* outfit = type == PlayerSkinType::None ? nullptr : The<SkinsConfig>().GetSkinData(type);
  if (!outfit) return;
  // Keeps the outfit from taking a cell as well. Only the copy made in ShowRewards changes; the
  // request keeps its full list.
  rewards.Remove(std::string(engine::ToName(type)));
  _outfit->Show(outfit->model);
  _outfit->GetNode().Parent()->SetActive(true);
  // An info text from the request takes precedence over the name of the outfit.
  if (!Asked().infoText.empty()) return;
  _info->SetValue(outfit->skinName);
  _info->GetNode().SetActive(true);
}

RewardClaimPopup::Cells RewardClaimPopup::ShowRewards() {
  Rewards rewards = InOrder(Asked().rewards);
  if (!Asked().crown.IsSet()) ShowOutfit(rewards);  // with a crown and an outfit the popup would be too high
  const auto cells = ShowInRows(_rows, rewards, CurrencyPlacementType::Claim);
  if (cells.size() < rewards.Size()) engine::LogError("To many reward objects to show in RewardClaimPopupContent");
  for (const auto& cell : cells) {
    // Only a currency that got a cell is entered here, so a reward that didn't fit has no flight
    // later.
    if (cell->Currency() != Currency::None) _cellOf[cell->Currency()] = cell;
  }
  for (const auto& [name, count] : rewards) {
    const auto currency = engine::FromName<Currency>(name);
    MoneyCounter* counter = currency ? _topPanel->CounterOf(*currency) : nullptr;
    // Puts the counter back to the old balance, so that the flight has a gain to show.
    if (counter) counter->ForceSetValue(BalanceBefore(*currency));
  }
  return cells;
}

void RewardClaimPopup::PopIn(const Cells& cells) {
  engine::Sequence appearing;
  for (const auto& cell : cells) {
    // Every cell shrinks to 0 now, so those later in the sequence stay out of sight until their
    // turn. Three cells take 0.9 seconds.
    cell->GetNode().SetLocalScale(0.0f);
    appearing.Append(engine::ScaleTo(cell->GetNode(), 1, 0.3f).With(engine::Ease::OutBack));
  }
  appearing.Link(*this);
}

engine::Task<> RewardClaimPopup::Claim() {
  // Lets only the first call through, and tells Deinitialize that the rewards were claimed.
  if (std::exchange(_wasClaimed, true)) co_return;
  _claimButton->isInteractable = false;
  FlyToCounters();
  // With nothing to fly, such as an outfit alone, this holds at once and the popup closes.
  co_await engine::Until([this] { return _flights == 0; });
  CloseWith(true);
}

void RewardClaimPopup::FlyToCounters() {
  for (const auto& [currency, cell] : _cellOf) {
    // Find can't return null here, because the keys of _cellOf come from the names in these same
    // rewards.
    const float amount = *Asked().rewards.Find(std::string(engine::ToName(currency)));
    if (amount <= 0) continue;
    const auto flight = std::make_shared<MoneyFlightInfo>();
    flight->flightStartPoint = cell->IconRoot();
    flight->useCurrentWindow = true;
    flight->scale = 1.3f;
    // Counted before the event goes out, so that an end action that runs at once can't take the
    // number below 0.
    ++_flights;
    // The reference turns null when the popup is destroyed, so icons that land later leave it
    // alone.
    flight->flightEndAction = [self = engine::Ref(*this)] {
      if (self) --self->_flights;
    };
    The<GameEventSystem>().Emit(MoneyFlightEvent{currency, amount, BalanceBefore(currency), flight});
    engine::ScaleTo(cell->GetNode(), 0, 0.75f).With(engine::Ease::InBack);
  }
}

}  // namespace game
