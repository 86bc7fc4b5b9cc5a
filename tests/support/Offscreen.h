#pragma once

#include <SDL.h>

#include <cstdlib>

namespace tests {

/// Makes windows open offscreen. Keeps the graphics driver loaded, so that the leak checker can name it.
inline void DrawOffscreen() {
  setenv("SDL_VIDEODRIVER", "offscreen", 0);
  [[maybe_unused]] static const bool isKept =
      SDL_InitSubSystem(SDL_INIT_VIDEO) == 0 && SDL_GL_LoadLibrary(nullptr) == 0;
}

}  // namespace tests
