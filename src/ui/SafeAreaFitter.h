#pragma once

#include <optional>

#include "engine/base/Enum.h"
#include "engine/scene/Node.h"

namespace game {

/// Keeps a widget out of the part of the screen that the device covers (a notch, for example). Acts once, when it is
/// created.
class SafeAreaFitter : public engine::Component {
 public:
#define UI_SAFE_AREA_TYPES(X) X(None, 0) X(Offset, 1) X(Size, 2) X(Move, 3)
  ENGINE_NESTED_ENUM(SafeAreaAvoidType, UI_SAFE_AREA_TYPES)

  /// Left, bottom, width and height in pixels, for all fitters. When unset, they ask the device.
  static std::optional<engine::vec4> safeArea;

  static void Describe(engine::Fields<SafeAreaFitter>& fields);
  void OnCreated() override;

 private:
  SafeAreaAvoidType _avoidType = SafeAreaAvoidType::None;
  bool _alwaysUse = false;
};

}  // namespace game
