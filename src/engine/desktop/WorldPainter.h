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

  /// Call it once in a frame, before anything is drawn. A scene that no camera shows is prepared bit by bit.
  void Update(const std::vector<ModelView*>& models, const std::vector<Camera*>& cameras);
  /// Whether a new scene is still being prepared.
  bool IsPreparing() const;
  /// A new number after each change of what `DrawStill` draws.
  unsigned StillVersion() const;

  /// Both draw to the frame buffer in use.
  void DrawStill(const Camera& camera, const mat4& clip) const;
  void DrawMoving(const Camera& camera, const mat4& clip);

 private:
  /// What is kept for each scene, so that a player who returns from another world finds the first one ready.
  struct Ground {
    explicit Ground(ShadowPainter& painter) : shadows(painter) {}

    std::uint64_t scene = 0;
    std::vector<ModelView*> models;
    StillWorld still;
    StillShadows shadows;
  };

  /// A model that isn't in `StillWorld`, because it moves or is transparent.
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
  bool _isSeen = false;  // false: drawing may wait for models that are still being built
  std::vector<Item> _solid, _clear;
  std::vector<Instance> _sent;
};

}  // namespace engine
