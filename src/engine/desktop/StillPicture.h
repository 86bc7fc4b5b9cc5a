#pragma once

#include "engine/base/Math.h"
#include "engine/desktop/Surface.h"

namespace engine {

/// A cached picture of everything that stands still, as one camera sees it: copying it costs a fifth of drawing it.
class StillPicture {
 public:
  /// Everything that the picture depends on, besides its size.
  struct View {
    mat4 clip{0};
    Color background;
    unsigned layers = 0, worldVersion = 0;

    bool operator==(const View&) const = default;
  };

  /// Copies the cached picture to a surface, over whatever was there; false if there is none for this view.
  bool Show(const View& view, const Surface& surface) const;
  /// Call it after drawing. Caches a view only when it was the same in the last frame: a moving camera never needs it
  /// again.
  void Take(const View& view, const Surface& surface);

 private:
  Surface _kept;
  View _last;
  bool _isKept = false;  // whether `_kept` shows `_last`
};

}  // namespace engine
