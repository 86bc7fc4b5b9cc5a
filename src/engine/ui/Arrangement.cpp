/*
 * Gives the rectangles of a canvas their sizes and places in one pass over `_entries`, where a
 * parent comes before its children. `Run` sizes an entry by its parent and anchors, unless a
 * layout group has placed it already, and then lets a group place its own children. To measure
 * content, `ContentSize`, `GroupSize` and `Wanted` call each other down the tree without placing
 * anything; a negative width means no limit. Results pass from parent to child through `_sizes`
 * and `_isInGroup`, so the pass depends on the order of the entries.
 */
#include "engine/ui/Arrangement.h"

#include <algorithm>

#include "engine/ui/Canvas.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/Widget.h"

namespace engine {

void Arrangement::Run() {
  const int count = static_cast<int>(_entries.size());
  _sizes.assign(count, vec2(0));
  _isInGroup.assign(count, false);
  for (int i = 0; i < count; ++i) {
    CanvasEntry& entry = _entries[i];
    if (!entry.rectangle) continue;
    Rectangle& rectangle = *entry.rectangle;
    if (entry.parent < 0) {
      _sizes[i] = rectangle.Size();
    } else if (!_isInGroup[i]) {
      const CanvasEntry& parent = _entries[entry.parent];
      const vec2 parentSize = _sizes[entry.parent];
      vec2 size = parentSize * (rectangle.anchorMax - rectangle.anchorMin) + rectangle.size;
      if (rectangle.fitsWidth || rectangle.fitsHeight) {
        const vec2 content = ContentSize(i, rectangle.fitsWidth ? -1 : size.x);
        // `rectangle.size` comes on top of the anchored part, so it changes by the difference. In
        // a parent 400 wide with anchors 0 and 1, -20 gives 380; a content of 100 turns it into
        // -300, and the next run finds 100 again.
        if (rectangle.fitsWidth) rectangle.size.x += content.x - size.x;
        if (rectangle.fitsHeight) rectangle.size.y += content.y - size.y;
        size = {rectangle.fitsWidth ? content.x : size.x, rectangle.fitsHeight ? content.y : size.y};
      }
      // A parent without a rectangle has a size of zero, so this pivot then makes no difference.
      const vec2 parentPivot = parent.rectangle ? parent.rectangle->pivot : vec2(0.5f);
      rectangle.PlaceAt(rectangle.AnchorPointIn(-parentPivot * parentSize, parentSize));
      _sizes[i] = size;
    }
    // Comes before the loop reaches the children, which then have their sizes and skip the
    // anchors.
    if (entry.layout && !entry.isOtherCanvas) PlaceChildren(i);
  }
}

std::vector<int> Arrangement::ChildrenInGroup(int group) const {
  std::vector<int> children;
  // `end` is the index behind an entry's whole subtree, so this goes from child to child and
  // passes over their descendants.
  for (int i = group + 1; i < _entries[group].end; i = _entries[i].end) {
    const CanvasEntry& entry = _entries[i];
    // Ignored children stay out of the group, so `Run` places them by their anchors.
    if (entry.rectangle && !(entry.element && entry.element->isIgnored)) children.push_back(i);
  }
  return children;
}

vec2 Arrangement::ContentSize(int index, float width) const {
  const CanvasEntry& entry = _entries[index];
  if (entry.isOtherCanvas) return entry.node->Need<Canvas>().ContentSize(width);
  if (entry.layout) return GroupSize(index, width);
  // The first widget that reports a size decides; without one, the rectangle's own size counts.
  for (Widget* widget : entry.widgets) {
    if (const auto size = widget->ContentSize(width)) return *size;
  }
  return entry.rectangle ? entry.rectangle->size : vec2(0);
}

vec2 Arrangement::Wanted(int index, float width) const {
  const CanvasEntry& entry = _entries[index];
  const Rectangle& rectangle = *entry.rectangle;
  vec2 size = rectangle.size;
  if (rectangle.fitsWidth || rectangle.fitsHeight) {
    // A fixed width is cut to the limit before the height is measured: a child 300 wide in a space
    // of 200 is measured at 200.
    const vec2 content = ContentSize(index, rectangle.fitsWidth ? width : width < 0 ? size.x : std::min(size.x, width));
    if (rectangle.fitsWidth) size.x = content.x;
    if (rectangle.fitsHeight) size.y = content.y;
  }
  if (entry.element) {
    for (int axis = 0; axis < 2; ++axis) {
      if (entry.element->preferred[axis] >= 0) size[axis] = entry.element->preferred[axis];
    }
    // Comes last, so that the minimum also holds against a smaller preferred size.
    size = glm::max(size, entry.element->minimum);
  }
  return size;
}

namespace {

int ColumnsOf(const LayoutGroup& layout, float width, int count) {
  if (layout.columns > 0) return layout.columns;
  // One spacing is added because n cells have only n - 1 gaps: 320 inside the padding, with cells
  // of 100 and a spacing of 10, give 330 / 110 = 3 columns.
  const float inner = width - layout.padding.Sum().x + layout.spacing.x;
  const int fitting = static_cast<int>((inner + 0.01f) / (layout.cellSize.x + layout.spacing.x));
  return std::clamp(fitting, 1, std::max(count, 1));
}

}  // namespace

vec2 Arrangement::GroupSize(int group, float width) const {
  const LayoutGroup& layout = *_entries[group].layout;
  const std::vector<int> children = ChildrenInGroup(group);
  const int count = static_cast<int>(children.size());
  if (count == 0) return layout.padding.Sum();
  if (layout.direction == LayoutDirection::Grid) {
    // Without a limit all cells go into one row, unless `columns` is set. Columns that would stay
    // empty take no width.
    const int columns = std::min(ColumnsOf(layout, width < 0 ? 1e9f : width, count), count);
    const int rows = (count + columns - 1) / columns;
    return vec2(columns, rows) * (layout.cellSize + layout.spacing) - layout.spacing + layout.padding.Sum();
  }
  const int along = layout.direction == LayoutDirection::Vertical ? 1 : 0;
  const float inner = width < 0 ? -1 : width - layout.padding.Sum().x;
  vec2 sum(0);
  for (const int child : children) {
    // Children in a row share the width, so they are measured without a limit; in a column each
    // may use all of it.
    vec2 size = Wanted(child, along == 1 ? inner : -1);
    // A stretched child takes the width of the group, so its own doesn't count.
    if (along == 1 && layout.stretchesAcross && inner >= 0) size.x = 0;
    sum[along] += size[along];
    sum[1 - along] = std::max(sum[1 - along], size[1 - along]);
  }
  sum[along] += layout.spacing[along] * static_cast<float>(count - 1);
  return sum + layout.padding.Sum();
}

void Arrangement::PlaceChildren(int group) {
  const std::vector<int> children = ChildrenInGroup(group);
  for (const int child : children) _isInGroup[child] = true;
  switch (_entries[group].layout->direction) {
    case LayoutDirection::Vertical: return PlaceInLine(group, children, 1);
    case LayoutDirection::Horizontal: return PlaceInLine(group, children, 0);
    case LayoutDirection::Grid: return PlaceInGrid(group, children);
  }
}

vec2 Arrangement::InnerCorner(int group) const {
  const Padding& padding = _entries[group].layout->padding;
  // Seen from the pivot, with y upwards: a size of 200 by 100 with the pivot in the middle gives
  // (-100, 50).
  const vec2 upperLeft = vec2(0, _sizes[group].y) - _entries[group].rectangle->pivot * _sizes[group];
  return upperLeft + vec2(padding.left, -padding.top);
}

void Arrangement::PlaceInLine(int group, const std::vector<int>& children, int along) {
  const LayoutGroup& layout = *_entries[group].layout;
  const int across = 1 - along;
  const vec2 inner = _sizes[group] - layout.padding.Sum();
  // The lower bound of 1 keeps the unsigned subtraction from wrapping when there are no children.
  float used = layout.spacing[along] * static_cast<float>(std::max<std::size_t>(children.size(), 1) - 1);
  float shares = 0;
  for (const int child : children) {
    vec2 size = Wanted(child, along == 1 ? inner.x : -1);
    if (layout.stretchesAcross) size[across] = inner[across];
    _sizes[child] = size;
    used += size[along];
    if (_entries[child].element) shares += _entries[child].element->share;
  }
  float rest = inner[along] - used;
  if (along == 0 && rest < 0) rest += TakeFromTexts(children, -rest);
  // Shares use up the rest, so nothing is left to align. Otherwise `align.y` counts from the
  // bottom while places count from the top: 1 starts at 0, and 0.5 with a rest of 40 starts at 20.
  const float start = shares > 0 ? 0 : rest * (along == 1 ? 1 - layout.align.y : layout.align.x);

  const vec2 corner = InnerCorner(group);
  float place = start;
  for (const int child : children) {
    vec2& size = _sizes[child];
    // Shares of 1 and 2 split a rest of 60 into 20 and 40. `size` refers into `_sizes`, so `Run`
    // sees the growth when it comes to the child.
    if (shares > 0 && rest > 0 && _entries[child].element)
      size[along] += rest * _entries[child].element->share / shares;
    const float free = inner[across] - size[across];
    vec2 from(0);  // the child's upper left corner, seen from `corner`, y downwards
    from[along] = place;
    from[across] = free * (across == 1 ? 1 - layout.align.y : layout.align.x);
    _entries[child].rectangle->PlaceInGroup(corner + vec2(from.x + size.x / 2, -from.y - size.y / 2), size);
    place += size[along] + layout.spacing[along];
  }
}

// Narrows the children with `fitsWidth` in proportion to their widths: if 30 is needed, 60 and 120
// become 50 and 100. It takes no more than their total, so no width falls below 0, and the result
// can be less than what was needed.
float Arrangement::TakeFromTexts(const std::vector<int>& children, float needed) {
  float total = 0;
  for (const int child : children) total += _entries[child].rectangle->fitsWidth ? _sizes[child].x : 0;
  const float taken = std::min(needed, total);
  for (const int child : children) {
    if (_entries[child].rectangle->fitsWidth && total > 0) _sizes[child].x -= taken * _sizes[child].x / total;
  }
  return taken;
}

void Arrangement::PlaceInGrid(int group, const std::vector<int>& children) {
  const LayoutGroup& layout = *_entries[group].layout;
  const int count = static_cast<int>(children.size());
  const int columns = ColumnsOf(layout, _sizes[group].x, count);
  const int rows = (count + columns - 1) / columns;
  const vec2 inner = _sizes[group] - layout.padding.Sum();
  const vec2 step = layout.cellSize + layout.spacing;
  const vec2 corner = InnerCorner(group);
  const float restY = inner.y - (static_cast<float>(rows) * step.y - layout.spacing.y);
  for (int i = 0; i < count; ++i) {
    const int row = i / columns;
    const int inRow = std::min(columns, count - row * columns);  // a last row that isn't full is aligned by itself
    // With 5 cells of 100 in 3 columns, a spacing of 10 and 320 inside, the last row holds 2 cells
    // and has 110 left; an `align.x` of 0.5 moves it by 55.
    const float restX = inner.x - (static_cast<float>(inRow) * step.x - layout.spacing.x);
    const vec2 from = vec2(static_cast<float>(i % columns), static_cast<float>(row)) * step +
                      vec2(restX * layout.align.x, restY * (1 - layout.align.y));
    // In a grid the cell size alone counts; `Wanted` and the shares aren't asked.
    _sizes[children[i]] = layout.cellSize;
    const vec2 center = from + layout.cellSize / 2.0f;
    _entries[children[i]].rectangle->PlaceInGroup(corner + vec2(center.x, -center.y), layout.cellSize);
  }
}

}  // namespace engine
