#pragma once

#include <SDL.h>

#include <cstdlib>

namespace tests {

/// Lets windows open on nowhere. Keeps the graphics driver loaded, so that the search for leaks knows it by its name.
inline void DrawOffscreen() {
  setenv("SDL_VIDEODRIVER", "offscreen", 0);
  [[maybe_unused]] static const bool isKept =
      SDL_InitSubSystem(SDL_INIT_VIDEO) == 0 && SDL_GL_LoadLibrary(nullptr) == 0;
}

}  // namespace tests
