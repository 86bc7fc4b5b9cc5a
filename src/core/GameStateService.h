#pragma once

#include "core/State.h"
#include "engine/base/Enum.h"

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
  GameStateService() { _currentState.OnChangeState.Add(this, &GameStateService::CurrentState_OnChangeState); }

  GameStateType CurrentState() const { return _currentState.CurrentState(); }
  /// An equal state changes nothing.
  void SetState(GameStateType state) { _currentState.SetState(state); }

  engine::Event<GameStateType, GameStateType> OnGameStateChanged;  // previous, next

 private:
  void CurrentState_OnChangeState(GameStateType previous, GameStateType next) {
    OnGameStateChanged.Raise(previous, next);
  }

  game::State<GameStateType> _currentState;
};

}  // namespace game
