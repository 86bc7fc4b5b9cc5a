/*
 * Builds the wheel from the game's own file, lays the remote settings over it, and answers two
 * questions for a spin: which slot wins, and when the light reaches each step. Slots from either
 * source pass through `Complete`, which gives them the right number and chances that add up to 1;
 * `FindSlot` relies on that. Remote slots and bar prizes are first read into local variables and
 * taken over together, so a document that fails halfway changes neither.
 */
#include "features/live_events/wheel/WheelData.h"

#include <algorithm>
#include <numeric>

#include "economy/balance/Limits.h"
#include "economy/balance/RemoteRows.h"
#include "economy/balance/TessomGameConfig.h"
#include "engine/App.h"
#include "engine/assets/Assets.h"
#include "engine/base/Log.h"
#include "engine/data/Records.h"

namespace game::live_events {

namespace {

constexpr Limits kSpinPrice = {1, 1000};
constexpr Limits kSpins = {1, 1000};
constexpr Limits kPercent = {0, 100};

struct RemoteSlot {
  // Kept as text, because `Number` has to remove the commas before it can read them.
  std::string id, count, chance;
  Rarity rarity = Rarity::Regular;
  static void Describe(engine::Fields<RemoteSlot>& fields) {
    fields.Add<&RemoteSlot::id>("id").Add<&RemoteSlot::count>("count").Add<&RemoteSlot::chance>("chance");
    fields.Add<&RemoteSlot::rarity>("rare");
  }
};

struct RemotePoint {
  std::string spin, id, count;
  static void Describe(engine::Fields<RemotePoint>& fields) {
    fields.Add<&RemotePoint::spin>("spin").Add<&RemotePoint::id>("id").Add<&RemotePoint::count>("count");
  }
};

struct RemoteWheel {
  std::vector<RemoteSlot> slots;
  std::vector<RemotePoint> points;
  static void Describe(engine::Fields<RemoteWheel>& fields) {
    fields.Add<&RemoteWheel::slots>("lotteryRewardsList").Add<&RemoteWheel::points>("progressRewardsList");
  }
};

/// "1,000" is a thousand.
float Number(std::string text) {
  std::erase(text, ',');
  return Cells({std::move(text)}).Decimal(0);
}

Rewards ReadPrize(const std::string& id, const std::string& count) {
  // Every id that contains "Buster" becomes the same reward; the ids differ only in the count that
  // comes with them.
  const bool isBooster = id.find("Buster") != std::string::npos;
  return FromServer({{isBooster ? "income_booster" : id, Number(count)}});
}

/// An unknown prize leaves its slot empty.
void EmptyUnknown(Rewards& prize) {
  try {
    // Caught here for each prize, so that one unknown name costs a single place and not the whole
    // document.
    CheckRewards(prize);
  } catch (const std::exception& error) {
    engine::LogError("A place of the wheel stays empty: {}", error.what());
    prize.Clear();
  }
}

/// Makes as many slots as the wheel has, with chances that add up to 1.
void Complete(std::vector<WheelSlot>& slots) {
  // Surplus slots are cut off, and missing ones are added empty with a chance of 0.
  slots.resize(WheelData::kSlots);
  for (WheelSlot& slot : slots) {
    // Prizes without a chance aren't checked, as they can't be won. An emptied slot then loses its
    // chance, so that the sum covers only what can be won.
    if (slot.chance > 0) EmptyUnknown(slot.prize);
    if (slot.prize.IsEmpty()) slot.chance = 0;
  }
  const float sum =
      std::accumulate(slots.begin(), slots.end(), 0.0f, [](float all, const auto& slot) { return all + slot.chance; });
  // Also keeps the division below from a sum of 0. In `FillRemote` the exception ends the attempt,
  // and the former slots stay.
  if (sum <= 0) throw std::runtime_error("nothing can be won");
  // The chances needn't add up to 100 percent: 0.5, 0.3 and 0.4 make 1.2, and become about 0.42,
  // 0.25 and 0.33.
  for (WheelSlot& slot : slots) slot.chance /= sum;
}

std::vector<WheelSlot> ReadSlots(const RemoteWheel& remote) {
  std::vector<WheelSlot> slots;
  for (const RemoteSlot& slot : remote.slots) {
    const auto chance = static_cast<float>(kPercent.Check(Number(slot.chance)) / 100);
    slots.push_back({ReadPrize(slot.id, slot.count), chance, slot.rarity});
  }
  Complete(slots);
  return slots;
}

}  // namespace

void WheelSlot::Describe(engine::Fields<WheelSlot>& fields) {
  fields.Add<&WheelSlot::prize>("prize").Required().Add<&WheelSlot::chance>("chance").Required();
  fields.Add<&WheelSlot::rarity>("rarity");
}

void WheelMotion::Describe(engine::Fields<WheelMotion>& fields) {
  using T = WheelMotion;
  fields.Add<&T::initialSpeed>("initialSpeed").Add<&T::maximumSpeed>("maximumSpeed");
  fields.Add<&T::acceleration>("acceleration").Add<&T::brakingAtFirst>("brakingAtFirst");
  fields.Add<&T::brakingAtLast>("brakingAtLast").Add<&T::brakingGrowth>("brakingGrowth");
  fields.Add<&T::finalSpeedMin>("finalSpeedMin").Add<&T::finalSpeedMax>("finalSpeedMax");
  fields.Add<&T::brakingStepsMin>("brakingStepsMin").Add<&T::brakingStepsMax>("brakingStepsMax");
  fields.Add<&T::turnsMin>("turnsMin").Add<&T::turnsMax>("turnsMax");
  fields.Add<&T::laterTurnsMin>("laterTurnsMin").Add<&T::laterTurnsMax>("laterTurnsMax");
}

std::vector<float> WheelMotion::StepTimes(int steps, bool isFirst, engine::Random& random) const {
  const int braking = isFirst ? random.Range(brakingStepsMin, brakingStepsMax) : 0;
  const float last = random.Range(finalSpeedMin, finalSpeedMax);
  float speed = isFirst ? initialSpeed : maximumSpeed, brake = brakingAtFirst;
  std::vector<float> times;
  for (int i = 0; i < steps; ++i) {
    // When there are fewer steps than braking steps, the light brakes from the first one on.
    if (i >= steps - braking) {
      // The speed covers a share of the way to `last`, and the share itself grows. With the
      // default braking, from 7 towards 4, the shares 0.1, 0.3 and 0.4 give 6.7, 5.89 and about
      // 5.13.
      speed = glm::mix(speed, last, std::clamp(brake, 0.0f, 1.0f));
      brake = glm::mix(brake, brakingAtLast, std::clamp(brakingGrowth, 0.0f, 1.0f));
    } else {
      // The first spin gathers speed: 1, 1.6, 2.14 with the defaults. Later spins begin at
      // `maximumSpeed`, so this leaves them there.
      speed = glm::mix(speed, maximumSpeed, std::clamp(acceleration, 0.0f, 1.0f));
    }
    // Counted from the start and not summed up: step 1 at a speed of 2.14 comes after about 0.47
    // seconds, and step 0 is always at 0. The lower limit prevents a division by zero.
    times.push_back(static_cast<float>(i) / std::max(speed, 0.1f));
  }
  return times;
}

void WheelData::Describe(engine::Fields<WheelData>& fields) {
  using T = WheelData;
  fields.Add<&T::slots>("slots").Required().Add<&T::barPrizes>("barPrizes").Required();
  fields.Add<&T::spinsForPrize>("spinsForPrize").Add<&T::slotOfLesson>("slotOfLesson").Add<&T::motion>("motion");
}

void WheelData::Check(engine::ReadLog& log) const {
  if (slots.size() != kSlots) log.Error(fmt::format("the wheel has {} slots, not {}", kSlots, slots.size()));
}

WheelData WheelData::Read() {
  WheelData data;
  engine::App::Get().assets.Read("WheelOfLuck", data);
  // Done before the remote values, so that the wheel is complete even if they are missing or
  // refused.
  Complete(data.slots);
  data.FillRemote(Remote());
  return data;
}

void WheelData::FillRemote(const TessomGameConfig& remote) {
  // Has to come before the lesson's tickets, which are raised to this price: with a price of 3 and
  // 1 ticket sent, the player gets 3. Price and prizes are separate attempts, so one can fail
  // without the other.
  Attempt("The price of a spin is refused: ",
          [&] { spinPrice = static_cast<int>(kSpinPrice.Check(remote.LotterySpinPrice)); });
  // At least enough for a spin: the lesson waits for one, and nothing else can be pressed.
  ticketsOfLesson = std::clamp(remote.InitialLotteryTicketOnStartEvent, spinPrice, static_cast<int>(kSpinPrice.most));
  if (remote.LotteryRewardsSettings.empty()) return;
  Attempt("The prizes of the wheel are refused: ", [&] {
    const auto document = engine::ParseJson<RemoteWheel>(remote.LotteryRewardsSettings);
    auto read = ReadSlots(document);
    std::vector<Rewards> prizes;
    for (const RemotePoint& point : document.points)
      EmptyUnknown(prizes.emplace_back(ReadPrize(point.id, point.count)));
    // Two points are needed because the spacing is taken from the first two.
    if (prizes.size() < 2) throw std::runtime_error("the bar needs two prizes or more");
    // Points at 10 and 20 spins give a prize every 10. The `spin` of later points isn't read, so
    // the whole bar has this one spacing.
    spinsForPrize = static_cast<int>(kSpins.Check(Number(document.points[1].spin) - Number(document.points[0].spin)));
    // Everything that can be refused lies above, so slots, bar and spacing change together or not
    // at all.
    slots = std::move(read);
    barPrizes = std::move(prizes);
  });
}

std::size_t WheelData::FindSlot(float number) const {
  std::size_t last = 0;
  for (std::size_t i = 0; i < slots.size(); ++i) {
    // Skipped so that a number of 0 can't win an empty slot at the front.
    if (slots[i].chance <= 0) continue;
    last = i;
    // With chances 0.5, 0, 0.3 and 0.2, the number 0.6 falls to 0.1 after the first slot and below
    // 0 after the third, so index 2 wins.
    number -= slots[i].chance;
    if (number <= 0) break;
  }
  return last;  // also when the sum falls short of 1 by a rounding error
}

}  // namespace game::live_events
