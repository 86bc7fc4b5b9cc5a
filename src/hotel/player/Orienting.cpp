/*
 * Turns nodes relative to a target, either on every update or only now and then and when the
 * deviation is noticeable.
 */
#include "hotel/player/Orienting.h"

namespace game {

void LookAt::OnUpdate() {
  if (target) GetNode().LookAt(target->Position());
}

void FollowDirection::Describe(engine::Fields<FollowDirection>& fields) {
  fields.Add<&FollowDirection::target>("target")
      .Add<&FollowDirection::framesToSkip>("_framesToSkip")
      .Add<&FollowDirection::isInverse>("isInverse");
}

void FollowDirection::OnUpdate() {
  // With 4 frames to skip, the counter passes 0 to 3 and the fifth update does the work.
  if (!target || _framesCount++ < framesToSkip) return;
  _framesCount = 0;
  const engine::vec3 wanted = target->Forward() * (isInverse ? 1.0f : -1.0f);
  // Deviations under about 11 degrees (cosine 0.98) are left alone.
  if (glm::dot(GetNode().Forward(), wanted) < 0.98f) GetNode().SetForward(wanted);
}

void AddFollowing(engine::Node& node, engine::Ref<engine::Node> target, bool isInverse) {
  auto& follower = node.Add<FollowDirection>();
  follower.target = target;
  follower.isInverse = isInverse;
  // Turned at once, since the first update that acts comes later.
  if (target) node.SetForward(target->Forward() * (isInverse ? 1.0f : -1.0f));
}

}  // namespace game
