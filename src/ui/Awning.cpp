/*
 * Draws a striped awning in the colours of its look: a bar with round-ended scallops hanging from
 * it. Paint works from back to front, as later quads cover earlier ones: shadows, scallops, bar,
 * seam, then snow if the look has it. Y points up, so the corner of an area is its lower left one.
 */
#include "ui/Awning.h"

#include <array>

namespace game {

using engine::Area;
using engine::Color;
using engine::Quad;
using engine::vec2;

namespace {

Quad Filled(const Color& color, float radius) {
  Quad quad;
  quad.top = quad.bottom = color;
  quad.radius = radius;
  return quad;
}

}  // namespace

// The look's number is the index, so the rows must keep the order of UI_AWNING_LOOKS. The row with
// snow is number 6, Elves.
const AwningColors& Awning::ColorsOf(AwningLook look) {
  static const std::array all{
      AwningColors{Color::FromHex("#E23D77"), Color::FromHex("#FFF0D9"), Color::FromHex("#B92758")},
      AwningColors{Color::FromHex("#2C93F2"), Color::FromHex("#DDF0FF"), Color::FromHex("#1763B0")},
      AwningColors{Color::FromHex("#F5A314"), Color::FromHex("#FFF0D9"), Color::FromHex("#A85F00")},
      AwningColors{Color::FromHex("#5DA835"), Color::FromHex("#FFF4CF"), Color::FromHex("#3B7620")},
      AwningColors{Color::FromHex("#6B3FB0"), Color::FromHex("#FFB56B"), Color::FromHex("#46257E")},
      AwningColors{Color::FromHex("#D96B22"), Color::FromHex("#FFE7BD"), Color::FromHex("#97420E")},
      AwningColors{Color::FromHex("#3E78CF"), Color::FromHex("#FFFFFF"), Color::FromHex("#274F96"), true},
      AwningColors{Color::FromHex("#D64FA0"), Color::FromHex("#FFE3F1"), Color::FromHex("#96286C")},
  };
  return all[static_cast<std::size_t>(look)];
}

void Awning::Describe(engine::Fields<Awning>& fields) {
  fields.Add<&Awning::look>("look").Add<&Awning::radius>("radius").Add<&Awning::drop>("drop");
  fields.Add<&Awning::inset>("inset").Add<&Awning::scallopWidth>("scallopWidth");
  fields.Add<&Awning::line>("line");
}

bool Awning::TakeChange() { return engine::TakeChangeOf(look, _known); }

void Awning::Paint(engine::Painter& painter, const Area& area) {
  const AwningColors& colors = ColorsOf(look);
  const float width = area.size.x - 2 * inset;
  // Rounds to whole scallops, which are then stretched to fill the width: a bar 700 wide has 656
  // between the insets, 656 / 71 is about 9.2, so 9 scallops of about 72.9 each. The minimum of
  // one keeps the next line from dividing by zero.
  const int count = std::max(static_cast<int>(std::lround(width / scallopWidth)), 1);
  const float step = width / static_cast<float>(count);
  const Color shade{0.19f, 0.16f, 0.3f, 0.22f};
  const auto scallop = [&](int i) {
    // The bar covers the upper half of each scallop, so that only the round lower end shows.
    return Area{area.corner + vec2(inset + step * static_cast<float>(i), -drop), vec2(step, 2 * drop)};
  };
  // All shadows come before the first scallop, or each would darken the neighbour painted before
  // it.
  for (int i = 0; i < count; ++i) painter.AddShadow(scallop(i), step / 2, 6, 12, shade);
  for (int i = 0; i < count; ++i) {
    painter.Add(Filled(i % 2 == 0 ? colors.cloth : colors.stripe, step / 2), scallop(i));
  }
  painter.Add(Filled(colors.cloth, radius), area);
  painter.Add(Filled(colors.line, 0), {area.corner + vec2(inset, line / 2), vec2(width, line)});
  if (colors.hasSnow) PaintSnow(painter, area);
}

/// The snow lies on the bar, and hangs over its edge here and there.
void Awning::PaintSnow(engine::Painter& painter, const Area& area) const {
  constexpr float kHeight = 26;
  constexpr std::array kHanging = {24.0f, 10.0f, 34.0f, 16.0f, 30.0f, 12.0f, 20.0f};
  const float width = area.size.x - 2 * inset;
  const float top = area.corner.y + area.size.y;
  const float step = width / static_cast<float>(2 * kHanging.size());
  const Quad snow = Filled(Color(1, 1, 1), kHeight);
  painter.Add(snow, {vec2(area.corner.x + inset, top - 8), vec2(width, kHeight + 8)});
  for (std::size_t i = 0; i < 2 * kHanging.size(); ++i) {
    const float hanging = kHanging[i % kHanging.size()];
    const vec2 corner(area.corner.x + inset + step * static_cast<float>(i), top - hanging);
    // Each piece ends 18.2 above the top of the bar, inside the strip that reaches 26 above it, so
    // that only its lower end stands out. The extra 15% of width makes neighbours overlap and
    // leaves no gaps.
    painter.Add(snow, {corner, vec2(step * 1.15f, hanging + kHeight * 0.7f)});
  }
}

}  // namespace game
