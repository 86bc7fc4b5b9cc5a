#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/CurrencyData.h"

namespace startup {
class GameData;
}

namespace ui {

class RewardBase;

/// A reward: its picture and how much of it.
class RewardCell : public engine::Component {
 public:
  engine::Ref<engine::Image> icon;
  engine::Ref<engine::Text> amount;

  static void Describe(engine::Fields<RewardCell>& fields);

  void Initialize(float value, ui::Currency currency, const startup::GameData& gameData);
  void Initialize(const RewardBase& reward, CurrencyPlacementType placement, const startup::GameData& gameData);

  /// `None` for what is no money.
  ui::Currency Currency() const { return _currency; }
  engine::Node& IconRoot() const { return icon->GetNode(); }

 private:
  void Tint(ui::Currency currency, const CurrencyData& currencies);

  ui::Currency _currency = ui::Currency::None;
};

}  // namespace ui
