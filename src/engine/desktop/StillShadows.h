#pragma once

#include <epoxy/gl.h>

#include <vector>

#include "engine/base/Math.h"
#include "engine/desktop/Program.h"
#include "engine/desktop/ShadowPainter.h"

namespace engine {

class Camera;
class StillWorld;

/// The shadows of everything that stands still, in a picture of the ground. A point above the ground looks up the spot
/// on which its own shadow would fall. Red: how much sun reaches the ground there; green: the height at which something
/// stops the sunbeam to that spot; blue: how open the sky is above the ground.
class StillShadows {
 public:
  explicit StillShadows(ShadowPainter& painter);
  ~StillShadows();
  StillShadows(const StillShadows&) = delete;
  StillShadows& operator=(const StillShadows&) = delete;

  /// Redraws the shadows around the changed parts of the world: one piece a frame, visible ones first. A new scene gets
  /// all visible pieces at once.
  void Update(const StillWorld& world, const std::vector<Bounds>& changed, const std::vector<Camera*>& cameras);
  /// Empties the picture, which the graphics card may have lost, so that `Update` draws everything again.
  void DrawAnew(const StillWorld& world);
  /// Whether the shadows of a new scene are still being drawn.
  bool IsNewScene() const { return _isNewScene; }
  /// A new number after each change of the picture.
  unsigned Version() const { return _version; }
  /// Passes the picture (as texture unit 0) and its place on the ground to the program in use.
  void Bind(const Program& program) const;

 private:
  struct Area {
    glm::ivec2 from, to;  // pixels of the picture
  };

  bool Fit(const Bounds& area);
  void Mark(const Bounds& changed);
  void MarkAll();
  void Mark(glm::ivec2 from, glm::ivec2 to);
  int PieceSize() const;
  void Add(Area area);
  /// The cost of drawing an area, in pixels, with its surroundings.
  static int WorkOf(const Area& area);
  std::vector<Area> TakeNext(const std::vector<Camera*>& cameras);
  bool IsSeen(const Area& area, const std::vector<Camera*>& cameras) const;
  void Empty();
  void Clear();

  ShadowPainter& _painter;
  GLuint _picture = 0, _frame = 0;
  vec2 _corner{0}, _metres{0};
  int _width = 0, _height = 0;
  bool _wasEmptied = true;     // the next change redraws the whole picture
  std::vector<Area> _waiting;  // still to be drawn
  unsigned _version = 0;
  bool _isNewScene = false;  // until the whole picture is drawn
};

/// GLSL code for shaders: `ShadowPlace` finds where a point of the world looks up its light, `LightAt` reads it there.
extern const char* const kStillShadowLookup;

}  // namespace engine
