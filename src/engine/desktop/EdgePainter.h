#pragma once

#include "engine/desktop/Program.h"
#include "engine/desktop/Surface.h"

namespace engine {

/// Copies the world of a surface to a frame buffer and smooths its edges on the way. Where there is a ground, the
/// world's alpha says how much sun the things that move leave to it.
class EdgePainter {
 public:
  EdgePainter();
  void Draw(const Surface& surface, GLuint frame, bool hasGround);

 private:
  Program _onGround, _floating;
};

}  // namespace engine
