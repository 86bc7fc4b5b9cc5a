#pragma once

#include <epoxy/gl.h>

#include <map>
#include <memory>
#include <vector>

#include "engine/model/Mesh.h"

namespace engine {

/// Where one copy of a mesh is drawn: the upper three rows of its matrix, and what its colours are multiplied by.
struct Instance {
  vec4 rows[3];
  vec4 tint;
};

Instance MakeInstance(const mat4& matrix, const Color& tint);

/// A mesh on the graphics card.
class GlMesh {
 public:
  explicit GlMesh(const std::shared_ptr<const Mesh>& mesh);
  ~GlMesh();
  GlMesh(const GlMesh&) = delete;
  GlMesh& operator=(const GlMesh&) = delete;

  /// Draws `count` copies, whose `Instance`s begin at this byte of the bound array buffer.
  void Draw(std::size_t firstByte, std::size_t count) const;
  bool IsOf(const std::shared_ptr<const Mesh>& mesh) const { return _mesh.lock() == mesh; }
  bool IsGone() const { return _mesh.expired(); }

 private:
  std::weak_ptr<const Mesh> _mesh;
  GLuint _array = 0, _vertexBuffer = 0, _indexBuffer = 0;
  int _indices = 0;
};

class MeshStore {
 public:
  GlMesh& Of(const std::shared_ptr<const Mesh>& mesh);
  /// Frees meshes that the model library has dropped.
  void Clean();

 private:
  std::map<const Mesh*, std::unique_ptr<GlMesh>> _meshes;
};

}  // namespace engine
