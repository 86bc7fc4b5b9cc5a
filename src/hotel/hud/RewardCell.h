#pragma once

#include <memory>
#include <vector>

#include "economy/Rewards.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

namespace game {

/// A reward: its picture and how much of it.
class RewardCell : public engine::Component {
 public:
  engine::Ref<engine::Image> icon;
  engine::Ref<engine::Text> amount;

  static void Describe(engine::Fields<RewardCell>& fields);

  void Initialize(float value, game::Currency currency);
  void Initialize(const std::string& name, float count, CurrencyPlacementType placement);

  /// `None` when the reward isn't money.
  game::Currency Currency() const { return _currency; }
  engine::Node& IconRoot() const { return icon->GetNode(); }

 private:
  void Tint(game::Currency currency);
  void FitWords();

  game::Currency _currency = game::Currency::None;
  bool _fitsWords = false;  // makes room for an amount in words
};

/// Shows rewards in the cells of these rows: up to three in a row, but four as 2 + 2. Returns the cells that are used,
/// in the order of the rewards.
std::vector<engine::Ref<RewardCell>> ShowInRows(const std::vector<engine::Ref<engine::Node>>& rows,
                                                const Rewards& rewards, CurrencyPlacementType placement);

}  // namespace game
