#pragma once

#include "ui/LocalizedText.h"
#include "ui/SimpleButton.h"

namespace game {
enum class Currency : int;
}
namespace game::character {

/// The level of the character, the tokens for the next one, and the button that buys it.
class LevelUpBar : public engine::Component {
 public:
  engine::Ref<LocalizedText> level, tokens;
  engine::Ref<engine::Node> bar, topLevel;
  engine::Ref<SimpleButton> button;
  engine::Ref<engine::Node> tokenIcon;

  static void Describe(engine::Fields<LevelUpBar>& fields);
  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  void Wallet_OnChange(Currency currency, float);
  void Refresh();
  void Buy();
};

}  // namespace game::character
