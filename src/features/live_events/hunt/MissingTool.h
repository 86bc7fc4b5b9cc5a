#pragma once

#include "core/Disposable.h"
#include "engine/ui/Button.h"

namespace game::live_events {

/// On the HUD: says that the player has no tool left, and leads to the shop.
class MissingToolTip : public engine::Component {
 public:
  static void Describe(engine::Fields<MissingToolTip>& fields);
  void OnCreated() override;

 private:
  void Show(bool isShown);

  engine::Ref<engine::Node> _tip;
  engine::Ref<engine::Button> _get;
  Disposables _subscriptions;
};

}  // namespace game::live_events
