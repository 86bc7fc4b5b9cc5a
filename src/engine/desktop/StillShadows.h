#pragma once

#include <epoxy/gl.h>

#include <vector>

#include "engine/base/Math.h"
#include "engine/desktop/Program.h"

namespace engine {

class Camera;
class StillWorld;

/// The shadows of everything that stands still, kept in a picture of the ground as the sun sees it: a point at some
/// height looks up the place on the ground that its own shadow would fall to. Red: how much sun reaches the ground
/// there; green: how high the sunbeam ends; blue: how open the sky is above the ground.
class StillShadows {
 public:
  static constexpr float kHighest = 4;  // metres; what is higher throws its shadow as if it ended there

  StillShadows();
  ~StillShadows();

  /// Draws anew what lies around the changed parts of the world: at once where a camera looks, the rest bit by bit.
  void Update(const StillWorld& world, const std::vector<Bounds>& changed, const std::vector<Camera*>& cameras);
  /// Another one after each change of the picture.
  unsigned Version() const { return _version; }
  /// For the program in use: the picture on unit 0, and where it lies.
  void Bind(const Program& program) const;

 private:
  /// A piece of ground with what lies around it. All that is needed on the way to the picture is kept for one only.
  struct Sheet {
    vec2 corner, metres;
  };

  struct Area {
    glm::ivec2 from, to;  // pixels of the picture
  };

  bool Fit(const Bounds& area);
  void Mark(const Bounds& changed);
  void MarkAll();
  void Mark(glm::ivec2 from, glm::ivec2 to);
  void Add(Area area);
  /// Pixels that are touched to draw it, with all around.
  static int WorkOf(const Area& area);
  std::vector<Area> TakeNext(const std::vector<Camera*>& cameras);
  bool IsSeen(const Area& area, const std::vector<Camera*>& cameras) const;
  void DrawPiece(const StillWorld& world, const Area& area);
  int SendCasters(const std::vector<vec3>& corners) const;
  void DrawHeights(int corners, const Sheet& sheet, GLuint frame, vec2 reach) const;
  void DrawLight(const Program& program, const Sheet& sheet, GLuint frame, const char* secondName, GLuint second);
  void Clear();

  Program _heights, _survey, _soften;
  GLuint _depth = 0, _casters = 0, _casterBuffer = 0;
  GLuint _sunHeight = 0, _skyHeight = 0, _surveyPicture = 0, _picture = 0;
  GLuint _sunFrame = 0, _skyFrame = 0, _surveyFrame = 0, _pictureFrame = 0;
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
