#pragma once

#include "core/ReactiveProperty.h"
#include "ui/UIEventTimer.h"

namespace game {

/// A button on the HUD that is shown as long as an offer runs, with the time that is left.
class TimedTile : public engine::Component {
 public:
  static void Describe(engine::Fields<TimedTile>& fields) { fields.Add<&TimedTile::_timer>("timer"); }
  void OnDestroyed() override;

 protected:
  void Follow(IReadOnlyReactiveProperty<bool>& isRunning, std::function<engine::TimeSpan()> timeLeft);

 private:
  void Show(bool isRunning);

  engine::Ref<UIEventTimer> _timer;
  std::function<engine::TimeSpan()> _timeLeft;
  DisposablePtr _listening;
};

}  // namespace game
