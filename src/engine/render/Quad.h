#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/base/Math.h"
#include "engine/render/Texture.h"

namespace engine {

/// One flat rectangle of the interface or of an effect, anywhere in the world: a rounded rectangle, a picture, or a
/// letter. Later quads of a list cover earlier ones.
struct Quad {
  enum class Kind : std::uint8_t { Rounded, Picture, Letter };

  Kind kind = Kind::Rounded;
  vec3 corner{0};            // lower left, in the world
  vec3 right{0}, up{0};      // its edges from there
  vec2 size{0};              // in canvas units; radius, border and softness are measured in them
  vec4 area{0, 0, 1, 1};     // part of the texture: left, top, right, bottom
  Color top, bottom;         // fill, from the upper to the lower edge; tint for pictures and letters
  Color edge{0, 0, 0, 0};    // border of a rounded rectangle
  float edgeWidth = 0;       // a border lies inside the rectangle; a letter grows outwards by this much
  float radius = 0;
  float softness = 0;              // above 0: a shadow, transparent at the rectangle's edge and opaque this far inside
  float fillFrom = 0, fillTo = 1;  // the shown part: along x, or as an angle clockwise from the top when `isRadial`
  bool isRadial = false;
  /// Only what lies inside this rectangle is drawn: `clipRight` and `clipUp` are its edges, from its lower left corner.
  /// Without edges, everything is drawn. Over the lowest `clipFade` metres of the rectangle, the quad fades out.
  vec3 clipCorner{0}, clipRight{0}, clipUp{0};
  float clipFade = 0;
  std::shared_ptr<const Texture> texture;  // none for rounded rectangles
};

/// The quads of one canvas, or of effects.
struct QuadLayer {
  unsigned layers = 1;     // drawn by cameras that share a bit
  bool isInWorld = false;  // hidden by objects in front of it; else on top of everything
  unsigned version = 0;    // new after each change of the quads, and unique among all layers
  std::vector<Quad> quads;
};

/// For a layer whose quads have changed. A new layer may have the address of an old one: only the version tells them
/// apart.
inline unsigned NextLayerVersion() {
  static unsigned last = 0;
  return ++last;
}

}  // namespace engine
