/*
 * Draws the quads of the interface, such as boxes, pictures and letters, with as few draw calls as
 * their overlaps allow. `Draw` passes each layer to `Collect`, which keeps the corners from
 * earlier frames and lets `Fill` make them anew only when the layer's version has changed.
 * Neighbouring quads of one look form a batch, and each visible batch becomes a piece that joins
 * an earlier call where it can. The pieces are then sorted by call, uploaded together by `Send`,
 * and drawn call by call after `Use` has set the program and texture. `Clean` has to be called
 * regularly, as it alone drops layers that are no longer drawn.
 */
#include "engine/desktop/QuadPainter.h"

#include <algorithm>
#include <cstddef>
#include <limits>
#include <tuple>
#include <utility>

#include "engine/render/AtlasTexture.h"

namespace engine {

namespace {

// How many calls of `Clean` a layer survives without being drawn.
constexpr int kIdleFrames = 300;

// The colours vary between the corners, which gives a gradient from bottom to top. Size, shape and
// shown part are the same at all four corners and are passed flat.
constexpr const char* kVertex = R"(
layout(location = 0) in vec3 position;
layout(location = 1) in vec4 placeAndHalf;
layout(location = 2) in vec2 texturePlace;
layout(location = 3) in vec4 fillColor;
layout(location = 4) in vec4 edgeColor;
layout(location = 5) in vec4 shapeOfQuad;
layout(location = 6) in vec3 shownPart;
layout(location = 7) in vec3 cutPlace;
uniform mat4 clip;
out vec2 place, uv;
out vec4 fill, edge;
flat out vec2 halfSize;
flat out vec4 shape;
flat out vec3 shown;
out vec3 cut;
void main() {
  place = placeAndHalf.xy;
  halfSize = placeAndHalf.zw;
  uv = texturePlace;
  fill = fillColor;
  edge = edgeColor;
  shape = shapeOfQuad;
  shown = shownPart;
  cut = cutPlace;
  gl_Position = clip * vec4(position, 1.0);
})";

// One text for six variants: plain, PICTURE or LETTER, each with or without CUT. `shape` holds the
// radius, the width of the edge, the softness and, for letters, the range of distances. Outlines
// are smoothed over one pixel: with 0.5 canvas units for a pixel, a point on the outline is half
// covered, and one 0.25 units outside isn't covered at all. A radial quad is shown clockwise from
// the top: `turn` is 0.25 at the right, 0.5 at the bottom and 0.75 at the left. Results are
// multiplied by their alpha, as the blending in `Draw` expects.
constexpr const char* kFragment = R"(
in vec2 place, uv;
in vec4 fill, edge;
flat in vec2 halfSize;
flat in vec4 shape;
flat in vec3 shown;
in vec3 cut;
out vec4 result;
uniform sampler2D picture;

vec4 Multiplied(vec4 color) { return vec4(color.rgb * color.a, color.a); }

/// Canvas units from the edge, negative inside.
float Distance(float radius) {
  vec2 corner = abs(place) - halfSize + radius;
  return length(max(corner, 0.0)) + min(max(corner.x, corner.y), 0.0) - radius;
}

#ifdef CUT
float Shown(float unit) {
  vec2 inside = min(cut.xy, 1.0 - cut.xy) / max(fwidth(cut.xy), 1e-6) + 0.5;
  float left = clamp(min(inside.x, inside.y), 0.0, 1.0);
  if (cut.z > 0.0) left *= clamp(cut.y / cut.z, 0.0, 1.0);
  if (shown.z > 0.5) {
    float turn = atan(-place.x, -place.y) / 6.2831853 + 0.5;
    return turn >= shown.x && turn <= shown.y ? left : 0.0;
  }
  if (shown.x > 0.0) left *= clamp((place.x + halfSize.x - shown.x * 2.0 * halfSize.x) / unit + 0.5, 0.0, 1.0);
  if (shown.y < 1.0) left *= clamp((shown.y * 2.0 * halfSize.x - place.x - halfSize.x) / unit + 0.5, 0.0, 1.0);
  return left;
}
#endif

void main() {
  float unit = max(length(vec2(dFdx(place.y), dFdy(place.y))), 1e-6);  // canvas units for one pixel
#if defined(LETTER)
  float distance = (texture(picture, uv).r - 0.5) * shape.w + shape.y;
  vec4 color = Multiplied(fill) * clamp(distance / unit + 0.5, 0.0, 1.0);
#elif defined(PICTURE)
  vec4 color = texture(picture, uv) * Multiplied(fill);
  if (shape.x > 0.0) color *= clamp(0.5 - Distance(shape.x) / unit, 0.0, 1.0);
#else
  float distance = Distance(shape.x);
  vec4 color = Multiplied(fill);
  if (shape.z > 0.0) {
    color *= smoothstep(0.0, 1.0, clamp(-distance / shape.z, 0.0, 1.0));
  } else {
    if (shape.y > 0.0) color = mix(color, Multiplied(edge), clamp((distance + shape.y) / unit + 0.5, 0.0, 1.0));
    color *= clamp(0.5 - distance / unit, 0.0, 1.0);
  }
#endif
#ifdef CUT
  color *= Shown(unit);
#endif
  result = color;
})";

