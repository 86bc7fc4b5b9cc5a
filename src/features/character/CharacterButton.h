#pragma once

#include "economy/Currency.h"
#include "engine/data/Fields.h"
#include "engine/scene/Node.h"
#include "features/character/Character.h"

namespace game::character {

/// The button on the HUD that leads to the character. Its dot tells that a level can be bought, or that there is
/// something new to wear; until the player has seen it.
class CharacterButton : public engine::Component {
 public:
  engine::Ref<engine::Node> alert;

  static void Describe(engine::Fields<CharacterButton>& fields) { fields.Add<&CharacterButton::alert>("alert"); }
  void OnCreated() override;
  void Show();

 private:
  void ShowIfKnown();
  void Check();
  void Open();
  bool HasUpgrade() const;
  bool HasNewSkin() const;

  bool _wasUpgradeTold = false;
};

}  // namespace game::character
