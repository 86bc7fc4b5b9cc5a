#pragma once

#include <string>

#include "engine/base/Mortal.h"
#include "engine/task/Task.h"

namespace kit {

/// A player as the platform's game service knows him; empty when nobody has signed in.
struct Player {
  std::string id;
  std::string name;
};

/// The platform's game service. A desktop has none, so signing in gives `desktopPlayer`, or fails when that is empty.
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
