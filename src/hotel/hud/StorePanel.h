#pragma once

#include "engine/task/Task.h"
#include "engine/ui/Button.h"
#include "ui/LocalizedText.h"

namespace game {

/// Where there is no platform's store, this stands in for its questions: whether to pay, and whether the player would
/// rate the game. It covers the game meanwhile.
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
