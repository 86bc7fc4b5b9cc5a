#pragma once

#include <epoxy/gl.h>

#include <vector>

#include "engine/desktop/MeshStore.h"
#include "engine/desktop/Program.h"
#include "engine/desktop/StillShadows.h"
#include "engine/desktop/StillWorld.h"

namespace engine {

class Camera;
class ModelView;

/// Draws the models that a camera sees.
class WorldPainter {
 public:
  WorldPainter();
  ~WorldPainter();

  /// Once in a frame, before anything is drawn.
  void Update(const std::vector<ModelView*>& models, const std::vector<Camera*>& cameras);
  /// Another one after each change of what `DrawStill` draws.
  unsigned StillVersion() const { return _stillWorld.Version() + _stillShadows.Version(); }

  /// To the frame buffer in use.
  void DrawStill(const Camera& camera, const mat4& clip) const;
  void DrawMoving(const Camera& camera, const mat4& clip, const std::vector<ModelView*>& models);

 private:
  /// A model that moves or lets the ground shine through.
  struct Item {
    GlMesh* mesh;
    float distance;
    Instance instance;
  };

  void Collect(const Camera& camera, const mat4& clip, const std::vector<ModelView*>& models);
  void Use(const Program& program, const mat4& clip) const;
  void DrawItems(const std::vector<Item>& items);

  MeshStore _meshes;
  StillWorld _stillWorld;
  StillShadows _stillShadows;
  Program _moving, _small, _large;
  GLuint _instances = 0;
  std::vector<Item> _solid, _clear;
  std::vector<Instance> _sent;
};

}  // namespace engine
