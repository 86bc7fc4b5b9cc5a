#pragma once

namespace engine {

/// All canvases: who is touched, and where everything lies.
class Interface {
 public:
  /// Hands the touches of this frame to the widgets on top.
  void HandleTouches() {}
  /// Brings rectangles and layout groups up to date.
  void LayOut() {}
};

}  // namespace engine
