/*
 * Seats a rider on the vehicle and plays the driving sound while it moves. AddCharacter starts the
 * tracking, and OnUpdate then compares the position with that of the last frame and lets
 * SetDrivingSound start or stop the sound.
 */
#include "hotel/player/CharacterTransport.h"

#include "core/Geometry.h"
#include "core/ServiceLocator.h"
#include "engine/App.h"
#include "ui/SoundService.h"

namespace game {

namespace {

constexpr float kSlowest = 0.5f;  // metres a second; a slower vehicle counts as standing
// seconds that the driving sound goes on after a stop, so that a short turn on the spot doesn't interrupt it
constexpr float kRollsOnFor = 0.2f;

}  // namespace

void CharacterTransport::Describe(engine::Fields<CharacterTransport>& fields) {
  using T = CharacterTransport;
  fields.Add<&T::charRoot>("charRoot").Add<&T::goods>("goods").Add<&T::held>("held");
  fields.Add<&T::transportAnimator>("transportAnimator");
  fields.Add<&T::playerController>("playerController").Add<&T::sound>("sound").Add<&T::pitch>("pitch");
}

void CharacterTransport::AddCharacter(engine::Node& character) {
  character.SetParent(charRoot.Get());
  Reset(character);
  if (held) held->SetActive(true);
  _hasRider = true;
  // Nothing is tracked without a rider, so the position is taken afresh; an old one would make the
  // first frame look like a drive.
  _lastPosition = GetNode().Position();
  // Starts at the limit, so the vehicle stays silent until it first moves.
  _quietFor = kRollsOnFor;
}

void CharacterTransport::OnUpdate() {
  if (!_hasRider) return;
  const float delta = engine::App::Get().time.delta;
  const engine::vec3 position = GetNode().Position();
  // The limit grows with the frame time: at 0.02 s a frame, the vehicle must cover more than 0.01
  // m.
  const bool isMoving = glm::distance(position, std::exchange(_lastPosition, position)) > kSlowest * delta;
  _quietFor = isMoving ? 0 : _quietFor + delta;
  SetDrivingSound(_quietFor < kRollsOnFor);
}

void CharacterTransport::OnDisabled() {
  // OnUpdate doesn't run while this is disabled, so the sound has to be ended here.
  SetDrivingSound(false);
  ticking.Set(false);
}

void CharacterTransport::SetDrivingSound(bool isDriving) {
  auto* sounds = ServiceLocator<SoundService>::Get();
  // `_driving` serves as the state too, which lets OnUpdate call this each frame without starting
  // the sound twice.
  if (!sounds || isDriving == static_cast<bool>(_driving)) return;
  if (!isDriving) return sounds->Stop(std::exchange(_driving, nullptr).Get());
  _driving = sounds->Play(sound);
  if (_driving) _driving->GetNode().Need<engine::AudioSource>().pitch = pitch;
}

}  // namespace game
