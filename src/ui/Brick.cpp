/*
 * Paints the body of a button and keeps its labels and face node in step with the Button on the
 * same node. TakeChange compares the present state with the last one taken, recolours the labels
 * and moves the face node. Paint draws from that taken state, not from the live button, so that
 * the body and the node show the same press.
 */
#include "ui/Brick.h"

#include <array>

#include "engine/ui/Rectangle.h"

namespace game {

using engine::Color;

namespace {

constexpr float kLabelOutline = 10;
const Color kInk = Color::FromHex("#30294D");
const Color kWhite{};

BrickColors Colors(const char* top, const char* bottom, const char* edge, const char* lip, Color label,
                   bool hasOutline) {
  return {Color::FromHex(top), Color::FromHex(bottom), Color::FromHex(edge), Color::FromHex(lip), label, hasOutline};
}

}  // namespace

// The look is the index here, so the rows must keep the order of UI_BRICK_LOOKS.
const BrickColors& ColorsOf(BrickLook look) {
  static const std::array<BrickColors, 8> all{
      Colors("#5FD673", "#34BC55", "#86E793", "#1B8239", kWhite, true),
      Colors("#58B5FF", "#2C93F2", "#84CAFF", "#1763B0", kWhite, true),
      Colors("#FFDB55", "#FFC01F", "#FFE98C", "#D08600", kInk, false),
      Colors("#A783FF", "#8257F0", "#C0A6FF", "#5733B8", kWhite, true),
      Colors("#FF7A6E", "#EF4640", "#FFA196", "#AE2628", kWhite, true),
      Colors("#FFFFFF", "#F8EFE0", "#EADFCB", "#CBB898", kInk, false),
      Colors("#DAD5E0", "#CDC7D5", "#E5E1EA", "#AFA8BB", Color::FromHex("#6E6787"), false),
      Colors("#FFF1EE", "#FFDFDA", "#FFF8F6", "#D9958C", Color::FromHex("#C42B28"), false),
  };
  return all[static_cast<std::size_t>(look)];
}

void Brick::Describe(engine::Fields<Brick>& fields) {
  fields.Add<&Brick::look>("look").Add<&Brick::lip>("lip").Add<&Brick::radius>("radius");
  fields.Add<&Brick::edgeWidth>("edgeWidth").Add<&Brick::face>("face").Add<&Brick::labels>("labels");
}

Brick::State Brick::Now() const {
  const auto* button = GetNode().Get<engine::Button>();
  // The look field itself is left alone, so its colour returns once the button can be pressed
  // again. Without a Button the brick is neither grey nor pressed.
  const bool isGrey = button && !button->isInteractable;
  return {isGrey ? BrickLook::Disabled : look, lip, radius, edgeWidth, button && button->IsPressed()};
}

bool Brick::TakeChange() {
  const State before = _known;
  if (!engine::TakeChangeOf(Now(), _known)) return false;
  // The initial state has a lip of -1. Testing for it colours the labels on the first call even if
  // the look is Disabled, which equals the initial one.
  if (before.look != _known.look || before.lip < 0) ColorLabels(_known.look);
  if (before.isPressed != _known.isPressed && face) {
    // The move is relative, so the face keeps the place it was given: with a lip of 14 it goes
    // down 14 on a press and up 14 on release.
    const float sunk = _known.isPressed ? -lip : lip;
    face->SetLocalPosition(face->LocalPosition() + engine::vec3(0, sunk, 0));
  }
  return true;
}

void Brick::ColorLabels(BrickLook shown) {
  const BrickColors& colors = ColorsOf(shown);
  for (const auto& label : labels) {
    if (!label) continue;
    label->color = colors.label;
    // Clears the outline of the former look, which would otherwise stay when the new one has none.
    label->material = {};
    if (!colors.hasOutline) continue;
    label->material.outline = colors.lip;
    label->material.outlineWidth = kLabelOutline;
  }
}

void Brick::Paint(engine::Painter& painter, const engine::Area& area) {
  const BrickColors& colors = ColorsOf(_known.look);
  const float sunk = _known.isPressed ? lip : 0;
  painter.AddShadow(area, radius, 8, 14, {kInk.r, kInk.g, kInk.b, 0.2f});
  engine::Quad under;
  under.top = under.bottom = colors.lip;
  under.radius = radius;
  // At a height of 100 and a lip of 14, the face spans 14 to 100 with the lip below it. Pressed,
  // both span 0 to 86; at full height the lip would show above the sunk face.
  painter.Add(under, {area.corner, area.size - engine::vec2(0, sunk)});

  engine::Quad quad;
  quad.top = colors.top;
  quad.bottom = colors.bottom;
  quad.edge = colors.edge;
  quad.edgeWidth = edgeWidth;
  quad.radius = radius;
  painter.Add(quad, {area.corner + engine::vec2(0, lip - sunk), area.size - engine::vec2(0, lip)});
}

}  // namespace game