// Rounds to the nearest byte, so 0.5 becomes 128. The clamp comes first because a value outside of
// the byte's range can't be cast.
void Pack(const Color& color, std::uint8_t (&bytes)[4]) {
  const float channels[] = {color.r, color.g, color.b, color.a};
  for (int i = 0; i < 4; ++i) bytes[i] = static_cast<std::uint8_t>(std::clamp(channels[i], 0.0f, 1.0f) * 255 + 0.5f);
}

bool HasCut(const Quad& quad) { return quad.clipRight != vec3(0) || quad.clipUp != vec3(0); }

/// Where a point lies along an edge: 0 at its start, 1 at its end.
float Along(vec3 edge, vec3 from, vec3 point) {
  // Dividing by the squared length gives a share of the edge: on an edge 4 long, a point 1 from
  // its start gives 4 / 16 = 0.25. An edge of length zero gives the middle, where nothing is cut.
  const float length = glm::dot(edge, edge);
  return length > 0 ? glm::dot(point - from, edge) / length : 0.5f;
}

}  // namespace

QuadPainter::QuadPainter(TextureStore& textures) : _textures(textures) {
  // `Use` finds a program by its index, twice the kind plus one if it is cut, so the order of
  // these loops must fit the values of `Quad::Kind`. Index 3, for example, is a picture with a
  // cut.
  for (const std::string kind : {"", "#define PICTURE\n", "#define LETTER\n"}) {
    for (const char* cut : {"", "#define CUT\n"}) {
      _programs.push_back(std::make_unique<Program>(kVertex, kFragment, kind + cut));
    }
  }
  glGenVertexArrays(1, &_array);
  glGenBuffers(1, &_corners);
  glGenBuffers(1, &_indices);
  // Must be bound before the index buffer, as it remembers that binding for `Send` and `Draw`.
  glBindVertexArray(_array);
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, _indices);
  glBindBuffer(GL_ARRAY_BUFFER, _corners);
  const auto point = [](GLuint place, int count, GLenum type, std::size_t byte) {
    glEnableVertexAttribArray(place);
    // Bytes are scaled from 0 to 255 down to 0 to 1; floats are passed as they are.
    glVertexAttribPointer(place, count, type, type == GL_UNSIGNED_BYTE, sizeof(Corner),
                          reinterpret_cast<const void*>(byte));
  };
  point(0, 3, GL_FLOAT, offsetof(Corner, position));
  // Four floats, so this reads `place` and the `half` behind it.
  point(1, 4, GL_FLOAT, offsetof(Corner, place));
  point(2, 2, GL_FLOAT, offsetof(Corner, texture));
  point(3, 4, GL_UNSIGNED_BYTE, offsetof(Corner, fill));
  point(4, 4, GL_UNSIGNED_BYTE, offsetof(Corner, edge));
  point(5, 4, GL_FLOAT, offsetof(Corner, shape));
  point(6, 3, GL_FLOAT, offsetof(Corner, shown));
  point(7, 3, GL_FLOAT, offsetof(Corner, cut));
}

