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
  /// `setup`: parts of the engine to use in place of the usual ones, such as a clock.
  explicit GameRun(const Options& options, engine::AppSetup setup = {});

  /// Whether a hotel is open. During a change of hotels, this is true until the old one is unloaded, then false until
  /// the next one has opened.
  bool IsHotelOpen() const;

  engine::App app;
  kit::Kit kit;
  std::unique_ptr<game::Boot> boot;
};

}  // namespace sim
