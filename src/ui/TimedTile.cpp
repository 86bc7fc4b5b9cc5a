/*
 * Shows the tile while the followed property is true, and gives its timer the function for the
 * remaining time.
 */
#include "ui/TimedTile.h"

namespace game {

void TimedTile::OnDestroyed() {
  if (_listening) _listening->Dispose();
}

void TimedTile::Follow(IReadOnlyReactiveProperty<bool>& isRunning, std::function<engine::TimeSpan()> timeLeft) {
  // Stored before subscribing, because Show passes it on.
  _timeLeft = std::move(timeLeft);
  _listening = isRunning.Subscribe({this, &TimedTile::Show});
}

void TimedTile::Show(bool isRunning) {
  GetNode().SetActive(isRunning);
  if (isRunning) _timer->Initialize(_timeLeft);
}

}  // namespace game
