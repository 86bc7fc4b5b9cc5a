#pragma once

#include <epoxy/gl.h>

#include <vector>

#include "engine/base/Math.h"
#include "engine/desktop/Program.h"

namespace engine {

class StillWorld;

/// Draws the shadows of everything that stands still into the pictures of `StillShadows`, piece by piece. Its own
/// textures hold one piece with its surroundings, and serve the pictures of all scenes.
class ShadowPainter {
 public:
  static constexpr float kHighest = 4;  // metres; anything taller throws its shadow as if it ended there
  static constexpr int kPiece = 512;    // largest width and height of a piece, in pixels
  static constexpr int kAround = 32;    // pixels around a piece that its soft edges depend on
  static constexpr int kAlign = 4;  // pixels per pixel of the low-resolution survey; pieces start at multiples of it

  /// The part of a ground picture that is to be drawn.
  struct Piece {
    GLuint frame;
    vec2 corner, pixel;  // in metres: where the picture begins, and the size of a pixel
    glm::ivec2 from, to;
  };

  ShadowPainter();
  ~ShadowPainter();
  ShadowPainter(const ShadowPainter&) = delete;
  ShadowPainter& operator=(const ShadowPainter&) = delete;

  void Draw(const StillWorld& world, const Piece& piece);

 private:
  /// The ground that the painter's own textures show: a piece with its surroundings.
  struct Sheet {
    vec2 corner, metres;
  };

  int SendCasters(const std::vector<vec3>& corners) const;
  void DrawHeights(int corners, const Sheet& sheet, GLuint frame, vec2 reach) const;
  void DrawLight(const Program& program, const Sheet& sheet, GLuint frame, const char* secondName, GLuint second);

  Program _heights, _survey, _soften;
  GLuint _depth = 0, _casters = 0, _casterBuffer = 0;
  GLuint _sunHeight = 0, _skyHeight = 0, _surveyPicture = 0;
  GLuint _sunFrame = 0, _skyFrame = 0, _surveyFrame = 0;
};

}  // namespace engine
