/*
 * Scrolls a content rectangle vertically within its own rectangle. A touch sets the offset
 * directly, while OnUpdate measures the speed from the offsets of successive frames and, after
 * release, lets the content coast or spring back. The offset isn't stored but read from where the
 * content lies, so movement from any source is noticed in OnUpdate, which then adjusts the thumb
 * and raises `onScrolled`.
 */
#include "engine/ui/ScrollView.h"

#include <algorithm>

#include "engine/App.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Rectangle.h"

namespace engine {

namespace {

constexpr float kThreshold = 20;    // canvas units before a touch becomes a movement of the list
constexpr float kSlowing = 0.135f;  // share of the speed that is left after a second
// In canvas units a second; slower coasting ends.
constexpr float kLeastSpeed = 10;
constexpr float kReturnTime = 0.1f;  // time constant, in seconds, of springing back from beyond an end
constexpr float kMemory = 0.6f;      // share of the finger's earlier speed that is left after a sixtieth of a second

}  // namespace

void ScrollView::Describe(Fields<ScrollView>& fields) {
  fields.Inherit<TouchTarget>().Add<&ScrollView::content>("content").Add<&ScrollView::thumb>("thumb");
}

// --- Position ---

float ScrollView::Offset() const {
  const Rectangle* window = GetNode().Get<Rectangle>();
  if (!content || !window) return 0;
  // The upper edge of the content in the window's plane. As y points upwards, content pushed 30
  // above the window's upper edge has an offset of 30.
  const float top = content->GetNode().LocalPosition().y + content->Corner().y + content->Size().y;
  return top - (window->Corner().y + window->Size().y);
}

float ScrollView::LargestOffset() const {
  const Rectangle* window = GetNode().Get<Rectangle>();
  if (!content || !window) return 0;
  return std::max(content->Size().y - window->Size().y, 0.0f);
}

// Isn't limited to the ends: beyond them, OnUpdate springs back.
void ScrollView::SetOffset(float offset) {
  Stop();
  Move(offset);
}

void ScrollView::Move(float offset) {
  if (content) content->SetPosition(content->Position() + vec2(0, offset - Offset()));
}

void ScrollView::Show(const Rectangle& item) {
  const Rectangle& window = GetNode().Need<Rectangle>();
  const float low = GetNode().ToLocal(item.GetNode().ToWorld(vec3(item.Corner(), 0))).y;
  // Distances down from the window's upper edge to the item's upper and lower edges. In a window
  // 400 high, an item from 350 to 450 raises the offset by 50; one that starts at -20 lowers it by
  // 20.
  const float from = window.Corner().y + window.Size().y - low - item.Size().y;
  const float to = from + item.Size().y;
  if (from < 0) return SetOffset(std::max(Offset() + from, 0.0f));
  const float height = window.Size().y;
  if (to > height) SetOffset(std::min(Offset() + to - height, LargestOffset()));
}

// --- Movement ---

float ScrollView::ToUnits(float pixels) const {
  const Canvas* canvas = GetNode().GetAbove<Canvas>();
  return canvas ? pixels / canvas->FactorOf(GetNode()) : pixels;
}

bool ScrollView::TakesOver(vec2 from, vec2 to) {
  const vec2 way = glm::abs(to - from);
  // Only mainly vertical movement is taken, so sideways drags stay with the other target.
  return way.y >= way.x && ToUnits(way.y) > kThreshold;
}

void ScrollView::OnPressed(vec2 pixel) {
  Stop();
  _isDragged = true;
  _dragStart = pixel.y;
  // Drags are measured from this start and not step by step, so the halving beyond the ends
  // doesn't accumulate.
  _offsetAtStart = Offset();
}

void ScrollView::OnDragged(vec2 pixel, bool) {
  float offset = _offsetAtStart + ToUnits(pixel.y - _dragStart);
  // Beyond its ends the content follows the finger only half as far.
  const float inside = std::clamp(offset, 0.0f, LargestOffset());
  // With a largest offset of 300, a finger at 340 puts the content at 320.
  offset = inside + (offset - inside) * 0.5f;
  Move(offset);
}

void ScrollView::OnDisabled() {
  _isDragged = false;
  Stop();
}

void ScrollView::OnUpdate() {
  const float delta = App::Get().time.unscaledDelta;
  const float offset = Offset();
  if (_isDragged) {
    // Smooths the speed independently of the frame rate: the old speed keeps a share of 0.6 after
    // a sixtieth of a second, 0.36 after a thirtieth. A delta of 0 would divide by zero.
    if (delta > 0) _speed = glm::mix((offset - _lastOffset) / delta, _speed, std::pow(kMemory, delta * 60));
  } else {
    const float inside = std::clamp(offset, 0.0f, LargestOffset());
    if (offset != inside) {
      Stop();
      // A frame of 0.02 seconds covers a fifth of the way back, from -50 to -40. The limit of 1
      // stops long frames from overshooting, and the last half unit is skipped, as the approach
      // alone would never quite arrive.
      const float next = glm::mix(offset, inside, std::min(delta / kReturnTime, 1.0f));
      Move(std::abs(next - inside) < 0.5f ? inside : next);
    } else if (std::abs(_speed) > kLeastSpeed) {
      Move(offset + _speed * delta);
      _speed *= std::pow(kSlowing, delta);
    }
  }
  const float now = Offset();
  const bool hasMoved = std::abs(now - _lastOffset) > 0.01f;
  // TakeChangeOf stands first so that it runs even when the content has moved. `_lastLargest`
  // starts at -1, which no largest offset equals, so the first update shows the thumb.
  if (TakeChangeOf(LargestOffset(), _lastLargest) || hasMoved) ShowThumb();
  if (!hasMoved) return;
  _lastOffset = now;
  onScrolled.Raise();
}

void ScrollView::ShowThumb() {
  if (!thumb) return;
  const float window = GetNode().Need<Rectangle>().Size().y;
  const float whole = window + LargestOffset();
  thumb->GetNode().SetActive(LargestOffset() > 0);
  // A window of 400 with a largest offset of 600 makes a whole of 1000: the thumb is 160 long, and
  // at offset 300 its upper edge lies 120 below its anchor.
  const float length = window * window / whole;
  const float place = std::clamp(Offset(), 0.0f, LargestOffset()) / whole * window;
  thumb->SetHeight(length);
  thumb->SetPosition({thumb->Position().x, -place - length * (1 - thumb->pivot.y)});
}

}  // namespace engine
