/*
 * Alternates two pictures on a timer that OnFixedUpdate advances, along with the scroll offset of
 * the first. Paint only reads that state and cuts the picture into up to four pieces, so that it
 * wraps around at the edges.
 */
#include "ui/UW.h"

#include "engine/App.h"

namespace game {

using engine::vec2;

void UW::Describe(engine::Fields<UW>& fields) {
  fields.Add<&UW::_image1>("image1").Add<&UW::_image2>("image2").Add<&UW::_timeLeftpic1>("timeLeftpic1");
  fields.Add<&UW::_timeLeftpic2>("timeLeftpic2").Add<&UW::_pictureSwitchDelay>("pictureSwitchDelay");
  fields.Add<&UW::_scrollX>("ScrollX").Add<&UW::_scrollY>("ScrollY");
}

void UW::OnCreated() {
  for (const engine::SpriteRef& image : {_image1, _image2}) {
    if (image.IsSet()) engine::App::Get().assets.Load(image);
  }
}

void UW::OnFixedUpdate() {
  const engine::FrameTime& time = engine::App::Get().time;
  const bool wasScrolling = _timeLeftpic1 > 0;
  _timeLeftpic1 -= time.fixedStep;
  // The timer is above 0 for the first picture and below for the second: with the defaults it
  // falls from 5 to -5, then starts at 5 again, which gives each about 5 seconds.
  if (_timeLeftpic1 < -_timeLeftpic2) _timeLeftpic1 = _pictureSwitchDelay;
  // Only the fraction counts, as a whole turn looks the same: at speed 0.5, 3.5 s give 1.75 and so
  // an offset of 0.75.
  _offset = _timeLeftpic1 > 0 ? glm::fract(vec2(_scrollX, _scrollY) * static_cast<float>(time.now)) : vec2(0);
  // The step that ends the scrolling counts as a change too, or the still picture wouldn't be
  // painted; after that nothing is redrawn until scrolling resumes.
  _hasChanged |= wasScrolling || _timeLeftpic1 > 0;
}

void UW::Paint(engine::Painter& painter, const engine::Area& area) {
  const auto sprite = (_timeLeftpic1 > 0 ? _image1 : _image2).Handle().Get();
  if (!sprite) return;
  // A picture that scrolls shows its end and its beginning side by side.
  for (const int right : {0, 1}) {
    for (const int up : {0, 1}) {
      // With an offset of 0.25 across, the part from 0.25 to 1 is drawn at 0, and the part from 0
      // to 0.25 follows at 0.75.
      const vec2 from(right ? 0 : _offset.x, up ? 0 : _offset.y);
      const vec2 to(right ? _offset.x : 1, up ? _offset.y : 1);
      // At offset 0 three of the four pieces are empty, which leaves one quad with the whole
      // picture.
      if (to.x <= from.x || to.y <= from.y) continue;
      engine::Quad quad;
      quad.kind = engine::Quad::Kind::Picture;
      quad.texture = sprite->texture;
      const engine::vec4& all = sprite->area;
      // The vertical ends are swapped because the picture's height is counted from `w` towards
      // `y`.
      quad.area = {glm::mix(all.x, all.z, from.x), glm::mix(all.w, all.y, to.y), glm::mix(all.x, all.z, to.x),
                   glm::mix(all.w, all.y, from.y)};
      const vec2 place(right ? 1 - _offset.x : 0, up ? 1 - _offset.y : 0);
      painter.Add(quad, {area.corner + place * area.size, (to - from) * area.size});
    }
  }
}

}  // namespace game
