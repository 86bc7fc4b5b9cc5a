#include "ui/Awning.h"

#include <array>

namespace game {

using engine::Area;
using engine::Color;
using engine::Quad;
using engine::vec2;

namespace {

struct AwningColors {
  Color cloth, stripe, line;
};

const AwningColors& ColorsOf(AwningLook look) {
  static const std::array<AwningColors, 3> all{
      AwningColors{Color::FromHex("#E23D77"), Color::FromHex("#FFF0D9"), Color::FromHex("#B92758")},
      AwningColors{Color::FromHex("#2C93F2"), Color::FromHex("#DDF0FF"), Color::FromHex("#1763B0")},
      AwningColors{Color::FromHex("#F5A314"), Color::FromHex("#FFF0D9"), Color::FromHex("#A85F00")},
  };
  return all[static_cast<std::size_t>(look)];
}

Quad Filled(const Color& color, float radius) {
  Quad quad;
  quad.top = quad.bottom = color;
  quad.radius = radius;
  return quad;
}

}  // namespace

void Awning::Describe(engine::Fields<Awning>& fields) {
  fields.Add<&Awning::look>("look").Add<&Awning::radius>("radius").Add<&Awning::drop>("drop");
  fields.Add<&Awning::inset>("inset").Add<&Awning::scallopWidth>("scallopWidth");
  fields.Add<&Awning::line>("line");
}

bool Awning::TakeChange() { return engine::TakeChangeOf(look, _known); }

void Awning::Paint(engine::Painter& painter, const Area& area) {
  const AwningColors& colors = ColorsOf(look);
  const float width = area.size.x - 2 * inset;
  const int count = std::max(static_cast<int>(std::lround(width / scallopWidth)), 1);
  const float step = width / static_cast<float>(count);
  const Color shade{0.19f, 0.16f, 0.3f, 0.22f};
  const auto scallop = [&](int i) {
    // Twice as high as what shows, so that only their round ends look out.
    return Area{area.corner + vec2(inset + step * static_cast<float>(i), -drop), vec2(step, 2 * drop)};
  };
  for (int i = 0; i < count; ++i) painter.AddShadow(scallop(i), step / 2, 6, 12, shade);
  for (int i = 0; i < count; ++i) {
    painter.Add(Filled(i % 2 == 0 ? colors.cloth : colors.stripe, step / 2), scallop(i));
  }
  painter.Add(Filled(colors.cloth, radius), area);
  painter.Add(Filled(colors.line, 0), {area.corner + vec2(inset, line / 2), vec2(width, line)});
}

}  // namespace game
