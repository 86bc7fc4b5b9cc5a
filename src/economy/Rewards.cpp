/*
 * Keeps the registry of reward kinds and everything that is done to lists of rewards by name. The
 * kinds live in one map, which RegisterReward fills and FindReward reads; checking, sorting,
 * replacing owned rewards and granting all go through it, so a kind must be registered before its
 * name is used. The list functions leave their input alone and return a new list. Hand grants a
 * list through Grant, which pays currencies into the wallet and leaves other kinds to their own
 * grant function.
 */
#include "economy/Rewards.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "core/NumberFormat.h"
#include "core/ServiceLocator.h"
#include "economy/ReactiveData.h"
#include "economy/TransportType.h"
#include "economy/store/Purchases.h"
#include "engine/base/Log.h"
#include "kit/Kit.h"
#include "ui/LocalizedText.h"

namespace game {

namespace {

// The map is created on the first call, so a kind can be registered at any time, even during
// static initialization.
std::map<std::string, RewardKind, std::less<>>& Kinds() {
  static std::map<std::string, RewardKind, std::less<>> kinds;
  return kinds;
}

const RewardKind& Need(const std::string& name) {
  const RewardKind* kind = FindReward(name);
  if (!kind) throw std::runtime_error("there is no reward \"" + name + "\"");
  return *kind;
}

// Unregistered names get the default order of 999 and so end up behind the known kinds instead of
// failing.
int OrderOf(const std::string& name) {
  const RewardKind* kind = FindReward(name);
  return kind ? kind->order : RewardKind().order;
}

}  // namespace

// Registering a name again replaces its kind. Entries of the map stay where they are when others
// are added, so pointers from FindReward remain valid, but they then see the replaced kind.
void RegisterReward(std::string_view name, RewardKind kind) {
  Kinds().insert_or_assign(std::string(name), std::move(kind));
}

const RewardKind* FindReward(const std::string& name) {
  const auto found = Kinds().find(name);
  return found == Kinds().end() ? nullptr : &found->second;
}

Rewards FromServer(const Rewards& rewards) {
  Rewards own;
  for (const auto& [name, count] : rewards) {
    const RewardKind* kind = FindReward(name);
    // Equal limits mark what the player can have only once; {1, 1} is the default of a kind.
    const bool isSingle = kind && kind->limits.least == kind->limits.most;
    const bool isLent = engine::FromName<TransportType>(name) && count > 0;
    // A vehicle for 1800 seconds becomes 30 minutes, and one for 30 seconds is raised from 0.5 to
    // 1. Counts of 0 or less stay as they are. Converting a list twice would divide again and turn
    // those 30 minutes into 1.
    own[name] = isSingle ? 1 : isLent ? std::max(count / 60, 1.0f) : count;
  }
  return own;
}

void CheckRewards(const Rewards& rewards) {
  if (rewards.IsEmpty()) throw std::runtime_error("there are no rewards");
  for (const auto& [name, count] : rewards) Need(name).limits.Check(count);
}

// --- Lists ---

Rewards ToRewards(const std::vector<Price>& prices) {
  Rewards rewards;
  for (const Price& price : prices) rewards[std::string(engine::ToName(price.currency))] += price.value;
  return rewards;
}

Rewards InOrder(const Rewards& rewards) {
  std::vector<Rewards::Pair> sorted;
  std::ranges::copy_if(rewards, std::back_inserter(sorted), [](const auto& reward) { return reward.second != 0; });
  // The sort is stable, so kinds of the same order, such as two currencies with 5, keep the
  // sequence of the input.
  std::ranges::stable_sort(sorted, {}, [](const auto& reward) { return OrderOf(reward.first); });
  Rewards result;
  for (const auto& [name, count] : sorted) result[name] = count;
  return result;
}

PlayerSkinType SkinIn(const Rewards& rewards) {
  for (const auto& [name, count] : rewards) {
    if (const auto skin = engine::FromName<PlayerSkinType>(name)) return *skin;
  }
  return PlayerSkinType::None;
}

Price InMoney(float soft, const Price& nextPrice, const SoftRounding& rounding) {
  const float exact = nextPrice.value * soft;
  // With a next price of 130, 2.5 gives 325: rounded down to tens that is 320, rounded up 330.
  // Before rounding up, the amount is brought to a whole number, so that a tiny excess such as
  // 320.01 stays 320 and doesn't jump to 330. Small results are lifted to the least amount: 7.5
  // becomes 10. The step must not be 0, because it is divided by.
  const float steps = rounding.isUp ? std::ceil(static_cast<float>(engine::RoundHalfEven(exact)) / rounding.to)
                                    : std::floor(exact / rounding.to);
  return {nextPrice.currency, std::max(steps * rounding.to, rounding.least)};
}

Rewards InMoney(const Rewards& rewards, const Price& nextPrice, const SoftRounding& rounding) {
  Rewards result;
  for (const auto& [name, count] : rewards) {
    // The converted money goes under the name of its currency, which the list may contain already;
    // hence the merge instead of an assignment.
    AddRange(result, name == "Soft" ? ToRewards({InMoney(count, nextPrice, rounding)}) : Rewards{{name, count}});
  }
  return result;
}

// Unknown names and kinds without an isOwned function count as not owned.
bool IsOwned(const std::string& name) {
  const RewardKind* kind = FindReward(name);
  return kind && kind->isOwned && kind->isOwned();
}

Rewards WithoutOwned(const Rewards& rewards) {
  Rewards result;
  for (const auto& [name, count] : rewards) {
    if (!IsOwned(name)) {
      result[name] += count;
    } else if (const auto& instead = FindReward(name)->instead) {
      // The replacement is filtered too, since the player may own that as well. Replacements of
      // owned kinds must therefore not lead back to each other, or this would never end.
      AddRange(result, WithoutOwned(instead()));
    }
  }
  return result;
}

// --- Handing over ---

engine::Completion<bool> Grant(const std::string& name, float count, const MoneyReason& reason) {
  const RewardKind& kind = Need(name);
  // Currencies are recognized by name and go straight to the wallet, whose completion is passed
  // on; a grant function in their kind would not be called.
  if (const auto currency = engine::FromName<Currency>(name)) return The<Wallet>().Accrue({*currency, count}, reason);
  if (!kind.grant) throw std::runtime_error("only its feature can grant it");
  kind.grant(count, reason);
  // Other kinds have no icons to wait for here, so the caller gets a completion that is already
  // done.
  const engine::Completion<bool> done;
  done.Set(true);
  return done;
}

// Takes its arguments by value, because a coroutine may outlive the caller's variables.
engine::Task<> Hand(Rewards rewards, MoneyReason reason) {
  std::vector<engine::Completion<bool>> flights;
  for (const auto& [name, count] : rewards) {
    // Each reward has its own try, so one failure doesn't stop the rest.
    try {
      flights.push_back(Grant(name, count, reason));
    } catch (const std::exception& error) {
      engine::LogError("{} of \"{}\" was not handed over: {}", name, reason.place, error.what());
    }
  }
  // Waiting starts only after the last grant. An await inside the loop above would spread the
  // grants over time, and they could no longer be saved in one step.
  for (const auto& flight : flights) co_await flight;
}

// --- The kinds ---

namespace {

// The same numbers as in RewardCurrency::ShowPriority; change both together, or money is sorted
// differently in the two systems.
int OrderOf(Currency currency) {
  if (currency == Currency::Gem) return 2;
  return currency == Currency::Token ? 4 : 5;
}

// Leaves grant unset because Grant pays currencies itself. The lambdas capture the currency by
// value, as they live on in the registry.
RewardKind Money(Currency currency) {
  return {.picture = [=](auto place) { return The<CurrencyData>().GetCurrencyIconByPlacement(place, currency); },
          .amount = [](float count) { return ToFormatNumber(count); },
          .description =
              [=](float count) {
                return LocalizedText::GetLocalizedText(The<CurrencyData>().GetCurrencyDescription(currency),
                                                       ToFormatNumber(count));
              },
          .order = OrderOf(currency),
          .limits = limits::kReward};
}

RewardKind IncomeBooster() {
  return {.picture = [](auto) { return The<Purchases>().boosterIcon; },
          .amount =
              [](float minutes) {
                return LocalizedText::GetLocalizedText("soft_boost_popup_time"_text, ToShortDecimal(minutes));
              },
          .description = [](float) { return LocalizedText::GetLocalizedText("income_booster_counter"_text); },
          .grant =
              [](float minutes, const MoneyReason& reason) {
                // Started minutes count in full: 2.5 starts a booster of 3.
                The<ReactiveData>().StartBooster.Notify({static_cast<int>(std::ceil(minutes)), reason.place});
              },
          .limits = limits::kOfferMinutes};
}

// Keeps the default limits of {1, 1}, so FromServer sets its count to 1, whatever was sent.
RewardKind NoAdverts() {
  return {.picture = [](auto) { return The<Purchases>().noAdsUniversalIcon; },
          .amount = [](float) { return LocalizedText::GetLocalizedText("ui_reward_window_no_ads"_text); },
          .description = [](float) { return LocalizedText::GetLocalizedText("noads_popup_body"_text); },
          .grant = [](float, const MoneyReason&) { kit::Kit::Get().publisher.SetPremium(true); },
          .isOwned = [] { return kit::Kit::Get().publisher.IsPremium(); },
          .order = 3};
}

}  // namespace

void RegisterEconomyRewards() {
  for (const engine::EnumEntry& entry : TableOf(Currency()).Entries()) {
    if (entry.name != "None") RegisterReward(entry.name, Money(static_cast<Currency>(entry.value)));
  }
  // "Soft" borrows the looks of dollars, but its count is a multiple of the next price, so it
  // needs limits of its own. It has no grant function and has to go through InMoney first.
  RewardKind soft = Money(Currency::Dollar);
  soft.limits = {0.001, 100};
  RegisterReward("Soft", soft);
  RegisterReward("income_booster", IncomeBooster());
  RegisterReward("NoAds", NoAdverts());
}

}  // namespace game
