#pragma once

#include "engine/base/Enum.h"
#include "engine/ui/InterfacePart.h"

namespace engine {

#define ENGINE_LAYOUT_DIRECTIONS(X) X(Vertical, 0) X(Horizontal, 1) X(Grid, 2)
ENGINE_ENUM(LayoutDirection, ENGINE_LAYOUT_DIRECTIONS)

/// Space inside the edges of a group.
struct Padding {
  float left = 0, right = 0, top = 0, bottom = 0;

  static void Describe(Fields<Padding>& fields) {
    fields.Add<&Padding::left>("left").Add<&Padding::right>("right");
    fields.Add<&Padding::top>("top").Add<&Padding::bottom>("bottom");
  }
  vec2 Sum() const { return {left + right, top + bottom}; }
  bool operator==(const Padding&) const = default;
};

/// Lays its active children in a column, a row or a grid. Children keep their own size, unless a LayoutElement or one
/// of the switches here says otherwise.
class LayoutGroup : public InterfacePart {
 public:
  LayoutDirection direction = LayoutDirection::Vertical;
  Padding padding;
  vec2 spacing{0};
  vec2 align{0.5f, 0.5f};        // where the children lie in the space left over: [0, 1] is the upper left
  bool stretchesAcross = false;  // children fill the width of a column, the height of a row
  int columns = 0;               // of a grid; 0: as many as fit
  vec2 cellSize{100, 100};       // of a grid

  static void Describe(Fields<LayoutGroup>& fields);
  void Join(CanvasEntry& entry) override { entry.layout = this; }
  bool TakeChange() override;

 private:
  struct Shape {
    LayoutDirection direction;
    Padding padding;
    vec2 spacing, align;
    bool stretchesAcross;
    int columns;
    vec2 cellSize;
    bool operator==(const Shape&) const = default;
  };
  Shape _known{};
};

/// What a widget asks of the layout group above it.
class LayoutElement : public InterfacePart {
 public:
  vec2 preferred{-1, -1};  // below 0: the widget's own size
  vec2 minimum{0};
  float share = 0;         // weight by which the space left over along the group is divided among its children
  bool isIgnored = false;  // placed by its own anchors

  static void Describe(Fields<LayoutElement>& fields);
  void Join(CanvasEntry& entry) override { entry.element = this; }
  bool TakeChange() override;

 private:
  struct Shape {
    vec2 preferred, minimum;
    float share;
    bool isIgnored;
    bool operator==(const Shape&) const = default;
  };
  Shape _known{};
};

}  // namespace engine
