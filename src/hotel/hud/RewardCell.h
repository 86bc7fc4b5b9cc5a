#pragma once

#include "economy/CurrencyData.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

namespace game {
class RewardBase;

/// A reward: its picture and how much of it.
class RewardCell : public engine::Component {
 public:
  engine::Ref<engine::Image> icon;
  engine::Ref<engine::Text> amount;

  static void Describe(engine::Fields<RewardCell>& fields);

  void Initialize(float value, game::Currency currency);
  void Initialize(const RewardBase& reward, CurrencyPlacementType placement);

  /// `None` for what is no money.
  game::Currency Currency() const { return _currency; }
  engine::Node& IconRoot() const { return icon->GetNode(); }

 private:
  void Tint(game::Currency currency);

  game::Currency _currency = game::Currency::None;
};

}  // namespace game
