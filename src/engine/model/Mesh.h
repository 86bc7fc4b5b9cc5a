#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/Math.h"

namespace engine {

/// Only 20 bytes a vertex, since a software renderer mostly waits for memory.
struct Vertex {
  vec3 position;
  std::int8_t normal[4];  // x, y, z; the fourth is 127 for unlit vertices, which keep their plain colour, else 0
  std::uint8_t color[4];  // sRGB; the fourth is the occlusion, 255 in the open
};

struct Mesh {
  std::vector<Vertex> vertices;
  std::vector<std::uint32_t> indices;  // triangles, clockwise seen from the front
  Bounds bounds;
  std::shared_ptr<const Mesh> far;  // the same in fewer triangles, for distant views; none where it has few anyway
};

/// Rigid parts that hang together at pivots; each is drawn as a mesh of its own.
struct Model {
  struct Part {
    std::string name;
    int parent = -1;        // index of the part that carries it; the first part has none
    vec3 pivot{0};          // in the parent's space
    quat turn{1, 0, 0, 0};  // in the rest pose
    bool hasShape = true;   // false for a mere pivot
  };
  std::vector<Part> parts;
};

}  // namespace engine
