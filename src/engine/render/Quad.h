#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/base/Math.h"
#include "engine/render/Texture.h"

namespace engine {

/// One flat rectangle of the interface, anywhere in the world: a rounded rectangle, a picture, or a letter. All of it is
/// drawn by one shader, in the order of the list.
struct Quad {
  enum class Kind : std::uint8_t { Rounded, Picture, Letter };

  Kind kind = Kind::Rounded;
  vec3 corner{0};            // lower left, in the world
  vec3 right{0}, up{0};      // its edges from there
  vec2 size{0};              // in canvas units; radius, border and softness are measured in them
  vec4 area{0, 0, 1, 1};     // part of the texture: left, top, right, bottom
  Color top, bottom;         // fill, from the upper to the lower edge; tint for pictures and letters
  Color edge{0, 0, 0, 0};    // border or outline
  float edgeWidth = 0;       // a border lies inside the rectangle; an outline reaches this far out of the letter
  float radius = 0;
  float softness = 0;        // wider than 0: a shadow, clear at the edge of the rectangle and full this far inside
  float fillFrom = 0, fillTo = 1;  // shown share: along x, or as an angle clockwise from the top when `isRadial`
  bool isRadial = false;
  /// Cut to this rectangle of the plane through `clipCorner`; zero edges mean uncut. Its lower edge fades
  /// over `clipFade` metres.
  vec3 clipCorner{0}, clipRight{0}, clipUp{0};
  float clipFade = 0;
  std::shared_ptr<const Texture> texture;  // none for rounded rectangles
};

/// The quads of one canvas.
struct QuadLayer {
  unsigned layers = 1;      // cameras that share a bit draw it
  bool isInWorld = false;   // hidden by what stands before it; else on top of everything
  unsigned version = 0;     // another one after each change of the quads, and never that of another layer
  std::vector<Quad> quads;
};

/// For a layer whose quads have changed. A new layer may lie where an old one was: only this tells them apart.
inline unsigned NextLayerVersion() {
  static unsigned last = 0;
  return ++last;
}

}  // namespace engine
