#include "engine/desktop/StillPicture.h"

namespace engine {

bool StillPicture::Show(const View& view, const Surface& surface) const {
  const bool isSame =
      _isKept && view == _last && _kept.Width() == surface.Width() && _kept.Height() == surface.Height();
  if (isSame) surface.TakeWorldOf(_kept);
  return isSame;
}

void StillPicture::Take(const View& view, const Surface& surface) {
  _isKept = view == _last;
  _last = view;
  // The first copy of all is slow, so one is made before anybody plays, although nothing will use it.
  if (!_isKept && _kept.Width() > 0) return;
  _kept.Resize(surface.Width(), surface.Height());
  _kept.TakeWorldOf(surface);
  surface.UseWorld();
}

}  // namespace engine
