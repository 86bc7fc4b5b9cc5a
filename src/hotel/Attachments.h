#pragma once

namespace engine {
class Node;
}

/// Components that keep a node turned to something, given and taken by code.
namespace game {

/// Turns the node at once and from then on against the way the target faces, or with it (`inverse`).
void AddFollowing(engine::Node& node, engine::Node& target, bool inverse);
void RemoveFollowing(engine::Node& node);
void AddLookAt(engine::Node& node, engine::Node& target);
void RemoveLookAt(engine::Node& node);

}  // namespace game
