#pragma once

#include <optional>

#include "engine/ui/InterfacePart.h"

namespace engine {

/// The place and size of a widget inside its parent, in canvas units, y upwards. The node's own position is where the
/// pivot lies; a tween may move the node, the rectangle follows.
class Rectangle : public InterfacePart {
 public:
  vec2 anchorMin{0.5f}, anchorMax{0.5f};  // points of the parent, 0 to 1, that the lower left and upper right follow
  vec2 pivot{0.5f};                       // the point that is placed, and about which it turns and scales
  vec2 size{100, 100};                    // added to the distance between the anchors
  /// As wide or high as its own content: text or layout group.
  bool fitsWidth = false, fitsHeight = false;

  /// For content: distances to the edges of the parent. One of a pair places the rectangle there, both stretch it.
  /// Turned into anchors, size and position when the node is created.
  std::optional<float> left, right, top, bottom;
  bool fills = false;  // as large as its parent

  static void Describe(Fields<Rectangle>& fields);
  void OnCreated() override;

  /// From the anchor point to the pivot.
  vec2 Position() const;
  void SetPosition(vec2 position);
  /// Width and height as they are now.
  vec2 Size() const;
  void SetWidth(float width) { SetExtent(0, width); }
  void SetHeight(float height) { SetExtent(1, height); }
  /// How far the edges lie from the anchors; right and top are negative inside the parent.
  vec2 LowerLeftInset() const { return Position() - size * pivot; }
  vec2 UpperRightInset() const { return Position() + size * (vec2(1) - pivot); }
  void SetLowerLeftInset(vec2 inset);
  void SetUpperRightInset(vec2 inset);

  /// The lower left corner, seen from the pivot.
  vec2 Corner() const { return -pivot * Size(); }

  void Join(CanvasEntry& entry) override { entry.rectangle = this; }
  bool TakeChange() override;

 private:
  friend class Arrangement;
  struct Shape {
    vec2 anchorMin, anchorMax, pivot, size;
    bool fitsWidth, fitsHeight;
    bool operator==(const Shape&) const = default;
  };

  void ApplyInsets();
  void SetExtent(int axis, float extent);
  const Rectangle* Parent() const;
  vec2 AnchorPoint() const;
  vec2 AnchorPointIn(vec2 parentCorner, vec2 parentSize) const {
    return parentCorner + glm::mix(anchorMin, anchorMax, pivot) * parentSize;
  }
  /// Puts the node where anchors and position want it, and keeps what a tween has moved it by since the last time.
  void PlaceAt(vec2 anchorPoint);
  void Place() { PlaceAt(AnchorPoint()); }
  void PlaceInGroup(vec2 center, vec2 size);

  vec2 _position{0};
  std::optional<vec2> _placed;       // where `Place` left the node
  std::optional<vec2> _sizeInGroup;  // set by a layout group above
  Shape _known{};
};

}  // namespace engine
