#pragma once

#include <string>

#include "engine/base/Mortal.h"
#include "engine/task/Task.h"

namespace kit {

/// Whom the platform's game service knows; empty when nobody signed in.
struct Player {
  std::string id;
  std::string name;
};

/// The platform's game service. A desktop has none, so signing in fails unless a player was set for a test.
class SignIn : public engine::Mortal {
 public:
  Player desktopPlayer;

  bool IsSignedIn() const { return !_player.id.empty(); }
  const Player& Current() const { return _player; }
  engine::Task<Player> Authenticate() {
    co_await engine::NextUpdate{};
    _player = desktopPlayer;
    co_return _player;
  }

 private:
  Player _player;
};

}  // namespace kit
