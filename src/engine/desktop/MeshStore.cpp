/*
 * Keeps meshes in buffers on the graphics card and draws many copies of one with a single call. A
 * `MeshStore` creates a `GlMesh` the first time a mesh is asked for and returns the same one
 * afterwards. The caller writes the `Instance`s to a buffer of its own, binds it and calls `Draw`.
 * The store holds weak references, so it doesn't keep a mesh alive; `Clean` frees the buffers of
 * those that are gone.
 */
#include "engine/desktop/MeshStore.h"

#include <cstddef>

namespace engine {

Instance MakeInstance(const mat4& matrix, const Color& tint) {
  // GLM stores columns, so the transposed matrix has the rows at its indices. The fourth row is
  // left out, as it is 0, 0, 0, 1 for a matrix that only moves, turns and scales.
  const mat4 rows = glm::transpose(matrix);
  return {{rows[0], rows[1], rows[2]}, {tint.r, tint.g, tint.b, tint.a}};
}

GlMesh::GlMesh(const std::shared_ptr<const Mesh>& mesh)
    : _mesh(mesh), _indices(static_cast<int>(mesh->indices.size())) {
  glGenVertexArrays(1, &_array);
  glBindVertexArray(_array);
  glGenBuffers(1, &_vertexBuffer);
  glBindBuffer(GL_ARRAY_BUFFER, _vertexBuffer);
  glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(mesh->vertices.size() * sizeof(Vertex)), mesh->vertices.data(),
               GL_STATIC_DRAW);
  const auto at = [](std::size_t byte) { return reinterpret_cast<const void*>(byte); };
  glVertexAttribPointer(0, 3, GL_FLOAT, GL_FALSE, sizeof(Vertex), at(offsetof(Vertex, position)));
  glVertexAttribPointer(1, 4, GL_BYTE, GL_TRUE, sizeof(Vertex), at(offsetof(Vertex, normal)));
  glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Vertex), at(offsetof(Vertex, color)));
  // Places 0 to 2 are read from the mesh, 3 to 6 from the instances: three rows and the tint.
  // `Draw` sets the pointers of the latter.
  for (GLuint place = 0; place < 7; ++place) glEnableVertexAttribArray(place);
  // Moves on once for each copy instead of once for each vertex.
  for (GLuint place = 3; place < 7; ++place) glVertexAttribDivisor(place, 1);
  glGenBuffers(1, &_indexBuffer);
  // The vertex array remembers this binding, so it must be bound here; `Draw` then needs no index
  // buffer.
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, _indexBuffer);
  glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(mesh->indices.size() * sizeof(std::uint32_t)),
               mesh->indices.data(), GL_STATIC_DRAW);
}

GlMesh::~GlMesh() {
  const GLuint buffers[] = {_vertexBuffer, _indexBuffer};
  glDeleteBuffers(2, buffers);
  glDeleteVertexArrays(1, &_array);
}

void GlMesh::Draw(std::size_t firstByte, std::size_t count) const {
  glBindVertexArray(_array);
  for (GLuint i = 0; i < 4; ++i) {
    // The pointer takes the buffer that is bound at this moment, so the instances' buffer must be
    // bound before `Draw`. Setting it anew each time lets many meshes share one buffer at
    // different offsets.
    glVertexAttribPointer(3 + i, 4, GL_FLOAT, GL_FALSE, sizeof(Instance),
                          reinterpret_cast<const void*>(firstByte + i * sizeof(vec4)));
  }
  glDrawElementsInstanced(GL_TRIANGLES, _indices, GL_UNSIGNED_INT, nullptr, static_cast<GLsizei>(count));
}

GlMesh& MeshStore::Of(const std::shared_ptr<const Mesh>& mesh) {
  auto& known = _meshes[mesh.get()];
  // A new mesh can get the address of one that was freed. The weak reference tells them apart, and
  // the stale buffers are replaced.
  if (!known || !known->IsOf(mesh)) known = std::make_unique<GlMesh>(mesh);
  return *known;
}

void MeshStore::Clean() {
  std::erase_if(_meshes, [](const auto& entry) { return entry.second->IsGone(); });
}

}  // namespace engine
