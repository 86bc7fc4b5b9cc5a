#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

namespace engine {

struct Volume;

#define ENGINE_SHAPES(X) X(Box, 0) X(Sphere, 1) X(Capsule, 2)
ENGINE_ENUM(Shape, ENGINE_SHAPES)

/// A volume that notices others, or (solid) a wall that the character slides along and guests walk around.
///
/// Two colliders meet when the table of layers says so. Both nodes' components then get OnTriggerEnter, OnTriggerStay
/// in each physics step, and OnTriggerExit, each handed the other collider; never inside the call that caused it, but
/// in the next trigger pass. Switching a collider on while it overlaps is an enter; switching it off, shrinking it,
/// moving it away or destroying it is an exit on both sides.
class Collider : public Component {
 public:
  Shape shape = Shape::Box;
  vec3 center{0};
  vec3 size{1};                   // box
  float radius = 0.5f;            // sphere, capsule
  float height = 1.8f;            // capsule, upright, with its round ends
  std::string layer = "Default";  // read when it is switched on
  bool isSolid = false;

  void OnEnabled() override;
  void OnDisabled() override;
  void OnMoved() override;
  static void Describe(Fields<Collider>& fields);

  /// Takes notice of a form that was changed after the step in which it was switched on.
  void Refit() { OnMoved(); }
  /// The box around the shape in the world.
  Bounds WorldBounds() const;

 private:
  friend class Physics;
  int _slot = -1;  // in the list of the physics, while switched on
};

/// The upright body of somebody who walks: slides along solid colliders and stands on the floor at height 0.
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

/// Something thrown: flies on, falls, and comes to rest on the floor. Walls hold it back.
class ThrownBody : public Component {
 public:
  float radius = 0.15f;
  float restHeight = 0;  // of the node above the floor

  static void Describe(Fields<ThrownBody>& fields);
  void OnFixedUpdate() override;

  void Throw(vec3 velocity);
  /// Leaves it where it is.
  void Stop() { _isFlying = false; }
  bool IsFlying() const { return _isFlying; }

 private:
  vec3 _velocity{0};
  bool _isFlying = false;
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

  /// One fixed step: finds who touches whom and raises exits, enters and stays, always in the same order.
  void Step();
  /// The exits of everything that dies in this frame.
  void ReleaseDying(const std::vector<Component*>& dying);

  /// Nearest first.
  std::vector<RayHit> CastRay(vec3 from, vec3 direction, std::string_view layer, float length = 1e6f) const;
  /// Where an upright round body gets to that goes from a place on this way, sliding along solid colliders.
  vec3 Slide(vec3 from, vec3 way, float radius, float height) const;
  void ForEachSolid(const std::function<void(const Volume&)>& visit) const;

 private:
  friend class Collider;
  struct Data;
  std::unique_ptr<Data> _data;
};

void RegisterPhysicsTypes();

}  // namespace engine
