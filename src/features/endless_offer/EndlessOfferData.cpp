/*
 * Turns the packed configuration and the remote values into one checked chain of gifts with the
 * times at which it is offered. `Read` loads the packed data first, then `FillRemote` lays the
 * remote values over it, so a remote value that is refused leaves the packed one in place. Remote
 * rows become a chain in `ReadChain`, which assembles it stage by stage and checks it before
 * handing it back. Steps count from 1, and `Fold` brings a step of any size back into the chain.
 */
#include "features/endless_offer/EndlessOfferData.h"

#include <algorithm>

#include "core/EnumText.h"
#include "core/ServiceLocator.h"
#include "economy/TransportType.h"
#include "economy/balance/Limits.h"
#include "economy/balance/RemoteRows.h"
#include "economy/balance/TessomGameConfig.h"
#include "economy/store/Purchases.h"
#include "engine/App.h"
#include "engine/assets/Assets.h"
#include "engine/base/Log.h"
#include "engine/data/Records.h"

namespace game::endless_offer {

namespace {

constexpr Limits kMinutes = {0, 525600};
constexpr int kVehicle = -2, kBooster = -1;  // values of `rewardType` that aren't currencies

/// One reward of a stage.
struct RemoteReward {
  std::string stage, unlockType, rewardType, count, transportType;
  static void Describe(engine::Fields<RemoteReward>& fields) {
    using T = RemoteReward;
    fields.Add<&T::stage>("Stage").Add<&T::unlockType>("UnlockType").Add<&T::rewardType>("RewardType");
    fields.Add<&T::count>("Count").Add<&T::transportType>("TransportType");
  }
};

struct RemoteChain {
  std::vector<RemoteReward> rewards;
  static void Describe(engine::Fields<RemoteChain>& fields) {
    fields.Add<&RemoteChain::rewards>("endlessOfferSettingsList");
  }
};

Rewards ToRewards(const RemoteReward& reward) {
  // Both cells arrive as text, so column 0 is the type and column 1 the count. The two negative
  // types must be handled before `NeedEnum<Currency>`, as they aren't currencies.
  const Cells numbers({reward.rewardType, reward.count});
  const float count = numbers.Decimal(1);
  if (numbers.Whole(0) == kVehicle) {
    return {{std::string(engine::ToName(NeedEnum<TransportType>(reward.transportType))), count}};
  }
  if (numbers.Whole(0) == kBooster) return {{"income_booster", count}};
  const auto currency = NeedEnum<Currency>(reward.rewardType);
  return {{currency == Currency::Dollar ? "Soft" : std::string(engine::ToName(currency)), count}};
}

bool IsMoney(const RemoteReward& reward) { return Cells({reward.rewardType}).Whole(0) >= 0; }

/// The first row of a stage says what the gift costs. Further rows count only if they and the first are money; those
/// beside a booster or a vehicle only filled the layout.
Gift ReadStage(int stage, const std::vector<RemoteReward>& rewards) {
  Gift gift;
  const RemoteReward* first = nullptr;
  for (const RemoteReward& reward : rewards) {
    if (Cells({reward.stage}).Whole(0) != stage) continue;
    if (first && !(IsMoney(*first) && IsMoney(reward))) continue;
    // Only the first row sets the product. "Free" leaves `productId` empty, which is what `IsFree`
    // tests.
    if (!first && reward.unlockType != "Free") gift.productId = reward.unlockType;
    if (!first) first = &reward;
    AddRange(gift.rewards, ToRewards(reward));
  }
  if (!first) throw std::runtime_error(fmt::format("there is no gift {}", stage));
  return gift;
}

Chain ReadChain(const TessomGameConfig& remote) {
  // A stage without rows, an unknown type or a failed check throws out of here before the caller
  // assigns anything, so a chain is replaced as a whole or not at all.
  const auto document = engine::ParseJson<RemoteChain>(remote.endlessOfferSettingsList);
  Chain chain{.firstRepeated = remote.endlessOfferFirstConsumableRewardStageNumber};
  for (int stage = 1; stage <= remote.endlessOfferFirstRewardsCount; ++stage) {
    chain.gifts.push_back(ReadStage(stage, document.rewards));
  }
  chain.Check();
  return chain;
}

void CheckGift(const Gift& gift) {
  CheckRewards(gift.rewards);
  if (!gift.IsFree() && !The<Purchases>().FindWith("EndlessOffer", gift.productId)) {
    throw std::runtime_error(gift.productId + " is no product of the chain");
  }
}

}  // namespace

// --- A gift ---

void Gift::Describe(engine::Fields<Gift>& fields) {
  fields.Add<&Gift::productId>("productId").Add<&Gift::rewards>("rewards").Required();
}

// --- The chain ---

void Chain::Describe(engine::Fields<Chain>& fields) {
  fields.Add<&Chain::gifts>("gifts").Required().Add<&Chain::firstRepeated>("firstRepeated").Required();
}

// With 6 gifts and `firstRepeated` 3, step 7 gives 3 + 0 % 4 = 3, step 10 gives 6 and step 11
// gives 3 again. Steps below 1, such as the 0 of a fresh record, become 1. `Check` keeps
// `firstRepeated` within the chain, so the divisor is at least 1.
int Chain::Fold(int step) const {
  const int last = static_cast<int>(gifts.size());
  if (step <= last) return std::max(step, 1);
  return firstRepeated + (step - last - 1) % (last - firstRepeated + 1);
}

void Chain::Check() const {
  if (gifts.empty()) throw std::runtime_error("there are no gifts");
  Limits{1, static_cast<double>(gifts.size())}.Check(firstRepeated);
  for (const Gift& gift : gifts) CheckGift(gift);
}

// --- All of it ---

void EndlessOfferData::Describe(engine::Fields<EndlessOfferData>& fields) {
  fields.Add<&EndlessOfferData::type>("type").Required().Add<&EndlessOfferData::chain>("chain").Required();
}

EndlessOfferData EndlessOfferData::Read() {
  EndlessOfferData data;
  engine::App::Get().assets.Read("EndlessOffer", data);
  data.FillRemote(Remote());
  return data;
}

void EndlessOfferData::FillRemote(const TessomGameConfig& remote) {
  isActive = remote.endlessOfferIsActive == 1;
  Attempt("The length of the endless offer is refused: ",
          [&] { minutes = static_cast<int>(kMinutes.Check(remote.endlessOfferDurationInMinutes)); });
  // An empty list means that the server sends no chain; the current one stays.
  if (!remote.endlessOfferSettingsList.empty()) {
    Attempt("The chain of the endless offer is refused: ", [&] { chain = ReadChain(remote); });
  }
  // Cleared first, so that an earlier window can't outlive dates that are missing or unreadable.
  // Both dates are read before the assignment, so there is never half a window.
  window.reset();
  if (!isActive) return;
  try {
    window = {ReadDate(remote.endlessOfferStartTime), ReadDate(remote.endlessOfferFinishTime)};
  } catch (const std::exception& error) {
    engine::LogError("The endless offer stays closed, its dates can't be read: {}", error.what());
  }
}

// With 0 minutes the offer runs to the end of the window. With 0 minutes and no window it would
// finish at `now`.
engine::Date EndlessOfferData::FinishOfOfferBegunAt(engine::Date now) const {
  return minutes == 0 && window ? window->finish : now + engine::TimeSpan::FromMinutes(minutes);
}

}  // namespace game::endless_offer
