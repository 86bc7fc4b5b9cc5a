#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

namespace engine {

#define ENGINE_SHAPES(X) X(Box, 0) X(Sphere, 1) X(Capsule, 2)
ENGINE_ENUM(Shape, ENGINE_SHAPES)

/// A volume that notices others, or (solid) a wall that the character slides along and guests walk around.
///
/// Two colliders meet when the table of layers says so. Both nodes' components then get OnTriggerEnter, OnTriggerStay in
/// each physics step, and OnTriggerExit, each handed the other collider; never inside the call that caused it, but in the
/// next trigger pass. Switching a collider on while it overlaps is an enter; switching it off, shrinking it, moving it
/// away or destroying it is an exit on both sides.
class Collider : public Component {
 public:
  Shape shape = Shape::Box;
  vec3 center{0};
  vec3 size{1};        // box
  float radius = 0.5f;  // sphere, capsule
  float height = 1.8f;  // capsule, upright, with its round ends
  std::string layer = "Default";
  bool isSolid = false;

  void OnEnabled() override;
  void OnDisabled() override;
  static void Describe(Fields<Collider>& fields);

  /// The box around the shape in the world.
  Bounds WorldBounds() const;
  bool ContainsPoint(vec3 worldPoint) const;
};

/// The upright capsule of somebody who walks: slides along solid colliders, falls to the floor at height 0.
class CharacterController : public Component {
 public:
  float radius = 0.35f;
  float height = 1.8f;

  static void Describe(Fields<CharacterController>& fields);

  /// Moves by this much as far as walls allow. Moves under a thousandth of a unit are ignored.
  void Move(vec3 way);
  bool IsGrounded() const { return _isGrounded; }
  /// What the last move really covered, per second; exactly zero while standing.
  vec3 Velocity() const { return _velocity; }

 private:
  vec3 _velocity{0};
  bool _isGrounded = true;
};

struct RayHit {
  Ref<Collider> collider;
  vec3 point;
  float distance;
};

class Physics {
 public:
  Physics();
  ~Physics();

  /// Declares who meets whom; both directions. Unknown names are declared by their first use.
  void LetMeet(std::string_view layer, std::string_view other);

  /// One fixed step: finds who touches whom and raises exits, enters and stays, in the order of the colliders' creation.
  void Step();
  /// The exits of everything that dies in this frame.
  void ReleaseDying(const std::vector<Component*>& dying);

  /// Nearest first.
  std::vector<RayHit> CastRay(vec3 from, vec3 direction, std::string_view layer, float length = 1e6f) const;
  /// Solid colliders near a point: for character controllers and for the navigation mesh.
  void ForEachSolid(const Bounds& area, const std::function<void(const Collider&)>& visit) const;

 private:
  friend class Collider;
  struct Data;
  std::unique_ptr<Data> _data;
};

}  // namespace engine
