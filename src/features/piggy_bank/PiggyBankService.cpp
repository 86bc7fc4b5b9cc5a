/*
 * Moves the saved bank through its states: an active period, a last chance if the period ends with
 * a bank that can be bought, a pause, then the next period. CheckState decides when to move on,
 * and SetState does what belongs to the move, such as reports, new times and the event. A wish to
 * show the popup is kept in _due, one reason at a time; Present, started for each hotel, waits for
 * it and calls Open. When the popup is closed in the last chance, the pause begins.
 */
#include "features/piggy_bank/PiggyBankService.h"

#include <algorithm>

#include "core/Deadline.h"
#include "core/TimeService.h"
#include "economy/CurrencyData.h"
#include "economy/CurrencyEvents.h"
#include "economy/Wallet.h"
#include "economy/balance/TessomGameConfig.h"
#include "economy/progress/SaveTimes.h"
#include "economy/store/Cashier.h"
#include "engine/App.h"
#include "features/piggy_bank/Reports.h"
#include "hotel/GameSession.h"
#include "hotel/Hotel.h"
#include "hotel/Moments.h"
#include "hotel/Unlocked.h"
#include "hotel/tutorial/TutorialService.h"
#include "hotel/upgrades/UpgradeEvents.h"
#include "hotel/upgrades/Upgraders.h"
#include "kit/Kit.h"
#include "ui/Feedback.h"
#include "ui/Popup.h"

