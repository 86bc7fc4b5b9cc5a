#pragma once

#include <filesystem>
#include <memory>

#include "engine/desktop/Window.h"
#include "engine/render/Renderer.h"

namespace sim {

/// Takes a picture of the game now and then; all other frames are left undrawn, for the sake of speed.
class Photographer {
 public:
  explicit Photographer(std::filesystem::path folder);
  std::unique_ptr<engine::Renderer> MakeRenderer();

 private:
  std::filesystem::path _folder;
  engine::Window _window;
};

}  // namespace sim
