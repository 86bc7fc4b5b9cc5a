#pragma once

#include "engine/data/Fields.h"
#include "engine/scene/Node.h"

namespace engine {

class Group;
class LayoutElement;
class LayoutGroup;
class Mask;
class Rectangle;
class TouchTarget;
class Widget;

/// What a canvas knows about one node below it; the entries lie in the order of drawing.
struct CanvasEntry {
  Node* node = nullptr;
  int parent = -1;
  int end = 0;  // behind the last entry of its subtree
  unsigned placeVersion = 0;
  bool isOtherCanvas = false;  // a canvas inside this one: only placed here, it draws itself

  Rectangle* rectangle = nullptr;
  Group* group = nullptr;
  Mask* mask = nullptr;
  LayoutGroup* layout = nullptr;
  LayoutElement* element = nullptr;
  TouchTarget* target = nullptr;
  std::vector<Widget*> widgets;
};

/// Base of all components that a canvas knows. The canvas compares their public fields at each layout, so these may be
/// changed at any time. Exceptions are fields that are only read when the node is created, such as `Rectangle::left`.
class InterfacePart : public Component {
 public:
  /// Registers itself in the canvas's entry for its node.
  virtual void Join(CanvasEntry& entry) = 0;
  /// Whether a field has changed since the last call.
  virtual bool TakeChange() { return false; }
};

/// The usual `TakeChange`: compares with what was there at the last call.
template <class T>
bool TakeChangeOf(const T& now, T& known) {
  if (now == known) return false;
  known = now;
  return true;
}

}  // namespace engine