namespace game::piggy_bank {

namespace {

constexpr float kPauseBeforePopup = 1.5f;  // real seconds, so that the gem has landed

std::int64_t Midnight() { return engine::App::Get().clock.DeviceNow().Midnight().UnixTicks(); }
std::int64_t After(int minutes) { return (Now() + engine::TimeSpan::FromMinutes(minutes)).UnixTicks(); }
bool IsOver(std::int64_t unixTicks, int longestMinutes) {
  return game::IsOver(engine::Date::FromUnixTicks(unixTicks), Now(), engine::TimeSpan::FromMinutes(longestMinutes));
}
bool IsOpen() {
  return std::ranges::any_of(The<UIController>().PopupManager().ActivePopups(),
                             [](const auto& popup) { return popup && popup->PopupType() == PopupType::PiggyBank; });
}
bool IsEnabled() { return Remote().isPiggyBankEnabled == 1; }

}  // namespace

PiggyBankService::PiggyBankService() : _bank(PiggyBankData::Read()) {
  if (!ServiceLocator<Cashier>::IsRegistered()) return;  // some tests have no cashier
  Settle();
  _bank.OnGemsChanged.Add(this, &PiggyBankService::Bank_OnGemsChanged);
  Unlock().Detach();
  The<TimeService>().SubscribeOnUpdate({this, &PiggyBankService::Tick});
}

PiggyBankService::~PiggyBankService() = default;

bool PiggyBankService::IsUnlocked() const { return IsEnabled() && _isUnlocked; }

bool PiggyBankService::ShouldSellNoAds() const {
  return _bank.Data().isNoAdsEnabled && !kit::Kit::Get().publisher.IsPremium();
}

engine::TimeSpan PiggyBankService::TimeLeft() const {
  return engine::Date::FromUnixTicks(_bank.Record().offerEndTime) - Now();
}

// --- After a pause ---

/// A player who was away for long gets the next bank at once, or after a shorter pause.
void PiggyBankService::Settle() {
  const BankRecord& saved = _bank.Record();
  // The player already saw this last chance, so it isn't offered again; once in Cooldown, the
  // check of IsRunning below returns.
  if (saved.state == PiggyBankState::LastChance && saved.lastChanceShown) SetState(PiggyBankState::Cooldown);
  const double minutesAway = (engine::App::Get().clock.UtcNow() - GameSavedTime()).TotalMinutes();
  if (!IsRunning() || minutesAway < _bank.Data().absenceMinutes ||
      !IsOver(saved.offerEndTime, _bank.Data().activeMinutes))
    return;
  // This path writes the state without SetState, so it reports the end itself, while the record
  // still has the period's times.
  if (!_bank.CanBuy()) ReportEnd(_bank);
  _bank.Edit([&](BankRecord& record) {
    if (_bank.CanBuy()) {
      // The state stays as it is, so the bank can still get its last chance; Rest reads the flag
      // later and takes the other pause length.
      record.skipCooldown = true;
    } else {
      record.state = PiggyBankState::Cooldown;
      // In Cooldown this is the moment when the next period begins, so with the present time the
      // pause is over almost at once.
      record.offerStartTime = Now().UnixTicks();
    }
  });
}

engine::Task<> PiggyBankService::Unlock() {
  // A saved period that still runs shows that the feature was unlocked before, and then no event
  // is raised.
  _isUnlocked = IsRunning();
  if (_isUnlocked) co_return;
  if (!IsEnabled()) co_return SetState(PiggyBankState::None);
  co_await Unlocked(*this, FeatureType::PiggyBank);
  _isUnlocked = true;
  // Until the lesson was completed, the first period is left to it: PiggyBankShow calls CheckState
  // itself.
  if (The<TutorialService>().WasTutorialCompleted(TutorialStateNew::PiggyBankShow)) CheckState();
  OnPiggyBankUnlocked.Raise();
}

// --- Its periods ---

void PiggyBankService::Tick(float) {
  // None waits for Unlock or the lesson, and LastChance for its popup to close, so time alone
  // doesn't move them.
  if (State() == PiggyBankState::Active || State() == PiggyBankState::Cooldown) CheckState();
}

void PiggyBankService::CheckState() {
  const BankRecord& record = _bank.Record();
  const PiggyBankData& data = _bank.Data();
  const PiggyBankState rest = IsEnabled() ? PiggyBankState::Cooldown : PiggyBankState::None;
  switch (State()) {
    case PiggyBankState::None:
      if (IsEnabled()) SetState(PiggyBankState::Active);
      break;
    case PiggyBankState::Active:
      if (IsOver(record.offerEndTime, data.activeMinutes)) SetState(_bank.CanBuy() ? PiggyBankState::LastChance : rest);
      break;
    case PiggyBankState::LastChance: SetState(rest); break;
    case PiggyBankState::Cooldown:
      // offerStartTime holds the end of the pause here. The pause may have had either length, so
      // the longer one is passed as the bound: 600 for lengths of 600 and 60.
      if (IsOver(record.offerStartTime, std::max(data.cooldownMinutes, data.cooldownAfterAbsenceMinutes)))
        SetState(PiggyBankState::Active);
      break;
  }
}

void PiggyBankService::SetState(PiggyBankState next) {
  if (next == State()) return;
  // Drops a wish that belonged to the old state. It has to happen before the steps below, which
  // may set a new one.
  _due.reset();
  const bool wasRunning = IsRunning();
  // The last chance still belongs to the period, so going there reports no end. The report has to
  // read the record before Rest overwrites the times.
  if (wasRunning && next != PiggyBankState::LastChance) ReportEnd(_bank);
  _bank.Edit([&](BankRecord& record) { record.state = next; });
  if (wasRunning && !IsRunning()) _bank.CountPeriod();
  if (next == PiggyBankState::Active) BeginPeriod();
  if (next == PiggyBankState::Cooldown) Rest();
  if (next == PiggyBankState::LastChance) ShowInTurn(Source::Last_Chance);
  OnStateChanged.Raise(next);
}

void PiggyBankService::BeginPeriod() {
  _bank.StartAnew();
  _bank.Edit([&](BankRecord& record) {
    record.lastChanceShown = false;
    record.offerStartTime = Now().UnixTicks();
    record.offerEndTime = After(_bank.Data().activeMinutes);
    // Today counts as shown, since the launch below asks for the popup itself; ShowOnceToday then
    // waits for another day.
    record.lastShowDate = Midnight();
  });
  kWasButtonTold.Set(false);
  UpdateMaxPrice();
  // Comes after the edit, because the report works out the duration from both times.
  ReportStart(_bank);
  ShowInTurn(Source::Event_Launch);
}

void PiggyBankService::Rest() {
  StopAsking<ShowPiggyBank>();
  _bank.Edit([&](BankRecord& record) {
    const PiggyBankData& data = _bank.Data();
    // The flag is cleared as it is read, so one absence changes one pause.
    const bool isShort = std::exchange(record.skipCooldown, false);
    record.offerStartTime = After(isShort ? data.cooldownAfterAbsenceMinutes : data.cooldownMinutes);
    record.offerEndTime = engine::Date().UnixTicks();
  });
}

void PiggyBankService::ForceEndTime() {
  _bank.Edit([this](BankRecord& record) {
    if (State() == PiggyBankState::Active)
      record.offerEndTime = (Now() + engine::TimeSpan::FromSeconds(10)).UnixTicks();
    if (State() == PiggyBankState::Cooldown) record.offerStartTime = Now().UnixTicks();
  });
}

// --- In the hotel ---

void PiggyBankService::OpenHotel(GameSession& hotel) {
  if (!ServiceLocator<Cashier>::IsRegistered()) return;
  _hotel = hotel;
  The<GameEventSystem>().Listener.Add(this, &PiggyBankService::Events_OnEmit);
  UpdateMaxPrice();
  if (State() == PiggyBankState::LastChance) ShowInTurn(Source::App_Start);
  if (State() == PiggyBankState::Active) ShowOnceToday();
  Present(hotel, *this).Detach();
}

void PiggyBankService::ShowOnceToday() {
  // While the bank can't be bought the day isn't stamped, so a hotel opened later on the same day
  // may still ask.
  if (!_bank.CanBuy() || _bank.Record().lastShowDate == Midnight()) return;
  _bank.Edit([](BankRecord& record) { record.lastShowDate = Midnight(); });
  ShowInTurn(Source::App_Start);
}

void PiggyBankService::UpdateMaxPrice() {
  // A period may begin before a hotel was opened; OpenHotel then catches up on the price.
  if (_hotel) _bank.SetHighestPrice(CalculateMaxPrice(*_hotel->Hotel));
}

void PiggyBankService::Events_OnEmit(const IEvent& evt) {
  if (!IsRunning()) return;
  if (const auto* change = evt.As<CurrencyChangeEvent>()) {
    const bool isEarned = change->triggerPiggyBank && change->amount > 0;
    if (isEarned && The<CurrencyData>().IsSoftCurrency(change->currency)) _bank.AddSoft(change->amount);
  } else if (evt.As<ItemUpgradeUnlockedEvent>()) {
    UpdateMaxPrice();
  }
}

void PiggyBankService::Bank_OnGemsChanged(int before, int now) {
  if (now > before) ReportGems(_bank, before, now);
  const bool isFull = _bank.FillState() == PiggyBankFillState::FullyFilled;
  // True on the step over the border: with minBorder 50, going from 45 to 52 counts, from 52 to 60
  // doesn't.
  const bool becameBuyable = before < _bank.Kind().minBorder && _bank.CanBuy();
  if (now > before && (isFull || becameBuyable)) ShowInTurn(Source::Treshold_Reached);
}

// --- Before the player ---

void PiggyBankService::ShowInTurn(Source source) {
  if (!_due && !IsOpen()) _due = source;
}

/// Ends with the hotel, so that a popup which still waits for its moment doesn't come on the way to the next one.
engine::Task<> PiggyBankService::Present(GameSession& hotel, PiggyBankService& self) {
  for (;;) {
    co_await engine::Until([&self] { return self._due.has_value(); });
    // The turn lives until the end of this round of the loop, so it is held while the popup is
    // open.
    const Turn turn = co_await Moments::Next(hotel, GameEventType::PiggyBank, self);
    if (self._due == Source::Treshold_Reached) co_await engine::RealSeconds(kPauseBeforePopup);
    // Asked again, because SetState or another Open may have cleared _due during the waits.
    if (self._due) co_await self.Open(*self._due);
  }
}

engine::Task<> PiggyBankService::Open(Source source, bool opensOnTooltip) {
  _due.reset();
  if (IsOpen() || IsComing<ShowPiggyBank>()) co_return;
  // Noted before the popup is shown, so that Settle ends this last chance even if the game is
  // closed meanwhile.
  if (State() == PiggyBankState::LastChance) _bank.Edit([](BankRecord& record) { record.lastChanceShown = true; });
  The<GameEventSystem>().Emit(
      InappPopupOpenEvent{.popupId = _bank.Kind().inapp,
                          .popupType = PopupType::PiggyBank,
                          .openSource = source,
                          .extra = fmt::format(R"("hard_in_bank":{},"bank_limit":{},"last_chance":{})", _bank.Gems(),
                                               _bank.Kind().maxBorder, State() == PiggyBankState::LastChance)});
  co_await Ask(ShowPiggyBank{opensOnTooltip}, opensOnTooltip ? Opening::InsteadOf : Opening::Once);
  if (State() == PiggyBankState::LastChance) CheckState();
}

engine::Task<bool> PiggyBankService::Buy() {
  _bank.Promise();
  co_return co_await The<Cashier>().Buy(_bank.Kind().inapp) == Sale::Bought;
}

Rewards PiggyBankService::ContentsOf(PiggyBankId id) const {
  // Asks by id, since Grant may be called for a bank that isn't the current one.
  Rewards rewards = {{"Gem", static_cast<float>(_bank.GemsFor(id))}};
  if (ShouldSellNoAds()) rewards["NoAds"] = 1;
  return rewards;
}

void PiggyBankService::Grant(PiggyBankId id, const std::string& productId) {
  // The report describes the current bank, so the sale of another one is left out.
  if (id == _bank.Record().id) ReportSale(_bank);
  // The contents are worked out in this call, before Sell empties the bank.
  Hand(ContentsOf(id), {.place = "iap_" + productId, .fliesLater = true}).Detach();
  _bank.Sell(id);
  PlaySound(SoundType::piggy_bank_buy);
}

}  // namespace game::piggy_bank
