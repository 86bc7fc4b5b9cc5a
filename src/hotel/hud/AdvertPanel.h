#pragma once

#include "engine/task/Task.h"
#include "engine/ui/Button.h"
#include "kit/Adverts.h"

namespace game {

class UICircleTimer;

/// Stands in for adverts where there are none: it covers the game for a few seconds, or until the player closes it.
class AdvertPanel : public engine::Component {
 public:
  static void Describe(engine::Fields<AdvertPanel>& fields);
  void OnCreated() override;
  void OnDestroyed() override;

 private:
  /// False when the player closes it too early.
  engine::Task<bool> Show(kit::Advert advert);

  engine::Ref<UICircleTimer> _timer;
  engine::Ref<engine::Button> _closeButton;
  bool _wasClosed = false;
};

}  // namespace game
