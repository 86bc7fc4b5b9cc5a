#pragma once

#include <epoxy/gl.h>

#include <vector>

#include "engine/base/Math.h"
#include "engine/desktop/Program.h"
#include "engine/desktop/ShadowPainter.h"

namespace engine {

class Camera;
class StillWorld;

/// The shadows of everything that stands still, kept in a picture of the ground as the sun sees it: a point at some
/// height looks up the place on the ground that its own shadow would fall to. Red: how much sun reaches the ground
/// there; green: how high the sunbeam ends; blue: how open the sky is above the ground.
class StillShadows {
 public:
  explicit StillShadows(ShadowPainter& painter);
  ~StillShadows();
  StillShadows(const StillShadows&) = delete;
  StillShadows& operator=(const StillShadows&) = delete;

  /// Draws anew what lies around the changed parts of the world: at once where a camera looks, the rest bit by bit.
  void Update(const StillWorld& world, const std::vector<Bounds>& changed, const std::vector<Camera*>& cameras);
  /// After the graphics card has lost the picture.
  void DrawAnew(const StillWorld& world);
  /// Whether a scene came as a whole and isn't drawn yet.
  bool IsNewScene() const { return _isNewScene; }
  /// Another one after each change of the picture.
  unsigned Version() const { return _version; }
  /// For the program in use: the picture on unit 0, and where it lies.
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
  /// Pixels that are touched to draw it, with all around.
  static int WorkOf(const Area& area);
  std::vector<Area> TakeNext(const std::vector<Camera*>& cameras);
  bool IsSeen(const Area& area, const std::vector<Camera*>& cameras) const;
  void Empty();
  void Clear();

  ShadowPainter& _painter;
  GLuint _picture = 0, _frame = 0;
  vec2 _corner{0}, _metres{0};
  int _width = 0, _height = 0;
  bool _wasEmptied = true;     // all of it is to be drawn anew
  std::vector<Area> _waiting;  // what has changed
  unsigned _version = 0;
  bool _isNewScene = false;  // until all of it is drawn
};

/// For shaders: `ShadowPlace` gives where to look, `LightAt` what is there.
extern const char* const kStillShadowLookup;

}  // namespace engine
