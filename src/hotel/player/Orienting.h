#pragma once

#include "engine/data/Fields.h"
#include "engine/scene/Node.h"

namespace game {

/// Keeps its node turned to something.
class LookAt : public engine::Component {
 public:
  engine::Ref<engine::Node> target;

  static void Describe(engine::Fields<LookAt>& fields) { fields.Add<&LookAt::target>("target"); }
  void OnUpdate() override;
};

/// Keeps its node facing the opposite way to its target, as a sign faces the camera. With `isInverse` both face the
/// same way.
class FollowDirection : public engine::Component {
 public:
  engine::Ref<engine::Node> target;
  int framesToSkip = 4;
  bool isInverse = false;

  static void Describe(engine::Fields<FollowDirection>& fields);
  void OnUpdate() override;

 private:
  int _framesCount = 0;
};

/// Makes a node face the opposite way to `target` from now on. With `isInverse` both face the same way.
void AddFollowing(engine::Node& node, engine::Ref<engine::Node> target, bool isInverse);

}  // namespace game
