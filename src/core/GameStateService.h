#pragma once

#include <utility>

#include "engine/base/Enum.h"
#include "engine/base/Event.h"

namespace game {

/// Code that must act only in normal play asks for `Ingame`.
// clang-format off
#define STARTUP_GAME_STATES(X) \
  X(None, 0) X(Loading, 1) X(Ingame, 2) X(Map, 3) /* map or builder world */ X(IngameBuildBlocked, 4)
// clang-format on
ENGINE_ENUM(GameStateType, STARTUP_GAME_STATES)

/// The one state of the game, `None` until the first hotel loads.
class GameStateService : public engine::Mortal {
 public:
  GameStateType CurrentState() const { return _currentState; }
  /// Setting the current state again changes nothing.
  void SetState(GameStateType state) {
    const GameStateType previous = std::exchange(_currentState, state);
    if (state != previous) OnGameStateChanged.Raise(previous, state);
  }

  engine::Event<GameStateType, GameStateType> OnGameStateChanged;  // previous, next

 private:
  GameStateType _currentState = GameStateType::None;
};

}  // namespace game
