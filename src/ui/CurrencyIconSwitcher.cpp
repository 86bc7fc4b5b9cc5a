/*
 * Picks the drawing of a currency for its placement and shows it in the Image on the same node,
 * either when told to by Initialize or by itself on being enabled.
 */
#include "ui/CurrencyIconSwitcher.h"

#include "core/ServiceLocator.h"
#include "engine/ui/Image.h"
#include "startup/GameData.h"
#include "startup/GameSession.h"
#include "startup/HotelsData.h"

namespace ui {

void CurrencyIconSwitcher::Describe(engine::Fields<CurrencyIconSwitcher>& fields) {
  fields.Add<&CurrencyIconSwitcher::_autoSwitch>("autoSwitch").Add<&CurrencyIconSwitcher::_placement>("placement");
}

void CurrencyIconSwitcher::OnEnabled() {
  // Without the automatic switch, enabling leaves a picture chosen through Initialize alone. With
  // it, each enabling takes the currency of the current hotel again.
  const auto* session = _autoSwitch ? core::ServiceLocator<startup::GameSession>::Get() : nullptr;
  if (!session) return;
  const startup::GameData& data = *session->GameData;
  Initialize(data.hotelsData->GetCurrencyByHotel(data.CurrentHotelId()), data);
}

void CurrencyIconSwitcher::Initialize(Currency currency, const startup::GameData& data,
                                      CurrencyPlacementType placementOverride) {
  // Set before the lookup so that it counts for this call too; later calls with None go on using
  // it.
  if (placementOverride != CurrencyPlacementType::None) _placement = placementOverride;
  const engine::SpriteRef icon = data.currencyData->GetCurrencyIconByPlacement(_placement, currency);
  if (icon.IsSet()) GetNode().Need<engine::Image>().Show(icon);
}

}  // namespace ui