QuadPainter::~QuadPainter() {
  glDeleteBuffers(1, &_indices);
  glDeleteBuffers(1, &_corners);
  glDeleteVertexArrays(1, &_array);
}

QuadPainter::Area QuadPainter::SeenOf(std::span<const Corner> corners, const mat4& clip) {
  // Starts inside out, so that the first corner sets both ends.
  Area seen{vec2(std::numeric_limits<float>::max()), vec2(std::numeric_limits<float>::lowest())};
  for (const Corner& corner : corners) {
    const vec4 point = clip * vec4(corner.position, 1);
    if (point.w <= 0) return {vec2(-1), vec2(1)};  // partly behind the camera: may cover anything
    // Screen places after the perspective division, where the visible part runs from -1 to 1 both
    // ways.
    const vec2 place = vec2(point) / point.w;
    seen = {glm::min(seen.min, place), glm::max(seen.max, place)};
  }
  return seen;
}

// Fills in what the four corners share once, then changes the rest for each of them.
void QuadPainter::AddCorners(const Quad& quad, std::vector<Corner>& corners) {
  Corner corner;
  corner.half = quad.size * 0.5f;
  corner.shape = vec4(quad.radius, quad.edgeWidth, quad.softness, 0);
  corner.shown = vec3(quad.fillFrom, quad.fillTo, quad.isRadial);
  if (quad.kind == Quad::Kind::Letter && quad.texture) {
    const float pixels = (quad.area.z - quad.area.x) * static_cast<float>(quad.texture->picture.width);
    // How many canvas units the texture's values from 0 to 1 span. With a distance range of 4, a
    // letter 16 units wide that takes up 32 pixels of its atlas gets 2 * 4 * 16 / 32 = 4, so a
    // value of 0.75 means 1 unit inside the outline. The lower limit avoids a division by zero.
    corner.shape.w = 2 * quad.texture->distanceRange * quad.size.x / std::max(pixels, 1e-3f);
  }
  Pack(quad.edge, corner.edge);
  for (int i = 0; i < 4; ++i) {
    // Goes round the quad: (0, 0), (1, 0), (1, 1), (0, 1). The indices made in `Send` rely on this
    // order.
    const vec2 part(i == 1 || i == 2, i >= 2);
    corner.position = quad.corner + quad.right * part.x + quad.up * part.y;
    corner.place = (part - 0.5f) * quad.size;
    // The lower corners take `area.w` and the upper ones `area.y`, as pictures are stored from the
    // top down.
    corner.texture = {glm::mix(quad.area.x, quad.area.z, part.x), glm::mix(quad.area.w, quad.area.y, part.y)};
    Pack(part.y > 0 ? quad.top : quad.bottom, corner.fill);
    // The middle of the clip, without a fade: a quad that is only partly filled also uses the CUT
    // shader, but must not be clipped.
    corner.cut = vec3(0.5f, 0.5f, 0);
    if (HasCut(quad)) {
      const float height = glm::length(quad.clipUp);
      // The fade becomes a share of the clip's height: 10 units of 200 give 0.05, and the shader
      // fades that much at the lower edge.
      corner.cut = {Along(quad.clipRight, quad.clipCorner, corner.position),
                    Along(quad.clipUp, quad.clipCorner, corner.position), height > 0 ? quad.clipFade / height : 0};
    }
    corners.push_back(corner);
  }
}

