#pragma once

#include <optional>
#include <vector>

#include "engine/assets/Assets.h"
#include "engine/data/Fields.h"
#include "engine/effects/Effect.h"
#include "engine/tween/Ease.h"

namespace engine {

/// Dot: a disc. Puff: a disc with a soft edge. Paper: a leaf that tumbles. Picture: a sprite.
#define ENGINE_PARTICLE_LOOKS(X) X(Dot, 0) X(Puff, 1) X(Paper, 2) X(Picture, 3)
ENGINE_ENUM(ParticleLook, ENGINE_PARTICLE_LOOKS)

/// Throws out small things that fly, fade and vanish. Lengths scale with its node; pairs are ranges from which each
/// particle takes its own value.
class ParticleSystem : public Effect {
 public:
  // How many, and when
  float delay = 0;
  int burst = 0;       // at the beginning of each round
  float rate = 0;      // particles a second, as long as a round lasts
  float duration = 0;  // of a round
  bool isLooping = false;
  bool playsAtOnce = true;
  bool endsItself = false;  // destroys its node when this and all systems below have ended

  // Where to
  float radius = 0;         // particles begin within this distance of the node
  vec3 direction{0, 1, 0};  // in the node's own axes
  float spread = 30;        // degrees away from `direction`; 180 for all sides
  vec2 speed{1, 2};
  float gravity = 0;  // downwards, in units per second squared
  float drag = 0;     // the speed falls to exp(-drag) of itself in a second

  // What it looks like
  ParticleLook look = ParticleLook::Dot;
  SpriteRef picture;
  vec2 lifetime{0.5f, 0.8f};
  vec2 size{0.1f, 0.2f};
  Curve sizeOverLife;         // factor over the particle's lifetime; none: constant
  Curve opacityOverLife;      // none: fades at the end
  std::vector<Color> colors;  // each particle takes one
  std::optional<Color> endColor;
  vec2 turn{0, 0};  // degrees at the beginning
  vec2 spin{0, 0};  // degrees a second

  static void Describe(Fields<ParticleSystem>& fields);
  void OnEnabled() override;
  void OnDisabled() override;
  void OnUpdate() override;
  void Paint(const FacingPlane& facing, std::vector<Quad>& quads) const override;

  /// Starts from the beginning; particles that still fly go on.
  void Play();
  /// Throws out no more particles.
  void Stop() { _isPlaying = false; }
  void Clear() { _particles.clear(); }
  bool IsAlive() const { return _isPlaying || !_particles.empty(); }
  int Count() const { return static_cast<int>(_particles.size()); }

 private:
  struct Particle {
    vec3 position, velocity;
    vec3 axis;  // around which paper tumbles
    float age, lifetime, size, turn, spin;
    Color color;
  };

  void Emit(float delta);
  void Add();
  void Move(float delta);
  Quad Draw(const Particle& particle, const FacingPlane& facing, const Sprite* sprite) const;

  std::vector<Particle> _particles;
  float _time = 0;
  float _owed = 0;  // fractions of particles that `rate` still has to make
  bool _isPlaying = false;
  bool _hasBurst = false;
};

/// Plays all the systems that an effect is made of.
void PlayParticles(const Node& effect);

}  // namespace engine
