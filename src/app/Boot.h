#pragma once

#include "engine/base/Mortal.h"
#include "engine/task/Task.h"

namespace game {

/// The game inside a running engine, from its start to its end: the interface with the loading screen, configuration,
/// saved progress, services, the first hotel.
class Boot : public engine::Mortal {
 public:
  /// Starts it; the frames of the engine do the rest.
  Boot();
  /// Saves the game and ends all of it.
  ~Boot() override;

  /// The first hotel can be played.
  bool IsRunning() const { return _isRunning; }

 private:
  engine::Task<> Start();
  engine::Task<bool> TryStart();
  engine::Task<> RunSteps();
  void Clear();

  bool _isRunning = false;
};

}  // namespace game
