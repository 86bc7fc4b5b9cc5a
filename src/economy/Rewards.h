#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "core/Collections.h"
#include "economy/CurrencyData.h"
#include "economy/PlayerSkinType.h"
#include "economy/Wallet.h"
#include "economy/balance/Limits.h"

namespace game {

/// What the player is given: names of kinds, each with its count. {"Gem": 20, "PlayerSkinElf": 1, "income_booster": 10}
/// is written in the same way in content, saves and code. Times are in minutes. A feature that gives something
///   1. reads it; what a server sends goes through `FromServer`, then `CheckRewards`. The battle pass, the chain of
///      gifts and the heart shop skip `FromServer`: there, a server sends vehicles in minutes already;
///   2. before it shows it, turns "Soft" into money by `InMoney`, and leaves out what the player already has by
///      `WithoutOwned`;
///   3. shows it in `RewardCell`s;
///   4. grants what was shown by `Hand`, in the same step in which it saves that this was taken.
using Rewards = engine::OrderedMap<std::string, float>;

/// All that the game must know about a kind of reward. Saved games contain the names, so they never change.
struct RewardKind {
  std::function<engine::SpriteRef(CurrencyPlacementType place)> picture;
  std::function<std::string(float count)> amount;       // short, below the picture: "1.5K", "10 min"
  std::function<std::string(float count)> description;  // "20 gems"
  /// If it throws, it must do so before it changes anything. Empty for currencies, and for rewards that are only shown
  /// because their feature grants them itself.
  std::function<void(float count, const MoneyReason& reason)> grant;
  /// Only for permanent rewards: granting them twice does no harm, and restoring purchases brings them back.
  std::function<bool()> isOwned;
  std::function<Rewards()> instead;  // what a player who owns it gets in its place; nothing when unset
  int order = 999;                   // the lowest is shown first
  Limits limits = {1, 1};            // of the count
};

/// Called where a floor registers its types, or in a feature's `Register`.
void RegisterReward(std::string_view name, RewardKind kind);
/// Null for a name that nobody has registered.
const RewardKind* FindReward(const std::string& name);

/// Converts what a server sends: the times of vehicles from seconds to minutes, and the count of anything that the
/// player can have only once to 1.
Rewards FromServer(const Rewards& rewards);
/// Throws when the list is empty, and for unknown names and counts outside the limits.
void CheckRewards(const Rewards& rewards);

/// Adds up prices in the same currency. To merge two lists of rewards, use `AddRange`.
Rewards ToRewards(const std::vector<Price>& prices);
/// In the order in which they are shown, without those whose count is 0.
Rewards InOrder(const Rewards& rewards);

/// The first skin among them; `None` without one.
PlayerSkinType SkinIn(const Rewards& rewards);

/// How a feature rounds amounts of hotel money.
struct SoftRounding {
  float least = 10;
  float to = 10;
  bool isUp = false;
};
/// `"Soft": 2.5` in a reward means 2.5 times the `NextPrice` of the open hotel, in its money. These functions calculate
/// that amount.
Price InMoney(float soft, const Price& nextPrice, const SoftRounding& rounding = {});
Rewards InMoney(const Rewards& rewards, const Price& nextPrice, const SoftRounding& rounding = {});

/// Whether it is a permanent reward that the player already has.
bool IsOwned(const std::string& name);
/// What the player would really get: what he owns is left out, or something else comes in its place.
Rewards WithoutOwned(const Rewards& rewards);

/// Grants one kind of reward, at once. Done when its icons have landed. Throws when it can't be granted.
engine::Completion<bool> Grant(const std::string& name, float count, const MoneyReason& reason);
/// Grants all of them at once: whatever the caller saves in the same step is on the disk together with them, or not at
/// all. Done when the icons have landed. A reward that can't be granted is logged; the others are still granted.
engine::Task<> Hand(Rewards rewards, MoneyReason reason);

/// Registers the kinds of rewards that need no hotel.
void RegisterEconomyRewards();

}  // namespace game
