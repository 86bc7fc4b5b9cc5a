#pragma once

#include "engine/ui/Button.h"

namespace game {

/// A switch with a look for on and one for off.
class SwitchableButton : public engine::Component {
 public:
  static void Describe(engine::Fields<SwitchableButton>& fields);
  void OnCreated() override;

  /// Shows this state without calling the action; each later tap calls the action with the new state.
  void Initialize(bool isActive, std::function<void(bool)> onClickAction);

 private:
  void Clicked();
  void Show();

  engine::Ref<engine::Node> _enabledRoot, _disabledRoot;
  bool _isActive = false;
  std::function<void(bool)> _onClickAction;
};

}  // namespace game
