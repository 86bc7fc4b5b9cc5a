#pragma once

#include <memory>
#include <string>

#include "economy/BattlePassTrack.h"
#include "economy/CurrencyData.h"
#include "engine/assets/Assets.h"

namespace game {
class PlayerSkinController;
class PlayerTransportController;

class Wallet;

/// Something that is handed to the player. A feature lists what it gives away as these, shows them, and claims them.
class RewardBase {
 public:
  std::shared_ptr<RewardBase> Fallback;  // handed out when this can no longer be granted; copies share it
  float Count = 0;                       // money, minutes of a booster, seconds of a vehicle

  virtual ~RewardBase() = default;
  virtual std::shared_ptr<RewardBase> Clone() const = 0;
  /// `count` -1: its own. `isMinutes`: times are shown in minutes.
  virtual std::string GetCountWithFormat(bool isMinutes, float count) const = 0;
  /// `placement` names the grant in reports.
  virtual void ClaimReward(Wallet& wallet, PlayerTransportController* transport, PlayerSkinController* skins,
                           const std::string& placement) = 0;
  /// Whether two may be added up.
  virtual bool HasSameType(const RewardBase& other) const = 0;
  virtual engine::SpriteRef GetRewardSprite(CurrencyPlacementType placement) const = 0;
  /// `RewardParserUtil` makes the same kind of it again.
  virtual std::string GetBaseRewardID() const = 0;
  /// Once after `Count` was set, for kinds that may need one.
  virtual void UpdateFallbacks() {
    if (Fallback) Fallback->UpdateFallbacks();
  }
  /// What to show and grant now; none: this one itself.
  virtual std::shared_ptr<RewardBase> GetActualizedReward() { return nullptr; }
  virtual std::string GetRewardName() const { return ""; }
  virtual std::string GetRewardDescription() const { return ""; }
  /// How early it is shown among others; 1 is a character, which gets the stage to itself.
  virtual int ShowPriority() const { return 999; }
};

class RewardCurrency : public RewardBase {
 public:
  game::Currency Currency = game::Currency::None;

  RewardCurrency(game::Currency currency, float value) : Currency(currency) { Count = value; }
  std::shared_ptr<RewardBase> Clone() const override { return std::make_shared<RewardCurrency>(*this); }
  std::string GetCountWithFormat(bool isMinutes, float count) const override;
  void ClaimReward(Wallet& wallet, PlayerTransportController*, PlayerSkinController*, const std::string&) override;
  bool HasSameType(const RewardBase& other) const override;
  engine::SpriteRef GetRewardSprite(CurrencyPlacementType placement) const override;
  std::string GetBaseRewardID() const override { return std::string(engine::ToName(Currency)); }
  std::string GetRewardName() const override { return GetBaseRewardID(); }
  std::string GetRewardDescription() const override;
  int ShowPriority() const override;
};

/// Minutes of double income.
class RewardBooster : public RewardBase {
 public:
  /// `source` names what granted it.
  RewardBooster(float duration, std::string source) : _source(std::move(source)) { Count = duration; }
  std::shared_ptr<RewardBase> Clone() const override { return std::make_shared<RewardBooster>(*this); }
  std::string GetCountWithFormat(bool isMinutes, float count) const override;
  void ClaimReward(Wallet&, PlayerTransportController*, PlayerSkinController*, const std::string&) override;
  bool HasSameType(const RewardBase& other) const override;
  engine::SpriteRef GetRewardSprite(CurrencyPlacementType placement) const override;
  std::string GetBaseRewardID() const override { return "income_booster"; }
  std::string GetRewardDescription() const override;

 private:
  std::string _source;
};

/// What the store grants by itself; here it is only shown.
class RewardNoAds : public RewardBase {
 public:
  std::shared_ptr<RewardBase> Clone() const override { return std::make_shared<RewardNoAds>(*this); }
  std::string GetCountWithFormat(bool isMinutes, float count) const override;
  void ClaimReward(Wallet&, PlayerTransportController*, PlayerSkinController*, const std::string&) override {}
  bool HasSameType(const RewardBase& other) const override;
  engine::SpriteRef GetRewardSprite(CurrencyPlacementType placement) const override;
  std::string GetBaseRewardID() const override { return "NoAds"; }
  std::string GetRewardDescription() const override;
  int ShowPriority() const override { return 3; }
};

class RewardPremiumCharacters : public RewardBase {
 public:
  std::shared_ptr<RewardBase> Clone() const override { return std::make_shared<RewardPremiumCharacters>(*this); }
  std::string GetCountWithFormat(bool, float) const override { return GetRewardDescription(); }
  void ClaimReward(Wallet&, PlayerTransportController*, PlayerSkinController*, const std::string&) override {}
  bool HasSameType(const RewardBase& other) const override;
  engine::SpriteRef GetRewardSprite(CurrencyPlacementType placement) const override;
  std::string GetBaseRewardID() const override { return "Premium"; }
  std::string GetRewardDescription() const override;
  int ShowPriority() const override { return 1; }
};

class RewardBattlePassTrack : public RewardBase {
 public:
  game::BattlePassTrack BattlePassTrack = game::BattlePassTrack::None;

  explicit RewardBattlePassTrack(game::BattlePassTrack track) : BattlePassTrack(track) {}
  std::shared_ptr<RewardBase> Clone() const override { return std::make_shared<RewardBattlePassTrack>(*this); }
  std::string GetCountWithFormat(bool isMinutes, float count) const override;
  void ClaimReward(Wallet&, PlayerTransportController*, PlayerSkinController*, const std::string&) override {}
  bool HasSameType(const RewardBase& other) const override;
  engine::SpriteRef GetRewardSprite(CurrencyPlacementType placement) const override;
  std::string GetBaseRewardID() const override { return std::string(engine::ToName(BattlePassTrack)); }
  int ShowPriority() const override { return 7; }
};

}  // namespace game
