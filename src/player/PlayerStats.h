#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "engine/data/Fields.h"
#include "player/PlayerStatsType.h"

namespace startup {
class GameSession;
}

namespace player {

class PlayerCharacter;

/// One stat of the character: a base value and what levels, abilities, skin and vehicle add to it. Each change is
/// pushed into the hotel at once.
class StatBase {
 public:
  /// A base value, or what somebody adds to it: in percent of the base, for items in hands in whole items.
  struct Info {
    PlayerStatsType type = PlayerStatsType::None;
    float value = 0;

    static void Describe(engine::Fields<Info>& fields) { fields.Add<&Info::type>("type").Add<&Info::value>("value"); }
    /// Items are rounded.
    void OverrideValue(float newValue);
    friend bool operator==(const Info&, const Info&) = default;
  };

  /// Where the stats act.
  struct IngameInfo {
    engine::Ref<PlayerCharacter> player;
    engine::Ref<startup::GameSession> session;
  };

  /// Who adds something: an id of its own, which is never 0.
  using Source = std::uint64_t;

  explicit StatBase(const Info& baseInfo) : _base(baseInfo) {}
  virtual ~StatBase() = default;

  PlayerStatsType StatType() const { return _base.type; }
  float GetValue() const { return Sum(true); }
  /// The bonus: 0.25 means 25 % more, for items 2 means two more. Without `fullValue` what the interface doesn't show
  /// is left out.
  float GetAddedValue(bool fullValue) const;

  void SetIngameInfo(const IngameInfo& info) { _ingame = info; }
  void Apply() const { Push(GetValue(), _ingame); }
  void AddModifier(Source source, const Info& info, bool hideInUi);
  /// All that this source has added.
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
  /// None for a kind that isn't one.
  static std::unique_ptr<StatBase> CreateStat(const StatBase::Info& info);
};

}  // namespace player
