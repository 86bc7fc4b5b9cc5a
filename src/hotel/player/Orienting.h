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

/// Keeps its node turned against the way its target faces, as a sign does with the camera; inverse: the same way.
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

/// Turns a node to face against the way that another faces (inverse: the same way), now and from now on.
void AddFollowing(engine::Node& node, engine::Ref<engine::Node> target, bool isInverse);

}  // namespace game
