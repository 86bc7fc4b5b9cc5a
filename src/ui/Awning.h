#pragma once

#include "engine/base/Enum.h"
#include "engine/ui/Widget.h"

namespace game {

#define UI_AWNING_LOOKS(X) X(Brand, 0) X(Information, 1) X(Reward, 2)
ENGINE_ENUM(AwningLook, UI_AWNING_LOOKS)

/// The striped roof over the HUD and every popup: a bar as large as the widget, with scallops hanging from it.
class Awning : public engine::Widget {
 public:
  AwningLook look = AwningLook::Brand;
  float radius = 44;
  float drop = 46;          // how far the scallops hang below the bar
  float inset = 22;         // from the sides of the bar to the first and last scallop
  float scallopWidth = 71;  // about: they fill the bar evenly
  float line = 8;           // thickness of the seam

  static void Describe(engine::Fields<Awning>& fields);
  void Paint(engine::Painter& painter, const engine::Area& area) override;
  bool TakeChange() override;

 private:
  AwningLook _known = AwningLook::Brand;
};

}  // namespace game
