/*
 * Tells the player about gems owed for money or tickets that were converted, and pays them out.
 * TellOfConversions queues a popup for each debt found in the preferences; the popup's data is
 * built when it opens, and Claim strikes off the debt, sends the money flying and credits the
 * wallet. The tickets popup reuses this whole path and adds the number of tickets and its own
 * money source.
 */
#include "startup/CurrencySeparationPopup.h"

#include "core/CloudPlayerPrefs.h"
#include "core/GameEventsService.h"
#include "core/NumberFormat.h"
#include "engine/ui/Group.h"
#include "startup/GameData.h"
#include "startup/GameSession.h"
#include "ui/CurrencyEvents.h"
#include "ui/MoneyCounter.h"
#include "ui/UIController.h"
#include "ui/Wallet.h"

namespace startup {

namespace {

using core::CloudPlayerPrefs;
using core::GameEventType;
using ui::Currency;

constexpr const char* kSeparationKey = "ShowCurrencyTransferPopup";
constexpr const char* kTicketsKey = "ShowTicketsRemovalPopup";

// The number stored under the key is the debt itself. It stays until the claim action deletes the
// key, so an unclaimed popup is queued again at the next session.
ui::Price OwedGems(const char* key) { return {Currency::Gem, static_cast<float>(CloudPlayerPrefs::GetInt(key))}; }

void Queue(GameSession& session, GameEventType event, ui::PopupType popup,
           std::function<std::shared_ptr<ui::PopupBase::PopupData>()> makeData) {
  using Tracked = core::OfferPopupGameEventTracker::OfferPopupGameEventTrackerData;
  ui::PopupManager& popups = ui::UIController::Instance->PopupManager();
  // `makeData` runs inside `open`, not here, so a popup that has waited in the queue shows the
  // amounts of the moment it opens.
  const auto show = [popup, makeData = std::move(makeData)] {
    const auto open = [makeData](ui::PopupBase& created) { created.Initialize(makeData()); };
    ui::UIController::Instance->PopupManager().Show(popup, open);
  };
  session.GameEvents->TryShowEvent(event, session, {session, show}, std::make_shared<Tracked>(popups, popup));
}

/// Takes the tickets away for which gems are given.
void RemoveTickets(GameSession& session) {
  // Read once for both the event and the withdrawal. With 40 tickets the event says -40 from 40,
  // and then exactly 40 are withdrawn.
  const float tickets = session.GameData->wallet->GetValue(Currency::Ticket);
  session.Events->Emit(
      ui::CurrencyChangeEvent{.place = std::string(engine::ToName(ui::MoneySourceTarget::hard_conversion)),
                              .currency = Currency::Ticket,
                              .amount = -tickets,
                              .amountBefore = tickets});
  session.GameData->wallet->Withdraw(Currency::Ticket, tickets);
}

}  // namespace

void CurrencySeparationPopup::Describe(engine::Fields<CurrencySeparationPopup>& fields) {
  using T = CurrencySeparationPopup;
  fields.Inherit<PopupBase>().Add<&T::_claimButton>("claimButton").Add<&T::_rewardText>("rewardText");
  fields.Add<&T::_counter>("counter").Add<&T::_moneyFlightRoot>("moneyFlightRoot");
}

void CurrencySeparationPopup::OnCreated() {
  PopupBase::OnCreated();
  _claimButton->onClick.Add(this, &CurrencySeparationPopup::Claim);
}

void CurrencySeparationPopup::Initialize(const std::shared_ptr<PopupData>& data) {
  PopupBase::Initialize(data);
  // Expects CurrencyPopupData or something derived from it, which is how the tickets popup can
  // pass its larger record through here.
  _popupData = std::dynamic_pointer_cast<CurrencyPopupData>(data);
  _counter->Initialize(_popupData->session->GameData);
  _rewardText->SetValue(core::ToFormatNumber(_popupData->migrationReward.value));
}

void CurrencySeparationPopup::Deinitialize() { _counter->Deinitialize(); }

void CurrencySeparationPopup::Claim() {
  // Switched off first, so a second click can't claim the reward again while the money is still
  // flying.
  CanvasGroup()->isInteractable = false;
  // Must come before the payment: it deletes the key of the debt and, for tickets, also empties
  // their balance.
  _popupData->claimAction();
  GameSession& session = *_popupData->session;
  const ui::Price& reward = _popupData->migrationReward;
  // Taken before CollectMoney, since both events below need the old balance. With 50 gems and a
  // reward of 20 they report 20 on top of 50, and the wallet then holds 70.
  const float before = session.GameData->wallet->GetValue(reward.currency);
  const auto flight = std::make_shared<ui::MoneyFlightInfo>();
  flight->flightStartPoint = _moneyFlightRoot;
  flight->useCurrentWindow = true;
  // The popup closes when the flight ends, not at the click. It may be gone by then, hence the
  // check.
  flight->flightEndAction = [popup = engine::Ref(*this)] {
    if (popup) popup->Close();
  };
  session.Events->Emit(ui::MoneyFlightEvent{reward.currency, reward.value, before, flight});
  session.Events->Emit(ui::CurrencyChangeEvent{.place = ui::PlaceOf(Source()),
                                               .currency = reward.currency,
                                               .amount = reward.value,
                                               .amountBefore = before,
                                               .shouldUseAnimation = true});
  session.CollectMoney(reward);
}

void TicketsRemovalPopup::Describe(engine::Fields<TicketsRemovalPopup>& fields) {
  fields.Inherit<CurrencySeparationPopup>().Add<&TicketsRemovalPopup::_ticketsText>("ticketsText");
}

void TicketsRemovalPopup::Initialize(const std::shared_ptr<PopupData>& data) {
  CurrencySeparationPopup::Initialize(data);
  // The cast is to a reference, so data of another type throws std::bad_cast instead of giving
  // null.
  _ticketsText->SetValue(core::ToFormatNumber(dynamic_cast<TicketsRemovalPopupData&>(*data).tickets));
}

void TellOfConversions(GameSession& session) {
  // The makers run after this function has returned, so they hold a Ref of their own and not the
  // parameter.
  const engine::Ref<GameSession> open = session;
  const auto separation = [open] {
    const auto data = std::make_shared<CurrencySeparationPopup::CurrencyPopupData>();
    data->session = open;
    data->migrationReward = OwedGems(kSeparationKey);
    data->claimAction = [] { CloudPlayerPrefs::DeleteKey(kSeparationKey); };
    return data;
  };
  const auto tickets = [open] {
    const auto data = std::make_shared<TicketsRemovalPopup::TicketsRemovalPopupData>();
    data->session = open;
    data->migrationReward = OwedGems(kTicketsKey);
    // Rounded for display only: 2.5 tickets show as 2, while RemoveTickets withdraws the exact
    // balance.
    data->tickets = engine::RoundHalfEven(open->GameData->wallet->GetValue(Currency::Ticket));
    data->claimAction = [open] {
      CloudPlayerPrefs::DeleteKey(kTicketsKey);
      RemoveTickets(*open);
    };
    return data;
  };
  // The two debts are independent: both popups can be queued in one session, this one first, and
  // an amount of zero queues nothing.
  if (OwedGems(kSeparationKey).value > 0) {
    Queue(session, GameEventType::CurrencySeparationShow, ui::PopupType::CurrencySeparationPopup, separation);
  }
  if (OwedGems(kTicketsKey).value > 0) {
    Queue(session, GameEventType::TicketsRemovalShow, ui::PopupType::TicketsRemoval, tickets);
  }
}

}  // namespace startup
