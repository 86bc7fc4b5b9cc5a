#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "engine/ui/Widget.h"

namespace game {

/// What a button means; one colour for each.
#define UI_BRICK_LOOKS(X) \
  X(Buy, 0) X(Go, 1) X(Reward, 2) X(Advert, 3) X(Danger, 4) X(Secondary, 5) X(Disabled, 6) X(NotEnough, 7)
ENGINE_ENUM(BrickLook, UI_BRICK_LOOKS)

struct BrickColors {
  engine::Color top, bottom, edge, lip, label;
  bool hasOutline = true;  // around the label, in the colour of the lip
};
const BrickColors& ColorsOf(BrickLook look);

/// The body of a button: a face in front of a darker lip, which shows below it. A press moves the face down over the
/// lip. Also colours the button's labels, and turns grey when the button can't be pressed.
class Brick : public engine::Widget {
 public:
  BrickLook look = BrickLook::Buy;
  float lip = 14;
  float radius = 48;
  float edgeWidth = 5;
  engine::Ref<engine::Node> face;  // holds labels and icons, and sinks with the face
  std::vector<engine::Ref<engine::Text>> labels;

  static void Describe(engine::Fields<Brick>& fields);
  void Paint(engine::Painter& painter, const engine::Area& area) override;
  bool TakeChange() override;

 private:
  struct State {
    BrickLook look;
    float lip, radius, edgeWidth;
    bool isPressed;
    bool operator==(const State&) const = default;
  };
  State Now() const;
  void ColorLabels(BrickLook look);

  State _known{BrickLook::Disabled, -1, -1, -1, false};
};

}  // namespace game
