/*
 * Keeps a player's streak of daily gifts in one saved record and pays out from it. The record is
 * read once at construction, changed in memory and written back whole after a change. CheckRow
 * must run before a gift is shown or claimed, because GiftOf and Claim take the day from the
 * record as it stands. Claim then prices the rewards, moves the record on, hands the rewards over
 * and announces them.
 */
#include "features/gift_a_day/RewardsMarathon.h"

#include "core/GameEventSystem.h"
#include "core/Saved.h"
#include "core/ServerTimeService.h"
#include "core/ServiceLocator.h"
#include "core/Today.h"
#include "economy/PrizeEvent.h"
#include "economy/balance/TessomGameConfig.h"
#include "hotel/GameSession.h"
#include "hotel/money/NextPrice.h"

namespace game::gift_a_day {

namespace {

const Saved<RewardsMarathonSaveData> kSaved{"RewardsMarathonSaveData"};
constexpr SoftRounding kRounding = {.least = 200, .to = 10};
constexpr const char* kPlace = "daily_marathon";

// Whole days, so two times within one date give the same number and differences count dates, not
// hours.
int DayOf(engine::Date date) { return static_cast<int>(date.ticks / engine::TimeSpan::FromDays(1).ticks); }

Rewards AsPaid(const Rewards& rewards) {
  return InOrder(InMoney(WithoutOwned(rewards), NextPrice(The<GameSession>()), kRounding));
}

void TellPrize(const std::string& name) {
  for (const PrizeStep step : {PrizeStep::Earned, PrizeStep::Paid}) {
    The<GameEventSystem>().Emit(PrizeEvent{"gift_a_day", name, step});
  }
}

}  // namespace

void RewardsMarathonSaveData::Describe(engine::Fields<RewardsMarathonSaveData>& fields) {
  using T = RewardsMarathonSaveData;
  fields.Add<&T::FeatureUnlocked>("FeatureUnlocked").Add<&T::MarathonProgressValue>("MarathonProgressValue");
  fields.Add<&T::CurrentRewardDay>("CurrentRewardDay").Add<&T::LastClaimDateTime>("LastClaimDateTime");
  fields.Add<&T::DayRewardsCycle>("DayRewardsCycle").Add<&T::ClaimedRewardsInRow>("ClaimedRewardsInRow");
}

RewardsMarathon::RewardsMarathon() : _data(GiftsData::Read()), _record(kSaved.Get()) {
  // Later code indexes and wraps with these numbers, so a saved day of 0 becomes 1 and a negative
  // progress or week becomes 0.
  _record.CurrentRewardDay = std::clamp(_record.CurrentRewardDay, 1, kDaysOfWeek);
  _record.MarathonProgressValue = std::clamp(_record.MarathonProgressValue, 0, kSteps - 1);
  _record.DayRewardsCycle = std::max(_record.DayRewardsCycle, 0);
}

bool RewardsMarathon::IsActive() const {
  // Unless the remote check is set to 1, the time service isn't asked at all.
  const bool isTimeKnown = Remote().RewardsMarathonTimeCheck != 1 || The<ServerTimeService>().IsOnline().Value();
  return Remote().RewardsMarathonActive == 1 && isTimeKnown;
}

void RewardsMarathon::Unlock() {
  if (std::exchange(_record.FeatureUnlocked, true)) return;
  Save();
}

void RewardsMarathon::Save() const { kSaved.Set(_record); }

// --- The days ---

bool RewardsMarathon::IsDue() const {
  return IsActive() && _record.FeatureUnlocked && DayOf(_record.LastClaimDateTime) < Today();
}

/// A gift that was taken while the device's date was far ahead counts as today's; the next one comes tomorrow.
void RewardsMarathon::CheckRow() {
  if (IsFirst()) return;
  const int last = DayOf(_record.LastClaimDateTime);
  // With today as day 100, a last claim on 99 to 101 is left alone, 102 or later is pulled back to
  // now, and 98 or earlier restarts the week. The count towards the extra prizes and the week
  // index survive a restart.
  if (last > Today() + 1) {
    _record.LastClaimDateTime = Now(kGiftDay);
  } else if (last < Today() - 1) {
    _record.CurrentRewardDay = 1;
    _record.ClaimedRewardsInRow = 0;
  } else {
    return;
  }
  Save();
}

void RewardsMarathon::Advance() {
  ++_record.ClaimedRewardsInRow;
  _record.LastClaimDateTime = Now(kGiftDay);
  _record.MarathonProgressValue = (_record.MarathonProgressValue + 1) % kSteps;
  // The day runs from 1, so the remainder is taken before adding: the last day gives 0 + 1 = 1.
  // The week index moves on only at that wrap, so a week broken off by CheckRow is offered again.
  _record.CurrentRewardDay = _record.CurrentRewardDay % kDaysOfWeek + 1;
  if (_record.CurrentRewardDay == 1) {
    _record.DayRewardsCycle = (_record.DayRewardsCycle + 1) % static_cast<int>(_data.weeks.size());
  }
  Save();
}

// --- Gifts ---

Rewards RewardsMarathon::GiftOf(int day) const { return AsPaid(_data.DayOf(_record.DayRewardsCycle, day).rewards); }

Rewards RewardsMarathon::PrizeOf(int step) const {
  const auto* prize = _data.FindStep(step);
  return prize ? AsPaid(prize->rewards) : Rewards();
}

GiftEvent RewardsMarathon::News(GiftNews news) const {
  // The record counts gifts already taken, while the event speaks of the one at hand, hence the
  // added ones.
  return {news, _record.CurrentRewardDay, _record.MarathonProgressValue + 1, _record.ClaimedRewardsInRow + 1};
}

void RewardsMarathon::Tell(GiftNews news) const { The<GameEventSystem>().Emit(News(news)); }

Rewards RewardsMarathon::Claim(bool isDoubled, const IconOf& from) {
  if (!IsDue()) return {};
  const int day = _record.CurrentRewardDay, step = _record.MarathonProgressValue + 1;
  const Rewards gift = GiftOf(day), prize = PrizeOf(step);
  GiftEvent told = News(GiftNews::Taken);
  told.isDoubled = isDoubled;
  told.rewards = gift;
  // Day, step, rewards and event were all read above, since this changes the record behind them.
  // Saving first also means that a second call finds nothing due.
  Advance();
  _hasTaken = true;
  // before the gift, as the popup's counters already leave this prize out of the balance
  Hand(prize, {.place = kPlace}).Detach();
  for (const auto& [name, count] : gift) {
    // Doubling applies to the daily gift alone: 50 becomes 100, while the extra prize keeps its
    // amount. The event carries the single amounts along with the flag.
    Hand({{name, isDoubled ? 2 * count : count}}, {.place = kPlace, .from = from(name)}).Detach();
  }
  The<GameEventSystem>().Emit(told);
  TellPrize(fmt::format("day {}", day));
  if (prize.IsEmpty()) return prize;
  told = News(GiftNews::PrizeTaken);
  told.rewards = prize;
  The<GameEventSystem>().Emit(told);
  TellPrize(fmt::format("{} gifts", step));
  return prize;
}

}  // namespace game::gift_a_day
