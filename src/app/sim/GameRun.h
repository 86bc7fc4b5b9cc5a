#pragma once

#include <memory>

#include "app/Boot.h"
#include "app/sim/Options.h"
#include "app/sim/Photographer.h"
#include "engine/App.h"
#include "kit/Kit.h"

namespace sim {

/// The game from one start to its end.
class GameRun {
  std::unique_ptr<Photographer> _camera;

 public:
  /// `setup`: what it runs on, in place of the usual.
  explicit GameRun(const Options& options, engine::AppSetup setup = {});

  /// It can be played; not so on the way from one to another.
  bool IsHotelOpen() const;

  engine::App app;
  kit::Kit kit;
  std::unique_ptr<game::Boot> boot;
};

}  // namespace sim
