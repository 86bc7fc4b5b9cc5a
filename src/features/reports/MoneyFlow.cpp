/*
 * Sorts changes of currency by kind. Hear drops other events and changes of zero; Changed then
 * adds a soft currency to the sums or reports the rest at once through TellTools, TellGems or
 * TellSpecial. The sums stay in _flows by currency, direction, round of the hotel and place, until
 * TellSums sends and empties them. The constructor loads them, and Save writes them when
 * HotelsController saves, so sums that weren't told yet outlast a restart.
 */
#include "features/reports/MoneyFlow.h"

#include <cmath>

#include "core/Saved.h"
#include "core/ServerTimeService.h"
#include "economy/CurrencyData.h"
#include "economy/ReactiveData.h"
#include "economy/Wallet.h"
#include "economy/progress/GameData.h"
#include "features/reports/Context.h"
#include "features/reports/Telling.h"
#include "hotel/HotelsController.h"

namespace game::reports {

namespace {

using enum Currency;

constexpr const char* kFlowsKey = "SoftCurrencyFlowData";

// Rounds towards minus infinity: 2.7 becomes 2, but -2.5 becomes -3. Callers that want a plain
// amount take the absolute value first.
std::int64_t Down(float value) { return static_cast<std::int64_t>(std::floor(value)); }
std::int64_t Balance(Currency currency) { return Down(The<Wallet>().GetValue(currency)); }

/// "token_income", "ticket_outcome" and the like.
void TellSpecial(const std::string& name, const CurrencyChangeEvent& change) {
  Publisher().Track(name + (change.amount > 0 ? "_income" : "_outcome"),
                    {Down(std::abs(change.amount)), Down(change.amountBefore)}, {change.place});
}

void TellGems(const CurrencyChangeEvent& change) {
  const std::int64_t amount = Down(std::abs(change.amount)), before = Down(change.amountBefore);
  change.amount > 0 ? Publisher().TrackGemIncome(amount, before, change.place)
                    : Publisher().TrackGemOutcome(amount, before, change.place);
}

// --- What a live event is played with ---

bool IsOfLiveEvent(const CurrencyChangeEvent& change) {
  switch (change.currency) {
    case EventToolCockroach:
    case EventPointsThanksgiving:
    case EventToolChristmas:
    case EventPointsChristmas:
    case EventToolValentine: return true;
    // Only gains of this tool are reported; when it is spent, Changed finds no branch for it and
    // stays silent.
    case EventToolHalloween: return change.amount > 0;
    default: return false;
  }
}

/// The live event reports most changes from these places itself.
bool IsToldAlready(const std::string& place) {
  const std::string name = ToLower(place);
  return name == "eventtool" || name == "eventbar" || name == "modular_event_shop_offer";
}

void TellTools(const CurrencyChangeEvent& change) {
  const auto& shared = The<ReactiveData>();
  const ModularEventType type = shared.ProcessedModularEventType.Value();
  if (type == ModularEventType::None || IsToldAlready(change.place)) return;
  const auto hours = [&](engine::Date until) {
    // A begun hour counts as a whole one: 1.2 hours after the start give 2.
    return static_cast<int>(std::ceil((until - shared.EventStartDateTime.Value()).TotalHours()));
  };
  // Hours since the start, then the length of the whole event: "5_48" is the fifth hour of an
  // event of 48.
  const std::string time = fmt::format("{}_{}", hours(ServerNow()), hours(shared.EventEndDateTime.Value()));
  const int* number = shared.ShownEventTypesCount.Find(type);
  // A type that has no count yet is reported as number 1.
  const engine::Json extra = {{"place", shared.PlayerPlaceInLeaderBoard.Value()},
                              {"name", NameOfLiveEvent()},
                              {"number", number ? *number : 1},
                              {"source", change.source.empty() ? "special_offer" : change.source},
                              {"time", time}};
  // The amount keeps its sign here, unlike gems and tokens, whose direction is in the report's
  // name.
  Publisher().Track("weapon_get", {Down(change.amount), Down(change.amountBefore)}, {extra.dump()});
}

}  // namespace

// --- The money of the hotels ---

void MoneyFlow::Flow::Describe(engine::Fields<Flow>& fields) {
  fields.Add<&Flow::before>("amountBefore").Add<&Flow::spent>("spentMoney").Add<&Flow::earned>("earnedMoney");
}

MoneyFlow::MoneyFlow() : _flows(Saved<Flows>(kFlowsKey).Get()) {
  for (const Currency currency : The<CurrencyData>().softCurrencies) {
    // A currency without a saved flow starts from the present balance. Saved ones keep theirs, as
    // their sums began from it.
    if (!_flows.Contains(currency)) _flows[currency].before = Balance(currency);
  }
  The<HotelsController>().OnSaved.Add(this, &MoneyFlow::Save);
}

void MoneyFlow::Save() {
  // Clears the flag and tests its old value in one step, so a save without new changes writes
  // nothing.
  if (std::exchange(_isChanged, false)) Saved<Flows>(kFlowsKey).Set(_flows);
}

void MoneyFlow::Hear(const IEvent& evt) {
  const auto* change = evt.As<CurrencyChangeEvent>();
  if (change && change->amount != 0) Changed(*change);
}

void MoneyFlow::Changed(const CurrencyChangeEvent& change) {
  if (The<CurrencyData>().IsSoftCurrency(change.currency)) {
    Flow& flow = _flows[change.currency];
    // Both maps hold positive sums; the direction lies in the choice of the map, and TellSums
    // brings the sign back.
    Sums& sums = change.amount > 0 ? flow.earned : flow.spent;
    // The hotel comes from `GameData`: money may still be paid while a hotel closes, when there is no session any more.
    sums[NameOfRound(The<GameData>().CurrentHotelId())][change.place] += std::abs(change.amount);
    _isChanged = true;
  } else if (IsOfLiveEvent(change)) {
    TellTools(change);
  } else if (change.currency == Gem) {
    TellGems(change);
  } else if (change.currency == Token || change.currency == Ticket) {
    TellSpecial(ToLower(engine::ToName(change.currency)), change);
  }
}

void MoneyFlow::TellSums() {
  for (auto& [currency, flow] : _flows) {
    const std::string name = ToLower(engine::ToName(currency));
    // Each report carries the balance before it, worked out in steps. From 100, with 30 and 20
    // earned and 40 spent, the reports carry 100, 130 and 150.
    std::int64_t balance = flow.before;
    const auto tell = [&](const char* report, const Sums& sums, int sign) {
      for (const auto& [round, places] : sums) {
        for (const auto& [place, sum] : places) {
          Publisher().TrackTagged(report, name, {Down(sum), balance}, {place});
          // Takes the same rounded sum as the report, so that each balance follows from the one
          // before it.
          balance += sign * Down(sum);
        }
      }
    };
    tell("soft_income", flow.earned, 1);
    tell("soft_outcome", flow.spent, -1);
    // Empties both sums and starts again from the real balance, so fractions lost by rounding
    // don't pile up from one call to the next.
    flow = {Balance(currency)};
  }
  // The emptied sums must be saved as well, or the old ones would be loaded after a restart and
  // told twice.
  _isChanged = true;
}

}  // namespace game::reports
