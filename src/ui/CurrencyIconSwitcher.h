#pragma once

#include "ui/CurrencyData.h"

namespace startup {
class GameData;
}

namespace ui {

/// Shows the icon of a currency in the Image beside it.
class CurrencyIconSwitcher : public engine::Component {
 public:
  static void Describe(engine::Fields<CurrencyIconSwitcher>& fields);
  void OnEnabled() override;

  /// A place other than `None` is kept. A currency without a drawing for the place leaves the picture as it was.
  void Initialize(Currency currency, const startup::GameData& data,
                  CurrencyPlacementType placementOverride = CurrencyPlacementType::None);

 private:
  bool _autoSwitch = false;  // shows the currency of the open hotel
  CurrencyPlacementType _placement = CurrencyPlacementType::Hud;
};

}  // namespace ui
