#pragma once

#include <memory>
#include <string>

#include "engine/assets/Assets.h"
#include "passes/BattlePassTrack.h"
#include "ui/CurrencyData.h"

namespace player {
class PlayerSkinController;
class PlayerTransportController;
}  // namespace player
namespace startup {
class GameData;
}

namespace ui {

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
  virtual void ClaimReward(Wallet& wallet, player::PlayerTransportController* transport,
                           player::PlayerSkinController* skins, const std::string& placement) = 0;
  /// Whether two may be added up.
  virtual bool HasSameType(const RewardBase& other) const = 0;
  virtual engine::SpriteRef GetRewardSprite(CurrencyPlacementType placement, const startup::GameData& data) const = 0;
  /// `RewardParserUtil` makes the same kind of it again.
  virtual std::string GetBaseRewardID() const = 0;
  /// Once after `Count` was set, for kinds that may need one.
  virtual void UpdateFallbacks(const startup::GameData& data) {
    if (Fallback) Fallback->UpdateFallbacks(data);
  }
  /// What to show and grant now; none: this one itself.
  virtual std::shared_ptr<RewardBase> GetActualizedReward(const startup::GameData&) { return nullptr; }
  virtual std::string GetRewardName() const { return ""; }
  virtual std::string GetRewardDescription(const startup::GameData&) const { return ""; }
  /// How early it is shown among others; 1 is a character, which gets the stage to itself.
  virtual int ShowPriority() const { return 999; }
};

class RewardCurrency : public RewardBase {
 public:
  ui::Currency Currency = ui::Currency::None;

  RewardCurrency(ui::Currency currency, float value) : Currency(currency) { Count = value; }
  std::shared_ptr<RewardBase> Clone() const override { return std::make_shared<RewardCurrency>(*this); }
  std::string GetCountWithFormat(bool isMinutes, float count) const override;
  void ClaimReward(Wallet& wallet, player::PlayerTransportController*, player::PlayerSkinController*,
                   const std::string&) override;
  bool HasSameType(const RewardBase& other) const override;
  engine::SpriteRef GetRewardSprite(CurrencyPlacementType placement, const startup::GameData& data) const override;
  std::string GetBaseRewardID() const override { return std::string(engine::ToName(Currency)); }
  std::string GetRewardName() const override { return GetBaseRewardID(); }
  std::string GetRewardDescription(const startup::GameData& data) const override;
  int ShowPriority() const override;
};

/// Minutes of double income.
class RewardBooster : public RewardBase {
 public:
  /// `source` names what granted it.
  RewardBooster(float duration, std::string source) : _source(std::move(source)) { Count = duration; }
  std::shared_ptr<RewardBase> Clone() const override { return std::make_shared<RewardBooster>(*this); }
  std::string GetCountWithFormat(bool isMinutes, float count) const override;
  void ClaimReward(Wallet&, player::PlayerTransportController*, player::PlayerSkinController*,
                   const std::string&) override;
  bool HasSameType(const RewardBase& other) const override;
  engine::SpriteRef GetRewardSprite(CurrencyPlacementType placement, const startup::GameData& data) const override;
  std::string GetBaseRewardID() const override { return "income_booster"; }
  std::string GetRewardDescription(const startup::GameData& data) const override;

 private:
  std::string _source;
};

/// What the store grants by itself; here it is only shown.
class RewardNoAds : public RewardBase {
 public:
  std::shared_ptr<RewardBase> Clone() const override { return std::make_shared<RewardNoAds>(*this); }
  std::string GetCountWithFormat(bool isMinutes, float count) const override;
  void ClaimReward(Wallet&, player::PlayerTransportController*, player::PlayerSkinController*,
                   const std::string&) override {}
  bool HasSameType(const RewardBase& other) const override;
  engine::SpriteRef GetRewardSprite(CurrencyPlacementType placement, const startup::GameData& data) const override;
  std::string GetBaseRewardID() const override { return "NoAds"; }
  std::string GetRewardDescription(const startup::GameData& data) const override;
  int ShowPriority() const override { return 3; }
};

class RewardPremiumCharacters : public RewardBase {
 public:
  std::shared_ptr<RewardBase> Clone() const override { return std::make_shared<RewardPremiumCharacters>(*this); }
  std::string GetCountWithFormat(bool, float) const override { return ""; }
  void ClaimReward(Wallet&, player::PlayerTransportController*, player::PlayerSkinController*,
                   const std::string&) override {}
  bool HasSameType(const RewardBase& other) const override;
  engine::SpriteRef GetRewardSprite(CurrencyPlacementType placement, const startup::GameData& data) const override;
  std::string GetBaseRewardID() const override { return "Premium"; }
  std::string GetRewardDescription(const startup::GameData& data) const override;
  int ShowPriority() const override { return 1; }
};

class RewardBattlePassTrack : public RewardBase {
 public:
  passes::BattlePassTrack BattlePassTrack = passes::BattlePassTrack::None;

  explicit RewardBattlePassTrack(passes::BattlePassTrack track) : BattlePassTrack(track) {}
  std::shared_ptr<RewardBase> Clone() const override { return std::make_shared<RewardBattlePassTrack>(*this); }
  std::string GetCountWithFormat(bool isMinutes, float count) const override;
  void ClaimReward(Wallet&, player::PlayerTransportController*, player::PlayerSkinController*,
                   const std::string&) override {}
  bool HasSameType(const RewardBase& other) const override;
  engine::SpriteRef GetRewardSprite(CurrencyPlacementType placement, const startup::GameData& data) const override;
  std::string GetBaseRewardID() const override { return std::string(engine::ToName(BattlePassTrack)); }
  int ShowPriority() const override { return 7; }
};

}  // namespace ui
