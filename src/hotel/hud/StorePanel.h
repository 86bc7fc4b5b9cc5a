#pragma once

#include "engine/ui/Button.h"
#include "kit/Store.h"
#include "ui/LocalizedText.h"

namespace game {

/// Where there is no platform's store, this stands in for its question whether to pay. It covers the game meanwhile.
class StorePanel : public engine::Component {
 public:
  static void Describe(engine::Fields<StorePanel>& fields);
  void OnCreated() override;
  void OnDestroyed() override;

 private:
  engine::Task<bool> Ask(kit::Product product);

  engine::Ref<engine::Button> _buyButton, _closeButton;
  engine::Ref<LocalizedText> _question;
  std::optional<bool> _answer;
};

}  // namespace game