void QuadPainter::Fill(Layer& layer, const QuadLayer& from) {
  layer.corners.clear();
  layer.corners.reserve(from.quads.size() * 4);
  layer.batches.clear();
  for (const Quad& quad : from.quads) {
    const Look look{quad.kind, HasCut(quad) || quad.fillFrom > 0 || quad.fillTo < 1, quad.texture};
    // Only neighbours are joined here, so the order in which quads cover each other is kept.
    // `Collect` joins batches that lie further apart.
    if (layer.batches.empty() || layer.batches.back().look != look) {
      layer.batches.push_back({look, layer.corners.size(), 0});
    }
    AddCorners(quad, layer.corners);
    layer.batches.back().count += 4;
  }
  layer.version = from.version;
}

void QuadPainter::Collect(const QuadLayer& from, const mat4& clip) {
  // Layers are told apart by address, so a different layer at the same address must have another
  // version to be filled anew.
  Layer& layer = _layers[&from];
  layer.idleFrames = 0;
  if (layer.version != from.version) Fill(layer, from);
  for (const Batch& batch : layer.batches) {
    const std::span corners = std::span(layer.corners).subspan(batch.first, batch.count);
    const Area seen = SeenOf(corners, clip);
    if (!seen.Overlaps({vec2(-1), vec2(1)})) continue;
    // A batch must not be drawn before anything that it covers.
    std::size_t call = 0;
    // The search starts at the last call that holds something this batch overlaps, and takes the
    // first one from there with the same look. Two separate buttons with labels thus need two
    // calls, not four: the second box joins the first in call 0, and its label joins call 1. Were
    // the second box to overlap the first label, it would start at call 1, find no match and open
    // call 2.
    for (const Piece& below : _pieces) {
      if (below.call > call && below.seen.Overlaps(seen)) call = below.call;
    }
    while (call < _calls.size() && *_calls[call] != batch.look) ++call;
    if (call == _calls.size()) _calls.push_back(&batch.look);
    // Pieces and calls merely point into the cached layer, so they must be used before it is
    // filled again or dropped.
    _pieces.push_back({call, seen, corners});
  }
}

void QuadPainter::Send() {
  _sent.clear();
  for (const Piece& piece : _pieces) _sent.insert(_sent.end(), piece.corners.begin(), piece.corners.end());
  glBindBuffer(GL_ARRAY_BUFFER, _corners);
  glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(_sent.size() * sizeof(Corner)), _sent.data(), GL_STREAM_DRAW);
  // The indices follow the same pattern for any quads, so they are kept until there are more
  // corners than ever before. Doubling makes this rare: 8 corners that don't fit lead to indices
  // for 16.
  if (_sent.size() <= _indexed) return;
  _indexed = _sent.size() * 2;
  std::vector<std::uint32_t> indices;
  for (std::uint32_t first = 0; first < _indexed; first += 4) {
    for (const std::uint32_t corner : {0, 1, 2, 0, 2, 3}) indices.push_back(first + corner);
  }
  // Goes to the index buffer that the bound vertex array remembers, so `Draw` binds the array
  // before it calls `Send`.
  glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(indices.size() * sizeof(indices[0])), indices.data(),
               GL_STATIC_DRAW);
}

void QuadPainter::Draw(const std::vector<const QuadLayer*>& layers, const mat4& clip) {
  _pieces.clear();
  _calls.clear();
  // Lower layers must come first in the list, as later ones are drawn over them where they
  // overlap.
  for (const QuadLayer* layer : layers) Collect(*layer, clip);
  if (_pieces.empty()) return;
  // Must be stable: pieces of the same call can overlap and have to keep their order.
  std::ranges::stable_sort(_pieces, {}, &Piece::call);
  glBindVertexArray(_array);
  Send();
  glDisable(GL_CULL_FACE);
  glEnable(GL_BLEND);
  // The shader has already multiplied the colours by their alpha, so they are added as they are.
  glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
  // Quads cover each other by their order, not by depth. Whether they are tested against the depth
  // of the world is left to the caller.
  glDepthMask(GL_FALSE);
  glActiveTexture(GL_TEXTURE0);
  std::size_t first = 0;
  auto piece = _pieces.begin();
  for (std::size_t call = 0; call < _calls.size(); ++call) {
    std::size_t count = 0;
    // After the sort, the pieces of one call stand together and `piece` simply walks on. Both
    // loops follow the order in which `Send` uploaded the corners.
    for (; piece != _pieces.end() && piece->call == call; ++piece) count += piece->corners.size();
    Use(*_calls[call], clip);
    // Four corners have six indices, so a call that starts at corner 8 starts at index 12, which
    // is byte 48.
    glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(count / 4 * 6), GL_UNSIGNED_INT,
                   reinterpret_cast<const void*>(first / 4 * 6 * sizeof(std::uint32_t)));
    first += count;
  }
  glDepthMask(GL_TRUE);
}

