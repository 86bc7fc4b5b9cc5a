#pragma once

#include <filesystem>
#include <memory>

#include "engine/desktop/Window.h"
#include "engine/render/Renderer.h"

namespace sim {

/// Takes a picture of the game now and then, and of each kind of popup; all other frames are left undrawn, for the sake
/// of speed.
class Photographer {
 public:
  Photographer(std::filesystem::path folder, double seconds);
  std::unique_ptr<engine::Renderer> MakeRenderer();

 private:
  double _seconds;  // between two pictures
  std::filesystem::path _folder;
  engine::Window _window;
};

}  // namespace sim
