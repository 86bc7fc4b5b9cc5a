#pragma once

#include "engine/desktop/Program.h"
#include "engine/desktop/Surface.h"

namespace engine {

/// Copies the rendered world of a surface to a frame buffer and smooths its edges on the way. With `hasGround`, the
/// alpha channel holds how much sunlight gets past moving objects, and darkens the colours.
class EdgePainter {
 public:
  EdgePainter();
  void Draw(const Surface& surface, GLuint frame, bool hasGround);

 private:
  Program _onGround, _floating;
};

}  // namespace engine
