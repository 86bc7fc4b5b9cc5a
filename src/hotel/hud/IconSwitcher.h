#pragma once

#include "economy/CurrencyData.h"
#include "engine/scene/Component.h"

namespace engine {
class Image;
class Node;
}  // namespace engine

namespace game {

/// Shows the icon of a currency on the image of its node. With `autoSwitch` that is the open hotel's own currency.
class CurrencyIconSwitcher : public engine::Component {
 public:
  bool autoSwitch = false;
  CurrencyPlacementType placement = CurrencyPlacementType::Hud;

  static void Describe(engine::Fields<CurrencyIconSwitcher>& fields);
  /// `placementOverride` also stays for later calls. Does nothing when the currency has no icon for the placement.
  void Initialize(Currency currency, CurrencyPlacementType placementOverride = CurrencyPlacementType::None);
  engine::Node& IconRoot() const { return GetNode(); }
  void OnEnabled() override;
};

/// Shows any icon on the image of its node.
class BaseIconSwitcher : public engine::Component {
 public:
  bool autoSwitch = false;  // shows `spriteAsset` when it is enabled
  engine::SpriteRef spriteAsset;

  static void Describe(engine::Fields<BaseIconSwitcher>& fields);
  void Initialize(engine::SpriteRef sprite);
  engine::Node& IconRoot() const { return GetNode(); }
  void OnEnabled() override;
};

}  // namespace game
