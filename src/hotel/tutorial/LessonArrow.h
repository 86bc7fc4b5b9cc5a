#pragma once

#include "engine/scene/Node.h"

namespace game {

/// Hops over the place where the player should go. Disappears once he stands there, so as not to cover him and the
/// price.
class LessonArrow : public engine::Component {
 public:
  static void Describe(engine::Fields<LessonArrow>& fields) { fields.Add<&LessonArrow::_arrow>("arrow"); }
  void OnUpdate() override;

 private:
  engine::Ref<engine::Node> _arrow;
};

}  // namespace game
