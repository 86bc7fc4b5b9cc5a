#pragma once

#include "engine/base/Enum.h"
#include "engine/ui/Widget.h"

namespace game {

#define UI_AWNING_LOOKS(X) \
  X(Brand, 0) X(Information, 1) X(Reward, 2) X(Beetles, 3) X(Bats, 4) X(Turkeys, 5) X(Elves, 6) X(Hearts, 7)
ENGINE_ENUM(AwningLook, UI_AWNING_LOOKS)

struct AwningColors {
  engine::Color cloth, stripe, line;
  bool hasSnow = false;
};

/// The striped roof over the HUD, other screens and most popups: a bar as large as the widget, with scallops hanging
/// from it.
class Awning : public engine::Widget {
 public:
  AwningLook look = AwningLook::Brand;
  float radius = 44;
  float drop = 46;          // how far the scallops hang below the bar
  float inset = 22;         // from the sides of the bar to the first and last scallop
  float scallopWidth = 71;  // approximate, so that a whole number of them fills the bar
  float line = 8;           // thickness of the seam

  static void Describe(engine::Fields<Awning>& fields);
  static const AwningColors& ColorsOf(AwningLook look);
  void Paint(engine::Painter& painter, const engine::Area& area) override;
  bool TakeChange() override;

 private:
  void PaintSnow(engine::Painter& painter, const engine::Area& area) const;
  AwningLook _known = AwningLook::Brand;
};

}  // namespace game
