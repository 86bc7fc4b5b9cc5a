#pragma once

#include <string>
#include <tuple>

#include "engine/text/TextBlock.h"
#include "engine/ui/Widget.h"

namespace engine {

/// Outline and shadow of letters, which set a label on a button apart from running text.
struct TextMaterial {
  Color outline{0, 0, 0, 0};
  float outlineWidth = 0;  // of the whole stroke; the letter covers its inner half
  Color shadow{0, 0, 0, 0};
  float shadowDrop = 0;

  static void Describe(Fields<TextMaterial>& fields);
  bool operator==(const TextMaterial&) const = default;
};

/// Letters in a rectangle, on one or several lines. Understands "<b>" and "<color=#RRGGBB>".
class Text : public Widget {
 public:
  std::string text;
  Color color{0x30 / 255.0f, 0x29 / 255.0f, 0x4D / 255.0f};
  float fontSize = 50;
  bool isPlain = false;  // the lighter weight, for running text
  TextMaterial material;
  vec2 align{0.5f, 0.5f};  // [0, 1] is the upper left
  bool wraps = false;
  float smallest = 0.7f;  // how far it may shrink to fit into its rectangle; 1: not at all

  static void Describe(Fields<Text>& fields);
  void Paint(Painter& painter, const Area& area) override;
  std::optional<vec2> ContentSize(float width) override;
  bool TakeChange() override;

  /// The font size after shrinking the text to fit into `space`. Only a text that wraps is also fitted to its height.
  float FittingSize(vec2 space);

 private:
  TextBlock MakeBlock(float size, float width) const;
  void PaintLetters(Painter& painter, vec2 corner, const Color& all, bool isPlainColor, float grown);

  std::tuple<std::string, Color, float, bool, TextMaterial, vec2, bool, float> _known;
  TextBlock _block;
  vec2 _blockSpace{-2};  // the space that `_block` was laid out for
};

}  // namespace engine
