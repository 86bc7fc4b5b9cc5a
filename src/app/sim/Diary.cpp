/*
 * Records what happens to the player on each day and condenses all days into a summary. `Begin`
 * opens a day, `Look` is called before each step, `End` closes the day, and `Sum` reads all days
 * afterwards. Purchases, income and prizes arrive through the game's events, interruptions through
 * looking. Both write to the last entry of `_days` or to lists that `End` moves into it, so
 * `Begin` must come first.
 */
#include "app/sim/Diary.h"

#include <algorithm>

#include "app/sim/Stations.h"
#include "app/sim/Visit.h"
#include "core/ServiceLocator.h"
#include "economy/CurrencyData.h"
#include "economy/CurrencyEvents.h"
#include "economy/PrizeEvent.h"
#include "economy/progress/GameData.h"
#include "engine/App.h"
#include "engine/base/Log.h"
#include "hotel/GameSession.h"
#include "hotel/upgrades/UpgradeEvents.h"

namespace sim {

namespace {

constexpr double kPatience = 240;  // seconds without a purchase before the diary notes a pause
constexpr double kQuiet = 60;      // minutes without anything new before the diary notes them

/// Finds the entry that equals `wanted` in these members, or adds `wanted`.
template <class Entry, class... Members>
Entry& FindOrAdd(std::vector<Entry>& entries, const Entry& wanted, Members... members) {
  // Compares only the members passed in, and all of them must match; the rest of `wanted` matters
  // only when it is added. The returned reference holds until the list grows again.
  const auto isSame = [&](const Entry& entry) { return ((entry.*members == wanted.*members) && ...); };
  const auto found = std::ranges::find_if(entries, isSame);
  return found == entries.end() ? entries.emplace_back(wanted) : *found;
}

}  // namespace

void Day::Visitor::Describe(engine::Fields<Visitor>& fields) {
  fields.Add<&Visitor::minute>("minute").Add<&Visitor::undisturbed>("undisturbed").Add<&Visitor::what>("what");
  fields.Add<&Visitor::during>("during");
}

void Day::Income::Describe(engine::Fields<Income>& fields) {
  fields.Add<&Income::place>("place").Add<&Income::currency>("currency").Add<&Income::times>("times");
  fields.Add<&Income::amount>("amount");
}

void Day::Prizes::Describe(engine::Fields<Prizes>& fields) {
  fields.Add<&Prizes::source>("source").Add<&Prizes::earned>("earned").Add<&Prizes::paid>("paid");
  fields.Add<&Prizes::expired>("expired").Add<&Prizes::names>("names");
  fields.Add<&Prizes::missed>("missed");
}

void Day::Pause::Describe(engine::Fields<Pause>& fields) {
  fields.Add<&Pause::minute>("minute").Add<&Pause::minutes>("minutes");
}

void Day::Describe(engine::Fields<Day>& fields) {
  fields.Add<&Day::date>("date").Add<&Day::minutes>("minutes").Add<&Day::hotel>("hotel").Add<&Day::level>("level");
  fields.Add<&Day::purchases>("purchases").Add<&Day::pauses>("pauses").Add<&Day::news>("news");
  fields.Add<&Day::came>("came").Add<&Day::paid>("paid");
  fields.Add<&Day::prizes>("prizes").Add<&Day::errors>("errors");
}

void Summary::Source::Describe(engine::Fields<Source>& fields) {
  fields.Add<&Source::place>("place").Add<&Source::currency>("currency").Add<&Source::since>("since");
  fields.Add<&Source::aDay>("aDay");
}

void Summary::Debt::Describe(engine::Fields<Debt>& fields) {
  fields.Add<&Debt::source>("source").Add<&Debt::count>("count");
}

void Summary::Quiet::Describe(engine::Fields<Quiet>& fields) {
  fields.Add<&Quiet::since>("since").Add<&Quiet::minute>("minute").Add<&Quiet::minutes>("minutes");
}

void Summary::Describe(engine::Fields<Summary>& fields) {
  fields.Add<&Summary::days>("days")
      .Add<&Summary::quiet>("quiet")
      .Add<&Summary::sources>("sources")
      .Add<&Summary::owed>("owed");
  fields.Add<&Summary::errors>("errors");
}

void Diary::Begin(std::string date) {
  _days.push_back({.date = std::move(date)});
  // State that belongs to one day starts afresh, including the event system, so that `Look`
  // subscribes again. `_news` is left alone and carries on from day to day.
  _watch = InterruptionWatch();
  _found.clear();
  _events = nullptr;
  _lastPurchase = 0;
  // The logger's count keeps running, so `End` subtracts this value to get the errors of the day.
  _errorsBefore = engine::CountLoggedErrors();
}

void Diary::Look() {
  const auto events = game::ServiceLocator<game::GameEventSystem>::Shared();
  // Subscribes once to each event system, whenever it appears. Without the comparison every step
  // would add another handler, and each event would be counted many times. The handler holds
  // `this`, so the diary must stay where it is while events can arrive.
  if (events && _events != events) {
    _events = events;
    _events->Listener.Add(engine::Handler<const game::IEvent&>([this](const game::IEvent& evt) { Count(evt); }));
  }
  const auto* session = game::ServiceLocator<game::GameSession>::Get();
  if (!session) return;
  // Marks where the new entries begin, so that earlier interruptions aren't passed on again.
  const std::size_t before = _found.size();
  _watch.Look(_found);
  for (std::size_t i = before; i < _found.size(); ++i) _news.Meet(_found[i].what);
  _news.Meet(std::string(engine::ToName(session->hotel)));
}

void Diary::Count(const game::PrizeEvent& prize, Day::Prizes& prizes) {
  switch (prize.step) {
    case game::PrizeStep::Offered: prizes.missed.push_back(prize.name); break;
    case game::PrizeStep::Earned:
      ++prizes.earned;
      prizes.names.push_back(prize.name);
      // Removes every offer of that name: offered three times and earned once, a prize no longer
      // counts as missed. What remains at the end of the day was offered but not earned.
      std::erase(prizes.missed, prize.name);
      break;
    case game::PrizeStep::Paid: ++prizes.paid; break;
    case game::PrizeStep::Expired: ++prizes.expired; break;
  }
}

void Diary::CountPurchase() {
  Day& day = _days.back();
  const double now = engine::App::Get().time.now;
  // Starts at 0 each day, so the wait for the first purchase counts too. Purchases at seconds 100
  // and 400 are 300 apart, more than 240, and leave a pause. The time after the last purchase
  // leaves none, as pauses are noted only here.
  const double last = std::exchange(_lastPurchase, now);
  if (now - last > kPatience) day.pauses.push_back({ToMinute(last), ToMinute(now - last)});
  ++day.purchases;
}

void Diary::Count(const game::IEvent& evt) {
  _news.Hear(evt);
  Day& day = _days.back();
  // Only gains are income. The same kind of event is examined again below, since a change made for
  // a station counts as a purchase.
  if (const auto* change = evt.As<game::CurrencyChangeEvent>(); change && change->amount > 0) {
    const Day::Income source{change->place, std::string(engine::ToName(change->currency))};
    auto& income = FindOrAdd(day.paid, source, &Day::Income::place, &Day::Income::currency);
    ++income.times;
    income.amount += change->amount;
  }
  if (const auto* change = evt.As<game::CurrencyChangeEvent>(); change && IsForStation(*change)) CountPurchase();
  if (const auto* prize = evt.As<game::PrizeEvent>()) {
    auto& prizes = FindOrAdd(day.prizes, Day::Prizes{prize->source}, &Day::Prizes::source);
    Count(*prize, prizes);
  }
  // Upgrades that were forced don't count as purchases.
  if (const auto* bought = evt.As<game::ItemUpgradeEvent>(); bought && !bought->force) CountPurchase();
}

// Reads the clock and the game's data, so it must run while the game still exists. The returned
// reference holds only until the next `Begin` adds a day.
const Day& Diary::End() {
  Day& day = _days.back();
  const auto& game = game::The<game::GameData>();
  day.hotel = engine::ToName(game.CurrentHotelId());
  day.level = game.GetHotelLevel(game.CurrentHotelId(), true) + 1;
  day.minutes = ToMinute(engine::App::Get().time.now);
  day.news = _news.Take();
  double last = 0;
  for (const Interruption& found : _found) {
    // The second value is the time since the previous interruption, or since the start for the
    // first one: at seconds 120 and 300 these are 120 and 180 seconds.
    day.came.push_back({ToMinute(found.second), ToMinute(found.second - last), found.what, found.during});
    last = found.second;
  }
  day.errors = engine::CountLoggedErrors() - _errorsBefore;
  return day;
}

// Lays all days end to end as one stretch of play, so a quiet time can span several days. If the
// last news of a 30-minute day came at minute 10 and the next at minute 50 of the following day,
// that is 80 - 10 = 70 minutes, which is noted.
std::vector<Summary::Quiet> Diary::FindQuiet() const {
  std::vector<Summary::Quiet> found;
  Summary::Quiet quiet;
  double before = 0;  // minutes played on all earlier days
  double since = 0;   // when he last met something new, in minutes of play since the first day
  const auto end = [&](double minute) {
    quiet.minutes = minute - since;
    if (quiet.minutes >= kQuiet) found.push_back(quiet);
  };
  for (const Day& day : _days) {
    for (const NewsWatch::News& news : day.news) {
      end(before + news.minute);
      quiet = {day.date, news.minute};
      since = before + news.minute;
    }
    before += day.minutes;
  }
  // Closes the stretch that is still open after the last news; otherwise a quiet end would go
  // unnoticed.
  end(before);
  return found;
}

Summary Diary::Sum() const {
  Summary sum{.days = static_cast<int>(_days.size()), .quiet = FindQuiet()};
  for (std::size_t i = 0; i < _days.size(); ++i) {
    const Day& day = _days[i];
    sum.errors += day.errors;
    for (const Day::Income& income : day.paid) {
      if (income.currency.starts_with("Dollar")) continue;
      // Matches place and currency only, so the date stays that of the first day with this income.
      auto& source = FindOrAdd(sum.sources, {income.place, income.currency, day.date}, &Summary::Source::place,
                               &Summary::Source::currency);
      source.aDay += income.amount;
    }
    for (const Day::Prizes& prizes : day.prizes) {
      // Adds up across days, so a prize earned on one day and paid on a later one cancels out.
      // Sources that come to 0 are removed below.
      FindOrAdd(sum.owed, {prizes.source}, &Summary::Debt::source).count +=
          prizes.earned - prizes.paid - prizes.expired;
    }
  }
  for (Summary::Source& source : sum.sources) {
    const auto first = std::ranges::find(_days, source.since, &Day::date);
    // Averages over the days from the first income to the last day played, including days without
    // any. A total of 10 that began on the third of five days gives 10 / 3, rounded to 3.3. The
    // date comes from `_days`, so at least one day is found.
    source.aDay = std::round(source.aDay / static_cast<double>(_days.end() - first) * 10) / 10;
  }
  std::erase_if(sum.owed, [](const Summary::Debt& debt) { return debt.count == 0; });
  return sum;
}

}  // namespace sim
