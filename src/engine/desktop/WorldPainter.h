#pragma once

#include <epoxy/gl.h>

#include <vector>

#include "engine/desktop/MeshStore.h"
#include "engine/desktop/Program.h"

namespace engine {

class Camera;
class ModelView;
class StillShadows;

/// Draws the models that a camera sees.
class WorldPainter {
 public:
  WorldPainter();
  ~WorldPainter();

  /// Finds out what is to be seen; false when there is nothing.
  bool Collect(const Camera& camera, const std::vector<ModelView*>& models, MeshStore& meshes);
  /// To the frame buffer in use.
  void Draw(const mat4& view, const StillShadows& shadows);

  int DrawnTriangles() const { return _triangles; }

 private:
  struct Item {
    GlMesh* mesh;
    float distance;
    Instance instance;
  };

  void DrawItems(const std::vector<Item>& items);

  Program _program;
  GLuint _instances = 0;
  std::vector<Item> _solid, _clear;
  std::vector<Instance> _sent;
  int _triangles = 0;
};

/// Whether any of a box can be seen; `clip` leads from its space to the screen.
bool IsInView(const mat4& clip, const Bounds& box);

}  // namespace engine
