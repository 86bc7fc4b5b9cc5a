#pragma once

#include <epoxy/gl.h>

#include <cstdint>
#include <vector>

#include "engine/base/Math.h"
#include "engine/desktop/MeshStore.h"
#include "engine/desktop/Program.h"

namespace engine {

class ModelView;

/// The shadows of everything that stands still, kept in a picture of the ground as the sun sees it: a point at some
/// height looks up the place on the ground that its own shadow would fall to. Red: how much sun reaches the ground there;
/// green: how high the sunbeam ends; blue: how open the sky is above the ground.
class StillShadows {
 public:
  static constexpr float kHighest = 4;  // metres; what is higher throws its shadow as if it ended there

  StillShadows();
  ~StillShadows();

  /// Draws the picture anew when something that stands still has come, gone or moved.
  void Update(const std::vector<ModelView*>& models, MeshStore& meshes);
  /// For the program in use: the picture on unit 0, and where it lies.
  void Bind(const Program& program) const;

 private:
  struct Caster {
    GlMesh* mesh;
    Instance instance;
  };

  bool HasChanged(const std::vector<ModelView*>& models);
  void Fit(const Bounds& world);
  void DrawHeights(const std::vector<Caster>& casters, GLuint frame, vec2 reach);
  void Soften();

  Program _heights, _soften;
  GLuint _instances = 0, _depth = 0;
  GLuint _sunHeight = 0, _skyHeight = 0, _picture = 0;
  GLuint _sunFrame = 0, _skyFrame = 0, _pictureFrame = 0;
  vec2 _corner{0}, _metres{1};
  int _width = 0, _height = 0;
  std::uint64_t _known = 0, _wanted = 0;
  int _calmFrames = 0;
};

/// What shaders need to look the picture up.
extern const char* const kStillShadowLookup;

}  // namespace engine
