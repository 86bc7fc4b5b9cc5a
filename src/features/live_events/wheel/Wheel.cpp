/*
 * Decides spins, stores their prizes in the event's record and hands them over. `Turn` works on
 * copies of the suitcase, the bar's share and the progress, so that every spin of a series sees
 * what the earlier ones won, and writes them back only after the tickets are paid. From there a
 * prize leaves in one of two ways: through `PayOut`, called by `WatchSuitcase` when no page is
 * watching, or through `WheelPart`, which turns it into a debt at the event's end.
 */
#include "features/live_events/wheel/Wheel.h"

#include <algorithm>

#include "economy/ReactiveData.h"
#include "engine/App.h"
#include "hotel/GameSession.h"
#include "hotel/money/NextPrice.h"

namespace game::live_events {

namespace {

constexpr const char* kPlace = "valentine_lottery";
constexpr const char* kPlaceOfBar = "valentine_progress";
constexpr SoftRounding kSlotMoney = {.least = 10, .to = 10};
constexpr SoftRounding kBarMoney = {.least = 200, .to = 10};
constexpr float kLeastPrice = 500;  // lower limit of the price by which the money of a slot is worked out

/// What the player owns for good can be won only once. The second time he gets its worth, even if the first one is
/// still in the suitcase.
Rewards Replaced(const Rewards& prize, const Rewards& suitcase) {
  Rewards result;
  for (const auto& [name, count] : prize) {
    const RewardKind* kind = FindReward(name);
    const bool isThere = kind && kind->isOwned && suitcase.Contains(name);
    if (!isThere) {
      Owe(WithoutOwned({{name, count}}), result);
    } else if (kind->instead) {
      // Without an `instead` the second one adds nothing. The result can then be empty, which
      // makes `UsefulSlots` take the slot out of the draw.
      Owe(WithoutOwned(kind->instead()), result);
    }
  }
  return result;
}

}  // namespace

int Wheel::Tickets() const { return Events().VictoryPoints(); }

Rewards Wheel::PrizeOf(std::size_t slot, const Rewards& won) const {
  Price price = NextPrice(The<GameSession>());
  // A next price of 120 counts as 500 here. `BarPrize` uses the price without this limit.
  price.value = std::max(price.value, kLeastPrice);
  return Replaced(InMoney(_data.slots.at(slot).prize, price, kSlotMoney), won);
}

Rewards Wheel::BarPrize(int index, const Rewards& won) const {
  if (index < 0 || index >= std::ssize(_data.barPrizes)) return {};
  return Replaced(InMoney(_data.barPrizes[index], NextPrice(The<GameSession>()), kBarMoney), won);
}

WheelData Wheel::UsefulSlots(const Rewards& won) const {
  WheelData open = _data;
  float sum = 0;
  for (std::size_t i = 0; i < open.slots.size(); ++i) {
    if (PrizeOf(i, won).IsEmpty()) open.slots[i].chance = 0;
    sum += open.slots[i].chance;
  }
  // With chances 0.5, 0.3 and 0.2 and nothing useful in the second, the sum is 0.7 and the others
  // become about 0.71 and 0.29. The lower limit avoids a division by zero when no slot is left.
  for (WheelSlot& slot : open.slots) slot.chance /= std::max(sum, 0.001f);
  return open;
}

std::vector<Spin> Wheel::Turn(int times, std::optional<std::size_t> slot) {
  const auto price = static_cast<float>(_data.spinPrice * times);
  const auto kind = Events().Kind();
  if (!Events().IsInProcess() || !kind || static_cast<float>(Tickets()) < price) return {};
  std::vector<Spin> spins;
  Rewards suitcase = Events().Record().suitcase, ofBar = Events().Record().ofBar;
  int progress = Events().Record().lotteryProgress;
  for (int i = 0; i < times; ++i) {
    Spin& spin = spins.emplace_back();
    // The chances are worked out anew for each spin, as a costume won earlier in the series may
    // have made a slot useless.
    spin.slot = slot ? *slot : UsefulSlots(suitcase).FindSlot(engine::App::Get().random.Unit());
    spin.prize = PrizeOf(spin.slot, suitcase);
    Owe(spin.prize, suitcase);
    // With a prize every 10 spins, progress 10 gives index 0 and progress 20 gives index 1.
    // `spinsForPrize` must not be 0.
    if (++progress % _data.spinsForPrize != 0) continue;
    spin.barPrize = BarPrize(progress / _data.spinsForPrize - 1, suitcase);
    Owe(spin.barPrize, suitcase);
    // Bar prizes are entered twice: the suitcase holds the total, `ofBar` the part that `PayOut`
    // books under another place.
    Owe(spin.barPrize, ofBar);
  }
  // So far only local copies have changed, so a refused payment leaves the record as it was.
  if (!The<Wallet>().TryWithdraw({kind->victoryPoints, price}, {.place = kPlace})) return {};
  Events().Edit([&](ModularEventsSaveData& record) {
    record.suitcase = std::move(suitcase);
    record.ofBar = std::move(ofBar);
    record.lotteryProgress = progress;
  });
  The<ReactiveData>().LotteryProgressValue.SetValue(progress);
  return spins;
}

void Wheel::PayOut(const std::function<engine::Node*(const std::string&)>& from) {
  const Rewards prizes = InOrder(Events().Record().suitcase), ofBar = Events().Record().ofBar;
  if (prizes.IsEmpty()) return;
  // Emptied before anything is handed over, so that another `PayOut` in the meantime finds nothing
  // to pay again.
  Events().Edit([](ModularEventsSaveData& record) {
    record.suitcase.Clear();
    record.ofBar.Clear();
  });
  const auto pay = [&from](const std::string& name, float count, const char* place) {
    if (count > 0) Hand({{name, count}}, {.place = place, .from = from ? from(name) : nullptr}).Detach();
  };
  for (const auto& [name, count] : prizes) {
    const float* part = ofBar.Find(name);
    // If 300 of something lie in the suitcase and 100 came from the bar, 200 are booked to the
    // wheel and 100 to the bar. A part of 0 is dropped by `pay`.
    pay(name, count - (part ? *part : 0), kPlace);
    pay(name, part ? *part : 0, kPlaceOfBar);
  }
}

engine::Task<> WatchSuitcase(GameSession&) {
  for (;;) {
    // `PayOut` empties the suitcase, so the loop waits here again afterwards. While `isWatched` is
    // set the page pays, and once the event isn't running the prizes are left to `WheelPart`.
    co_await engine::Until([] {
      const auto& record = Events().Record();
      return record.stage == EventStage::Running && !record.suitcase.IsEmpty() && !The<Wheel>().isWatched;
    });
    The<Wheel>().PayOut();
  }
}

EventPart WheelPart() {
  return {[](LiveEventRecord&, const EventKind&) {},
          [](LiveEventRecord& event, Owed& owed) { Owe(std::exchange(event.suitcase, {}), owed[kEndOfHearts]); }};
}

}  // namespace game::live_events
