/*
 * Puts a sprite on the image of the node it sits on. One switcher looks the sprite up by currency
 * and placement, the other holds it itself; with `autoSwitch`, both do so whenever they are
 * enabled.
 */
#include "hotel/hud/IconSwitcher.h"

#include "core/ServiceLocator.h"
#include "economy/CurrencyData.h"
#include "economy/balance/HotelsData.h"
#include "engine/base/Log.h"
#include "engine/ui/Image.h"
#include "hotel/GameSession.h"

namespace game {

namespace {

void ShowIcon(engine::Node& node, const engine::SpriteRef& sprite) {
  if (auto* image = node.Get<engine::Image>()) return image->Show(sprite);
  // A node without an image is only logged, and the caller carries on.
  engine::LogError("No graphic element on icon switcher: {}", node.Name());
}

}  // namespace

void CurrencyIconSwitcher::Describe(engine::Fields<CurrencyIconSwitcher>& fields) {
  fields.Add<&CurrencyIconSwitcher::autoSwitch>("autoSwitch").Add<&CurrencyIconSwitcher::placement>("placement");
}

void CurrencyIconSwitcher::Initialize(Currency currency, CurrencyPlacementType placementOverride) {
  // The override is stored, so later calls without one keep using it.
  if (placementOverride != CurrencyPlacementType::None) placement = placementOverride;
  const engine::SpriteRef icon = The<CurrencyData>().GetCurrencyIconByPlacement(placement, currency);
  // Without an icon for this currency, the old picture stays.
  if (icon.IsSet()) ShowIcon(GetNode(), icon);
}

void CurrencyIconSwitcher::OnEnabled() {
  const auto* session = ServiceLocator<GameSession>::Get();
  // Without a session there is no hotel to take the currency from.
  if (!autoSwitch || !session) return;
  Initialize(The<HotelsData>().GetCurrencyByHotel(session->hotel));
}

void BaseIconSwitcher::Describe(engine::Fields<BaseIconSwitcher>& fields) {
  fields.Add<&BaseIconSwitcher::autoSwitch>("autoSwitch").Add<&BaseIconSwitcher::spriteAsset>("spriteAsset");
}

void BaseIconSwitcher::Initialize(engine::SpriteRef sprite) {
  spriteAsset = std::move(sprite);
  if (spriteAsset.IsSet()) ShowIcon(GetNode(), spriteAsset);
}

void BaseIconSwitcher::OnEnabled() {
  // The sprite is passed by value, so the field isn't moved onto itself.
  if (autoSwitch) Initialize(spriteAsset);
}

}  // namespace game
