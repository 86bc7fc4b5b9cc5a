#pragma once

#include <epoxy/gl.h>

#include <vector>

#include "engine/base/Math.h"
#include "engine/desktop/Program.h"

namespace engine {

class StillWorld;

/// Draws the shadows of what stands still, piece by piece: see `StillShadows`. What it needs on the way is kept for one
/// piece with what lies around it, and serves all pictures.
class ShadowPainter {
 public:
  static constexpr float kHighest = 4;  // metres; what is higher throws its shadow as if it ended there
  static constexpr int kPiece = 512;    // pixels of the picture that can be drawn in one go
  static constexpr int kAround = 32;    // pixels around a piece that its soft edges look at
  static constexpr int kAlign = 4;      // pixels of the picture for one of the rough survey: pieces start at whole ones

  /// A picture of the ground, and the pixels to draw.
  struct Piece {
    GLuint frame;
    vec2 corner, pixel;  // metres
    glm::ivec2 from, to;
  };

  ShadowPainter();
  ~ShadowPainter();
  ShadowPainter(const ShadowPainter&) = delete;
  ShadowPainter& operator=(const ShadowPainter&) = delete;

  void Draw(const StillWorld& world, const Piece& piece);

 private:
  /// The ground that is drawn for a piece.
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
