#pragma once

#include <optional>
#include <vector>

#include "engine/render/Quad.h"
#include "engine/ui/InterfacePart.h"

namespace engine {

/// A rectangle as its widgets see it: from the pivot, in canvas units.
struct Area {
  vec2 corner{0};  // lower left
  vec2 size{0};

  vec2 Center() const { return corner + size * 0.5f; }
  bool Contains(vec2 point) const {
    return point.x >= corner.x && point.y >= corner.y && point.x <= corner.x + size.x && point.y <= corner.y + size.y;
  }
  Area Grown(float by) const { return {corner - by, size + 2 * by}; }
};

/// A rectangle in world space to which a node and everything below it are clipped.
struct Clip {
  vec3 corner{0}, right{0}, up{0};
  float fade = 0;

  bool IsSet() const { return right != vec3(0); }
  bool operator==(const Clip&) const = default;
};

/// Takes the quads of one widget: converts them from the widget's own units to places in the world, and applies the
/// alpha and the clip of what lies above it.
class Painter {
 public:
  Painter(std::vector<Quad>& quads, const Node& node, float alpha, const Clip& clip)
      : _quads(quads), _matrix(node.WorldMatrix()), _alpha(alpha), _clip(clip) {}

  /// `turn` in degrees, around the middle of the area.
  void Add(Quad quad, const Area& area, float turn = 0);
  /// The shadow of a rounded rectangle: `drop` lower, fading over `blur` to both sides of its edge.
  void AddShadow(const Area& area, float radius, float drop, float blur, Color color);

 private:
  std::vector<Quad>& _quads;
  const mat4& _matrix;
  float _alpha;
  const Clip& _clip;
};

/// A visible component on a node of a canvas.
class Widget : public InterfacePart {
 public:
  void Join(CanvasEntry& entry) override { entry.widgets.push_back(this); }
  virtual void Paint(Painter& painter, const Area& area) = 0;
  /// The size it needs when it may be as wide as `width` (below 0: no limit); nothing for a widget without content of
  /// its own.
  virtual std::optional<vec2> ContentSize(float width) {
    (void)width;
    return std::nullopt;
  }
};

}  // namespace engine
