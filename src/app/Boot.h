#pragma once

#include "engine/base/Date.h"
#include "engine/base/Mortal.h"
#include "engine/task/Task.h"

namespace engine {
class TouchTarget;
}

namespace game {

/// The game inside a running engine, from its start to its end: the interface with the loading screen, configuration,
/// saved progress, services, the first hotel.
class Boot : public engine::Mortal {
 public:
  /// Begins to load the game; the rest happens in the engine's next frames.
  Boot();
  /// Saves the game and ends all of it.
  ~Boot() override;

  /// Whether the first hotel can be played.
  bool IsRunning() const { return _isRunning; }
  /// Whether the player has come back on a later day than that of the start, so that the game must be started anew.
  bool IsOutOfDate() const { return _isOutOfDate; }

 private:
  engine::Task<> Start();
  engine::Task<bool> TryStart();
  engine::Task<> RunSteps();
  void Clear();
  void OnPressed(engine::TouchTarget*);

  bool _isRunning = false;
  bool _isOutOfDate = false;
  int _startDay = 0;
  engine::Date _lastPress;
};

}  // namespace game
