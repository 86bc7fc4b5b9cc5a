#pragma once

#include "engine/scene/Node.h"

namespace game {

/// Hops over the place where the player shall go. Once he stands there it leaves him and the price in sight.
class LessonArrow : public engine::Component {
 public:
  static void Describe(engine::Fields<LessonArrow>& fields) { fields.Add<&LessonArrow::_arrow>("arrow"); }
  void OnUpdate() override;

 private:
  engine::Ref<engine::Node> _arrow;
};

}  // namespace game
