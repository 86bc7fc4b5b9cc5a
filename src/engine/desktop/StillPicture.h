#pragma once

#include "engine/base/Math.h"
#include "engine/desktop/Surface.h"

namespace engine {

/// What a camera sees of all that stands still, kept while neither of them changes: copying it costs a fifth of drawing
/// it.
class StillPicture {
 public:
  /// Whatever makes a difference.
  struct View {
    mat4 clip{0};
    Color background;
    unsigned layers = 0, worldVersion = 0;

    bool operator==(const View&) const = default;
  };

  /// Puts it to a surface, over whatever was there; false if it has to be drawn.
  bool Show(const View& view, const Surface& surface) const;
  /// After it was drawn. A view is only kept when it stays: a moving camera never needs the same one again.
  void Take(const View& view, const Surface& surface);

 private:
  Surface _kept;
  View _last;
  bool _isKept = false;  // the last one
};

}  // namespace engine
