#pragma once

#include "engine/task/Task.h"
#include "engine/ui/Button.h"
#include "ui/LocalizedText.h"

namespace game {

/// Stands in for the store's own dialogs on platforms without one: asks the player to confirm a purchase, or to rate
/// the game. It covers the game meanwhile.
class StorePanel : public engine::Component {
 public:
  static void Describe(engine::Fields<StorePanel>& fields);
  void OnCreated() override;
  void OnDestroyed() override;

 private:
  engine::Task<bool> Ask(std::string question, LocalizationKeys info, LocalizationKeys yes);

  engine::Ref<engine::Button> _yesButton, _noButton;
  engine::Ref<LocalizedText> _question, _info, _yes;
  std::optional<bool> _answer;
};

}  // namespace game
