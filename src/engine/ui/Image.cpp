/*
 * Shows a sprite or a plain rounded shape as one quad, with a shadow if its colour is visible.
 * `Show` starts a load whose callback fills `sprite`; `TakeChange` compares the whole look with
 * the last known one, and `Paint` turns it into quads.
 */
#include "engine/ui/Image.h"

#include <algorithm>

#include "engine/App.h"

namespace engine {

void Image::Describe(Fields<Image>& fields) {
  fields.Add<&Image::_source>("sprite").Add<&Image::color>("color").Add<&Image::colorBelow>("colorBelow");
  fields.Add<&Image::radius>("radius").Add<&Image::edge>("edge").Add<&Image::edgeWidth>("edgeWidth");
  fields.Add<&Image::shadow>("shadow").Add<&Image::shadowDrop>("shadowDrop").Add<&Image::shadowBlur>("shadowBlur");
  fields.Add<&Image::fill>("fill").Add<&Image::fillAmount>("fillAmount").Add<&Image::keepsShape>("keepsShape");
}

void Image::OnCreated() {
  // A sprite that has been set already is kept.
  if (_source.IsSet() && !sprite) Show(_source);
}

void Image::Show(SpriteRef source) {
  _source = source;
  if (!source.IsSet()) {
    ++_loads;
    sprite.reset();
    return;
  }
  // The callback must not hold the load's handle: a load that never ends would keep itself alive.
  App::Get().assets.Load(_source).OnDone({*this, [this, load = ++_loads] {
                                            // Only the latest request counts. If A is requested
                                            // and then B, `_loads` has moved on when A arrives,
                                            // and A is dropped.
                                            if (load != _loads) return;
                                            if (const auto loaded = _source.Handle().Get()) sprite = loaded;
                                          }});
}

bool Image::TakeChange() {
  return TakeChangeOf({sprite, color, colorBelow, radius, edge, edgeWidth, shadow, shadowDrop, shadowBlur, fill,
                       fillAmount, keepsShape},
                      _known);
}

void Image::Paint(Painter& painter, const Area& area) {
  if (!sprite && _source.IsSet()) return;  // still loading
  Area place = area;
  Quad quad;
  quad.top = color;
  quad.bottom = colorBelow.value_or(color);
  // For an area of 100 x 40 a radius of 50 becomes 20, which gives round ends.
  quad.radius = std::min({radius, area.size.x / 2, area.size.y / 2});
  quad.edge = edge;
  quad.edgeWidth = edgeWidth;
  if (fill != Fill::None) quad.fillTo = fillAmount;
  quad.isRadial = fill == Fill::Radial;
  if (sprite) {
    quad.kind = Quad::Kind::Picture;
    quad.texture = sprite->texture;
    quad.area = sprite->area;
    if (keepsShape && sprite->size.x > 0 && sprite->size.y > 0) {
      // The smaller factor lets both sides fit: a sprite of 200 x 100 in an area of 100 x 100
      // becomes 100 x 50, centred.
      place.size = sprite->size * std::min(area.size.x / sprite->size.x, area.size.y / sprite->size.y);
      place.corner = area.Center() - place.size * 0.5f;
    }
  }
  if (shadow.a > 0) painter.AddShadow(place, quad.radius, shadowDrop, shadowBlur, shadow);
  painter.Add(std::move(quad), place);
}

}  // namespace engine
