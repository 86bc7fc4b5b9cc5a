/*
 * Emits particles, moves them and turns them into quads along the axes that it is given. `Play`
 * resets the clock, each `OnUpdate` moves the living particles and then emits new ones while the
 * system plays, and `Paint` only reads the result. Particles keep world positions, so they stay
 * behind when the node moves.
 */
#include "engine/effects/ParticleSystem.h"

#include <algorithm>

#include "engine/App.h"
#include "engine/scene/Node.h"

namespace engine {

namespace {

float Pick(vec2 range) { return App::Get().effectsRandom.Range(range.x, range.y); }

/// A direction within some degrees of another.
vec3 Spread(vec3 direction, float degrees) {
  Random& random = App::Get().effectsRandom;
  // Picking the height evenly, and not the angle, spreads the directions evenly: 0 degrees give 1,
  // straight ahead, 90 give half a sphere and 180 a whole one. Beyond 180 the cosine would rise
  // again.
  const float height = random.Range(std::cos(glm::radians(std::min(degrees, 180.0f))), 1.0f);
  const float around = random.Range(0.0f, 6.2832f), width = std::sqrt(1 - height * height);
  return LookRotation(direction) * vec3(width * std::cos(around), width * std::sin(around), height);
}

}  // namespace

void ParticleSystem::Describe(Fields<ParticleSystem>& fields) {
  using Self = ParticleSystem;
  fields.Add<&Self::delay>("delay").Add<&Self::burst>("burst").Add<&Self::rate>("rate");
  fields.Add<&Self::duration>("duration").Add<&Self::isLooping>("isLooping").Add<&Self::playsAtOnce>("playsAtOnce");
  fields.Add<&Self::endsItself>("endsItself").Add<&Self::radius>("radius").Add<&Self::direction>("direction");
  fields.Add<&Self::spread>("spread").Add<&Self::speed>("speed").Add<&Self::gravity>("gravity");
  fields.Add<&Self::drag>("drag").Add<&Self::look>("look");
  fields.Add<&Self::picture>("picture").Add<&Self::lifetime>("lifetime").Add<&Self::size>("size");
  fields.Add<&Self::sizeOverLife>("sizeOverLife").Add<&Self::opacityOverLife>("opacityOverLife");
  fields.Add<&Self::colors>("colors").Add<&Self::endColor>("endColor").Add<&Self::turn>("turn");
  fields.Add<&Self::spin>("spin");
}

void ParticleSystem::OnEnabled() {
  Effect::OnEnabled();
  if (picture.IsSet()) App::Get().assets.Load(picture);
  if (playsAtOnce) Play();
}

void ParticleSystem::OnDisabled() {
  Effect::OnDisabled();
  Stop();
  Clear();
}

void ParticleSystem::Play() {
  _time = -delay;
  // A steady stream starts with one particle owed, so the first appears when the delay ends and
  // not 1 / `rate` seconds later.
  _owed = rate > 0 ? 1 : 0;
  _isPlaying = true;
  _hasBurst = false;
}

void ParticleSystem::OnUpdate() {
  const float delta = App::Get().time.delta;
  Move(delta);
  if (_isPlaying) Emit(delta);
  if (!endsItself || IsAlive()) return;
  const auto below = GetNode().GetAllBelow<ParticleSystem>();
  // The node goes only when the systems below it have finished too, else their particles would
  // vanish early.
  if (std::ranges::none_of(below, &ParticleSystem::IsAlive)) Destroy(GetNode());
}

void ParticleSystem::Emit(float delta) {
  _time += delta;
  if (_time < 0) return;
  if (!std::exchange(_hasBurst, true)) {
    for (int i = 0; i < burst; ++i) Add();
  }
  // Fractions carry over to the next frame: at a rate of 30, 0.05 seconds add 1.5, so one particle
  // comes now and 0.5 stays owed.
  for (_owed += rate * delta; _owed >= 1; --_owed) Add();
  if (_time < duration) return;
  _isPlaying = isLooping;
  _hasBurst = false;
  // Keeps the overshoot, so that rounds don't drift: with a duration of 2, a time of 2.1 goes on
  // at 0.1. A looping system without a duration bursts in every update once its delay is over.
  _time = duration > 0 ? std::fmod(_time, duration) : 0;
}

void ParticleSystem::Add() {
  const Node& node = GetNode();
  const quat turned = node.Rotation();
  const float scale = node.Scale().x;
  Random& random = App::Get().effectsRandom;
  Particle particle;
  particle.position = node.Position() + turned * random.InUnitSphere() * radius * scale;
  particle.velocity = Spread(turned * direction, spread) * Pick(speed) * scale;
  particle.axis = Spread(kUp, 180);
  particle.age = 0;
  // Never zero, because `Draw` divides by it.
  particle.lifetime = std::max(Pick(lifetime), 0.01f);
  particle.size = Pick(size) * scale;
  particle.turn = Pick(turn);
  particle.spin = Pick(spin);
  if (!colors.empty()) particle.color = colors[random.Range(0, static_cast<int>(colors.size()))];
  _particles.push_back(particle);
}

void ParticleSystem::Move(float delta) {
  const float fall = gravity * delta * GetNode().Scale().x;
  // The exponential makes drag independent of the frame rate: two steps of 0.05 seconds slow a
  // particle as much as one of 0.1.
  const float kept = std::exp(-drag * delta);
  for (Particle& particle : _particles) {
    particle.age += delta;
    particle.velocity = particle.velocity * kept - kUp * fall;
    particle.position += particle.velocity * delta;
    particle.turn += particle.spin * delta;
  }
  // From here on each age is below its lifetime, so `Draw` works with a share below 1.
  std::erase_if(_particles, [](const Particle& particle) { return particle.age >= particle.lifetime; });
}

void ParticleSystem::Paint(const FacingPlane& facing, std::vector<Quad>& quads) const {
  const auto sprite = picture.IsSet() ? picture.Handle().Get() : nullptr;
  // `Draw` reads the sprite without a check for this look.
  if (look == ParticleLook::Picture && !sprite) return;
  for (const Particle& particle : _particles) quads.push_back(Draw(particle, facing, sprite.get()));
}

Quad ParticleSystem::Draw(const Particle& particle, const FacingPlane& facing, const Sprite* sprite) const {
  const float share = particle.age / particle.lifetime;
  const float size = particle.size * (sizeOverLife.IsEmpty() ? 1 : sizeOverLife.At(share));
  const float angle = glm::radians(particle.turn);

  vec3 right = facing.right * std::cos(angle) + facing.up * std::sin(angle);
  vec3 up = facing.up * std::cos(angle) - facing.right * std::sin(angle);
  if (look == ParticleLook::Paper) {
    const quat tumble = glm::angleAxis(angle, particle.axis);
    right = tumble * facing.right;
    up = tumble * facing.up * 0.6f;
  }

  Quad quad;
  quad.right = right * size;
  quad.up = up * size;
  // Half of both sides back from the position, so that the particle turns and grows around its
  // middle.
  quad.corner = particle.position - (quad.right + quad.up) * 0.5f;
  quad.size = {1, 1};
  quad.top = endColor ? Mix(particle.color, *endColor, share) : particle.color;
  // Without a curve, opacity stays full for three quarters of the life and then falls evenly: a
  // share of 0.9 gives 0.4.
  quad.top.a *= opacityOverLife.IsEmpty() ? std::min((1 - share) * 4, 1.0f) : opacityOverLife.At(share);
  quad.bottom = quad.top;
  if (look == ParticleLook::Picture) {
    quad.kind = Quad::Kind::Picture;
    quad.texture = sprite->texture;
    quad.area = sprite->area;
  } else {
    // The quad's size is 1 by 1, so a radius of 0.5 makes it round.
    quad.radius = look == ParticleLook::Paper ? 0.08f : 0.5f;
    quad.softness = look == ParticleLook::Puff ? 0.28f : 0;
  }
  return quad;
}

// Systems that already play start over, and their living particles stay.
void PlayParticles(const Node& effect) {
  for (ParticleSystem* system : effect.GetAllBelow<ParticleSystem>()) system->Play();
}

}  // namespace engine
