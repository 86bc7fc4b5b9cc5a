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

/// What the player is given, by the names of the kinds: {"Gem": 20, "PlayerSkinElf": 1, "income_booster": 10}. It
/// stands like this in content, in saves and in code. Times are minutes. A feature that gives something
///   1. reads it; what a server sends goes through `FromServer`, then `CheckRewards`. The chain of gifts and the heart
///      shop do without the first: there a server names minutes of vehicles, too;
///   2. before it is shown: makes amounts of "Soft" by `InMoney`, and leaves out what the player has by `WithoutOwned`;
///   3. shows it in `RewardCell`s;
///   4. hands over what was shown, in the step in which it notes that this was taken.
using Rewards = engine::OrderedMap<std::string, float>;

/// All that anybody must know of a kind of reward. Names stand in saved games, so they never change.
struct RewardKind {
  std::function<engine::SpriteRef(CurrencyPlacementType place)> picture;
  std::function<std::string(float count)> amount;       // short, below the picture: "1.5K", "10 min"
  std::function<std::string(float count)> description;  // "20 gems"
  /// Throws before anything has changed. None for what is only shown, since its feature grants it by itself.
  std::function<void(float count, const MoneyReason& reason)> grant;
  /// Only for what lasts: it may be granted twice without harm, and comes back when purchases are restored.
  std::function<bool()> isOwned;
  std::function<Rewards()> instead;  // for who has it already; nothing without it
  int order = 999;                   // the lowest is shown first
  Limits limits = {1, 1};            // of the count
};

/// When the types of the floor, or the feature, are registered.
void RegisterReward(std::string_view name, RewardKind kind);
/// None for a name that nobody has registered.
const RewardKind* FindReward(const std::string& name);

/// A server names seconds of vehicles, and any number of what there is only one of.
Rewards FromServer(const Rewards& rewards);
/// Throws when it is empty, and for unknown names and counts outside the limits.
void CheckRewards(const Rewards& rewards);

/// Two lists become one by `AddRange`.
Rewards ToRewards(const std::vector<Price>& prices);
/// In the order in which they are shown, without those of which there is nothing.
Rewards InOrder(const Rewards& rewards);

/// The first skin among them; `None` without one.
PlayerSkinType SkinIn(const Rewards& rewards);

/// How a feature rounds money of the hotel.
struct SoftRounding {
  float least = 10;
  float to = 10;
  bool isUp = false;
};
/// "Soft": 2.5 is money of the hotel, two and a half times what the next thing costs there (`NextPrice`). These make an
/// amount of it.
Price InMoney(float soft, const Price& nextPrice, const SoftRounding& rounding = {});
Rewards InMoney(const Rewards& rewards, const Price& nextPrice, const SoftRounding& rounding = {});

/// Whether it lasts, and the player has it.
bool IsOwned(const std::string& name);
/// What the player would really get: what he owns is left out, or something else comes in its place.
Rewards WithoutOwned(const Rewards& rewards);

/// One of them, at once. Done when its icons have landed. Throws when it can't be granted.
engine::Completion<bool> Grant(const std::string& name, float count, const MoneyReason& reason);
/// All of them, at once: whatever the caller saves in the same step is on the disk together with them, or not at all.
/// Done when the icons have landed. What can't be granted costs a line in the log, not the others.
engine::Task<> Hand(Rewards rewards, MoneyReason reason);

/// The kinds that need no hotel.
void RegisterEconomyRewards();

}  // namespace game
