#pragma once

#include "engine/assets/Assets.h"
#include "engine/ui/Widget.h"

namespace engine {

#define ENGINE_FILLS(X) X(None, 0) X(Horizontal, 1) X(Radial, 2)
ENGINE_ENUM(Fill, ENGINE_FILLS)

/// A picture, or without one a rounded rectangle.
class Image : public Widget {
 public:
  /// What is shown; a texture of any kind will do, also one that a camera draws to.
  std::shared_ptr<const Sprite> sprite;
  Color color;                      // tint
  std::optional<Color> colorBelow;  // colour of the lower edge, for a vertical gradient
  float radius = 0;                 // more than half the height: round ends
  Color edge{0, 0, 0, 0};
  float edgeWidth = 0;
  Color shadow{0, 0, 0, 0};
  float shadowDrop = 0, shadowBlur = 0;
  Fill fill = Fill::None;
  float fillAmount = 1;    // share that is shown: from the left, or clockwise from the top
  bool keepsShape = true;  // a picture is not stretched, but fits into the rectangle

  static void Describe(Fields<Image>& fields);
  void OnCreated() override;
  /// Shows a sprite of the content as soon as it is loaded; until then the previous one stays. An unset `source` shows
  /// none.
  void Show(SpriteRef source);
  void Paint(Painter& painter, const Area& area) override;
  bool TakeChange() override;

 private:
  struct Look {
    std::shared_ptr<const Sprite> sprite;
    Color color;
    std::optional<Color> colorBelow;
    float radius;
    Color edge;
    float edgeWidth;
    Color shadow;
    float shadowDrop, shadowBlur;
    Fill fill;
    float fillAmount;
    bool keepsShape;
    bool operator==(const Look&) const = default;
  };

  SpriteRef _source;
  int _loads = 0;
  Look _known{};
};

}  // namespace engine
