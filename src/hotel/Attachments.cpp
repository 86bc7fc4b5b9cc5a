/*
 * Gives a node an orienting component with its target, or destroys that component if the node has
 * one.
 */
#include "hotel/Attachments.h"

#include "hotel/player/Orienting.h"

namespace game {

namespace {

template <class T>
void Remove(engine::Node& node) {
  if (T* component = node.Get<T>()) Destroy(*component);
}

}  // namespace

void AddFollowing(engine::Node& node, engine::Node& target, bool inverse) {
  auto& following = node.Add<FollowDirection>();
  following.target = target;
  following.isInverse = inverse;
  // With `inverse` false the factor is -1, so a target that faces (0, 0, 1) turns the node to (0,
  // 0, -1).
  node.SetForward(target.Forward() * (inverse ? 1.0f : -1.0f));
}

void RemoveFollowing(engine::Node& node) { Remove<FollowDirection>(node); }

void AddLookAt(engine::Node& node, engine::Node& target) { node.Add<game::LookAt>().target = target; }

void RemoveLookAt(engine::Node& node) { Remove<game::LookAt>(node); }

}  // namespace game
