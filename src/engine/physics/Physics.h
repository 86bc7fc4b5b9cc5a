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

/// A volume that notices other colliders. A solid one is also a wall: the character slides along it, and navigation
/// agents walk around it.
///
/// Which layers notice each other is set by `Physics::LetMeet`. When two colliders overlap, the components of both
/// nodes get OnTriggerEnter, then OnTriggerStay in each physics step, and at last OnTriggerExit, each with the other
/// collider. These calls never come during the call that caused them, but in the next physics step, or at the end
/// of the frame for colliders that are destroyed. Switching a collider on while it overlaps is an enter; switching it
/// off, shrinking it, moving it away or destroying it is an exit on both sides.
class Collider : public Component {
 public:
  Shape shape = Shape::Box;
  vec3 center{0};
  vec3 size{1};                   // box
  float radius = 0.5f;            // sphere, capsule
  float height = 1.8f;            // capsule, upright, with its round ends
  std::string layer = "Default";  // triggers read it once, after the collider is switched on
  bool isSolid = false;

  void OnEnabled() override;
  void OnDisabled() override;
  void OnMoved() override;
  static void Describe(Fields<Collider>& fields);

  /// Call it after changing the shape of a collider that is switched on already.
  void Refit() { OnMoved(); }
  /// The box around the shape in the world.
  Bounds WorldBounds() const;

 private:
  friend class Physics;
  int _slot = -1;  // index in `Physics::Data::bodies`, while switched on
};

/// The upright body of somebody who walks: slides along solid colliders and stands on the floor at height 0.
class CharacterController : public Component {
 public:
  float radius = 0.35f;
  float height = 1.8f;

  static void Describe(Fields<CharacterController>& fields);

  /// Moves by this much as far as walls allow. Moves shorter than a millimetre are ignored.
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

  /// Lets the colliders of two layers meet, in both directions. Unknown layers are declared by their first use.
  void LetMeet(std::string_view layer, std::string_view other);

  /// One fixed step: finds which colliders touch, and raises exits, enters and stays, always in the same order.
  void Step();
  /// Raises the trigger exits of everything that is destroyed in this frame.
  void ReleaseDying(const std::vector<Component*>& dying);

  /// Nearest first.
  std::vector<RayHit> CastRay(vec3 from, vec3 direction, std::string_view layer, float length = 1e6f) const;
  /// Where an upright cylinder ends up when it moves by `way` and slides along solid colliders.
  vec3 Slide(vec3 from, vec3 way, float radius, float height) const;
  void ForEachSolid(const std::function<void(const Volume&)>& visit) const;

 private:
  friend class Collider;
  struct Data;
  std::unique_ptr<Data> _data;
};

void RegisterPhysicsTypes();

}  // namespace engine
