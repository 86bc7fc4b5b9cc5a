#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "economy/balance/StatInfo.h"
#include "engine/base/OrderedMap.h"
#include "engine/data/Fields.h"

namespace game {
class GameSession;

class PlayerCharacter;

/// One stat of the character: a base value and what levels, abilities, skin and vehicle add to it. Each change is
/// pushed into the hotel at once.
class StatBase {
 public:
  using Info = StatInfo;

  /// The character and the hotel that the stats change.
  struct IngameInfo {
    engine::Ref<PlayerCharacter> player;
    engine::Ref<GameSession> session;
  };

  /// The id of whatever adds a modifier; never 0.
  using Source = std::uint64_t;

  explicit StatBase(const Info& baseInfo) : _base(baseInfo) {}
  virtual ~StatBase() = default;

  PlayerStatsType StatType() const { return _base.type; }
  float GetValue() const { return Sum(true); }
  /// The bonus: 0.25 means 25 % more, for items 2 means two more. `fullValue` includes what the interface hides.
  float GetAddedValue(bool fullValue) const;

  void SetIngameInfo(const IngameInfo& info) { _ingame = info; }
  void Apply() const { Push(GetValue(), _ingame); }
  void AddModifier(Source source, const Info& info, bool hideInUi);
  /// Removes all that this source has added.
  void RemoveModifier(Source source);

 protected:
  virtual void Push(float value, const IngameInfo& ingame) const = 0;

 private:
  struct Modifiers {
    std::vector<Info> infos;
    bool isHidden = false;
  };

  bool CountsItems() const { return _base.type == PlayerStatsType::ItemsInHands; }
  float Sum(bool withHidden) const;

  Info _base;
  IngameInfo _ingame;
  engine::OrderedMap<Source, Modifiers> _modifiers;
};

struct StatsFabric {
  /// None for a type that isn't a stat.
  static std::unique_ptr<StatBase> CreateStat(const StatBase::Info& info);
};

}  // namespace game
