#pragma once

#include <epoxy/gl.h>

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/desktop/MeshStore.h"
#include "engine/desktop/Program.h"
#include "engine/desktop/ShadowPainter.h"
#include "engine/desktop/StillShadows.h"
#include "engine/desktop/StillWorld.h"

namespace engine {

class Camera;
class ModelView;
class Scene;

/// Draws the models that a camera sees.
class WorldPainter {
 public:
  WorldPainter();
  ~WorldPainter();

  /// Once in a frame, before anything is drawn. A scene without a camera gets ready bit by bit.
  void Update(const std::vector<ModelView*>& models, const std::vector<Camera*>& cameras);
  /// Whether a scene came that isn't ready yet.
  bool IsPreparing() const;
  /// Another one after each change of what `DrawStill` draws.
  unsigned StillVersion() const;

  /// To the frame buffer in use.
  void DrawStill(const Camera& camera, const mat4& clip) const;
  void DrawMoving(const Camera& camera, const mat4& clip);

 private:
  /// All that one scene shows, with its own picture of shadows: who looks at another world for a while finds the first
  /// one ready.
  struct Ground {
    explicit Ground(ShadowPainter& painter) : shadows(painter) {}

    std::uint64_t scene = 0;
    std::vector<ModelView*> models;
    StillWorld still;
    StillShadows shadows;
  };

  /// A model that moves or lets the ground shine through.
  struct Item {
    GlMesh* mesh;
    float distance;
    Instance instance;
  };

  Ground& GroundOf(const Scene& scene);
  void Collect(const Camera& camera, const mat4& clip, const Ground& ground);
  static void Use(const Program& program, const mat4& clip, const StillShadows& shadows);
  void DrawItems(const std::vector<Item>& items);

  MeshStore _meshes;
  ShadowPainter _shadowPainter;
  std::vector<std::unique_ptr<Ground>> _grounds;
  Program _moving, _small, _large;
  GLuint _instances = 0;
  double _asleep;        // seconds that the computer has slept
  bool _isSeen = false;  // else there is time to wait for what is still being built
  std::vector<Item> _solid, _clear;
  std::vector<Instance> _sent;
};

}  // namespace engine
