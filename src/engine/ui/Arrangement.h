#pragma once

#include <vector>

#include "engine/ui/InterfacePart.h"

namespace engine {

/// Gives every rectangle of a canvas its place and size, from the top down.
class Arrangement {
 public:
  explicit Arrangement(std::vector<CanvasEntry>& entries) : _entries(entries) {}
  void Run();
  /// One for each entry.
  std::vector<vec2> TakeSizes() { return std::move(_sizes); }
  /// The size of an entry's content; a `width` below 0 means no limit.
  vec2 ContentSize(int entry, float width) const;

 private:
  void PlaceChildren(int group);
  void PlaceInLine(int group, const std::vector<int>& children, int axis);
  /// Narrows the children that fit their content when a row is too long; texts then shrink their letters. Returns the
  /// width gained.
  float TakeFromTexts(const std::vector<int>& children, float needed);
  /// The upper left corner inside the padding, seen from the group's pivot.
  vec2 InnerCorner(int group) const;
  void PlaceInGrid(int group, const std::vector<int>& children);
  std::vector<int> ChildrenInGroup(int group) const;
  /// The size an entry wants; `width` is what it may take, for wrapped text. Below 0: no limit.
  vec2 Wanted(int entry, float width) const;
  vec2 GroupSize(int group, float width) const;

  std::vector<CanvasEntry>& _entries;
  std::vector<vec2> _sizes;
  std::vector<char> _isInGroup;
};

}  // namespace engine