// Makes a program and a kind of texture known to the driver ahead of time, by drawing a quad that
// leaves no trace. `look` runs from 0 to 7: half of it picks the kind, and odd numbers take the
// variant with a cut.
void QuadPainter::DrawUnseen(int look) {
  // Software renderers compile a separate shader variant for textures whose size is a power of two. In the game, letter
  // atlases have such a size and picture atlases don't.
  constexpr int kPictureSize = 36, kLetterSize = 32;
  const auto atlas = std::make_shared<AtlasTexture>(kPictureSize, kPictureSize);
  const auto letters = std::make_shared<AtlasTexture>(kLetterSize, kLetterSize);
  letters->isDistanceField = true;
  const auto preview = std::make_shared<Texture>(Texture{{kPictureSize, kPictureSize, {}}});
  preview->isRenderTarget = true;
  const std::pair<Quad::Kind, std::shared_ptr<Texture>> kinds[] = {{Quad::Kind::Rounded, nullptr},
                                                                   {Quad::Kind::Picture, atlas},
                                                                   {Quad::Kind::Letter, letters},
                                                                   {Quad::Kind::Picture, preview}};
  Quad quad;
  std::tie(quad.kind, quad.texture) = kinds[look / 2];
  // A quad that is only half filled is enough to select the CUT program.
  if (look % 2 == 1) quad.fillTo = 0.5f;
  quad.right = {1, 0, 0};
  quad.up = {0, 1, 0};
  // Without any alpha, the blending leaves the target as it is, yet the shader still runs.
  quad.top = quad.bottom = {0, 0, 0, 0};
  QuadLayer layer;
  // This layer may lie at the same address as that of an earlier call, so without a version of its
  // own, the old corners would be drawn again.
  layer.version = NextLayerVersion();
  layer.quads.push_back(quad);
  // Remembers the target, as creating the texture can bind another one. It is created before
  // `Draw`, so that the right target is bound again by then.
  GLint frame = 0;
  glGetIntegerv(GL_DRAW_FRAMEBUFFER_BINDING, &frame);
  if (quad.texture) _textures.Of(quad.texture);  // for `preview`, this creates and binds a frame buffer
  glBindFramebuffer(GL_FRAMEBUFFER, static_cast<GLuint>(frame));
  Draw({&layer}, mat4(1));
}

void QuadPainter::Use(const Look& look, const mat4& clip) {
  // The same index as in the constructor: kind by kind, first without and then with a cut.
  const Program& program = *_programs[static_cast<std::size_t>(look.kind) * 2 + look.isCut];
  program.Use();
  program.Set("clip", clip);
  if (!look.texture) return;
  // Asked for before binding, since the store may bind textures itself while it creates or updates
  // one.
  const GLuint texture = _textures.Of(look.texture);
  glBindTexture(GL_TEXTURE_2D, texture);
  // Texture unit 0, which `Draw` has made the active one.
  program.Set("picture", 0);
}

void QuadPainter::Clean() {
  // `Collect` sets this back to 0, so only layers that aren't drawn grow old; they go at the 301st
  // call in a row.
  for (auto& [key, layer] : _layers) ++layer.idleFrames;
  std::erase_if(_layers, [](const auto& each) { return each.second.idleFrames > kIdleFrames; });
}

}  // namespace engine
