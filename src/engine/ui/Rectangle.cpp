/*
 * Turns anchors, pivot and size into the local position of a node, and reads that position back,
 * so that movement by others is kept. Insets from content become anchors once, on creation; after
 * that, placing runs through PlaceAt, or through PlaceInGroup when a layout group decides. Both
 * remember in `_placed` where they left the node, and `_sizeInGroup` tells which of the two was
 * last.
 */
#include "engine/ui/Rectangle.h"

namespace engine {

void Rectangle::Describe(Fields<Rectangle>& fields) {
  fields.Add<&Rectangle::anchorMin>("anchorMin")
      .Add<&Rectangle::anchorMax>("anchorMax")
      .Add<&Rectangle::pivot>("pivot");
  fields.Add<&Rectangle::_position>("position").Add<&Rectangle::size>("size");
  fields.Add<&Rectangle::_placed>("placed");  // for copies of a node that has been placed already
  fields.Add<&Rectangle::left>("left").Add<&Rectangle::right>("right");
  fields.Add<&Rectangle::top>("top").Add<&Rectangle::bottom>("bottom").Add<&Rectangle::fills>("fills");
  fields.Add<&Rectangle::fitsWidth>("fitsWidth").Add<&Rectangle::fitsHeight>("fitsHeight");
}

void Rectangle::OnCreated() {
  ApplyInsets();
  Place();
}

void Rectangle::ApplyInsets() {
  // Filling is the same as four insets of 0. The flag is cleared as it is read, so the insets are
  // applied once.
  if (std::exchange(fills, false)) left = right = top = bottom = 0.0f;
  const auto apply = [this](int axis, std::optional<float>& low, std::optional<float>& high) {
    if (low && high) {
      anchorMin[axis] = 0;
      anchorMax[axis] = 1;
      // With both insets the size is negative, as it is added to the parent's. Insets of 10 and 20
      // give -30: in a parent 100 wide the rectangle is 70 wide, and with a pivot of 0.5 its
      // position is 10 - 15 = -5.
      size[axis] = -*low - *high;
      _position[axis] = *low + size[axis] * pivot[axis];
    } else if (low) {
      anchorMin[axis] = anchorMax[axis] = 0;
      _position[axis] = *low + size[axis] * pivot[axis];
    } else if (high) {
      anchorMin[axis] = anchorMax[axis] = 1;
      _position[axis] = -*high - size[axis] * (1 - pivot[axis]);
    }
    low.reset();
    high.reset();
  };
  apply(0, left, right);
  apply(1, bottom, top);
}

const Rectangle* Rectangle::Parent() const {
  const Node* parent = GetNode().Parent();
  return parent ? parent->Get<Rectangle>() : nullptr;
}

vec2 Rectangle::AnchorPoint() const {
  const Rectangle* parent = Parent();
  return parent ? AnchorPointIn(parent->Corner(), parent->Size()) : vec2(0);
}

// In a group the node's place alone counts. Otherwise the distance that the node has moved since
// `_placed` is added: position 10, left at 60 and now at 65, gives 15.
vec2 Rectangle::Position() const {
  const vec2 place = GetNode().LocalPosition();
  if (_sizeInGroup) return place - AnchorPoint();
  return _position + place - _placed.value_or(vec2(0));
}

void Rectangle::SetPosition(vec2 position) {
  _position += position - Position();
  Place();
}

void Rectangle::PlaceAt(vec2 anchorPoint) {
  // Must come first, since Position() reads both `_sizeInGroup` and the old `_placed`. It takes
  // the movement by a tween into `_position`, so that the movement isn't lost when the node is
  // placed anew.
  _position = Position();
  _sizeInGroup.reset();
  _placed = anchorPoint + _position;
  GetNode().SetLocalPosition(vec3(*_placed, GetNode().LocalPosition().z));
}

void Rectangle::PlaceInGroup(vec2 center, vec2 newSize) {
  // From the center to the pivot: a pivot of 0 and a width of 100 around 200 gives 150, the left
  // edge.
  const vec2 place = center + (pivot - 0.5f) * newSize;
  if (_sizeInGroup && _placed == place) {
    _sizeInGroup = newSize;
    return;  // same place as before: a tween may be moving the node
  }
  _sizeInGroup = newSize;
  _placed = place;
  GetNode().SetLocalPosition(vec3(place, GetNode().LocalPosition().z));
}

vec2 Rectangle::Size() const {
  if (_sizeInGroup) return *_sizeInGroup;
  if (anchorMin == anchorMax) return size;
  const Rectangle* parent = Parent();
  // Anchors at 0.25 and 0.75 in a parent 200 wide, with a size of 10, give 110. The parent's size
  // may in turn depend on its own parent.
  return parent ? parent->Size() * (anchorMax - anchorMin) + size : size;
}

void Rectangle::SetExtent(int axis, float extent) {
  // The part of the extent that comes from the anchors. Stretched over a parent 200 wide, an
  // extent of 150 needs a size of -50.
  const float between = _sizeInGroup ? 0 : Size()[axis] - size[axis];
  size[axis] = extent - between;
  if (!_sizeInGroup) Place();
}

void Rectangle::SetLowerLeftInset(vec2 inset) {
  // Read before `size` changes, because the inset is computed from it. This is what holds the
  // opposite edges in place.
  const vec2 upperRight = UpperRightInset();
  size = upperRight - inset;
  SetPosition(inset + size * pivot);
}

void Rectangle::SetUpperRightInset(vec2 inset) {
  const vec2 lowerLeft = LowerLeftInset();
  size = inset - lowerLeft;
  SetPosition(lowerLeft + size * pivot);
}

bool Rectangle::TakeChange() {
  // The position is left out: placing moves the node at once, without waiting for a layout.
  return TakeChangeOf({anchorMin, anchorMax, pivot, size, fitsWidth, fitsHeight}, _known);
}

}  // namespace engine
