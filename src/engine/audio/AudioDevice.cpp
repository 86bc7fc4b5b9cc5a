/*
 * Keeps the time of playing sources and works out how loud each is on the left and right. Step
 * moves the sources on and drops the finished ones; LoudnessOf serves derived devices that make
 * the sound.
 */
#include "engine/audio/AudioDevice.h"

#include <algorithm>

#include "engine/audio/AudioSource.h"
#include "engine/camera/Camera.h"
#include "engine/scene/Node.h"

namespace engine {

namespace {

/// The point of the ground in the middle of the camera's view.
vec3 ViewedGround(const Node& camera) {
  const vec3 from = camera.Position(), forward = camera.Forward();
  // From a height of 10 with forward.y = -0.5 this goes 20 along the view. A level or upward view
  // has no such point, so the camera's own place is used.
  return forward.y < -0.01f ? from - forward * (from.y / forward.y) : from;
}

}  // namespace

void AudioDevice::Step(float delta) {
  for (AudioSource* source : _playing) source->_played += delta * source->pitch;
  std::erase_if(_playing, [](AudioSource* source) {
    // Set here directly, since Stop would change the list during the walk.
    source->_isPlaying = source->isLooping || source->_played < source->clip->seconds;
    return !source->_isPlaying;
  });
}

AudioDevice::Loudness AudioDevice::LoudnessOf(const AudioSource& source) {
  const Camera* camera = source.isPositional ? WorldCamera() : nullptr;
  if (!camera) return {source.volume, source.volume};
  const vec3 way = source.GetNode().Position() - ViewedGround(camera->GetNode());
  const float distance = glm::length(way);
  const float share = source.maxDistance > 0 ? std::min(distance / source.maxDistance, 1.0f) : 1;
  const float volume = source.volume * (source.rollOff.IsEmpty() ? 1 - share : source.rollOff.At(share));
  const float narrowness = 1 - std::clamp(source.spread / 360, 0.0f, 1.0f);
  // At half of maxDistance straight to the right, with spread 0, side is 0.5: the left gets half
  // of the right.
  const float side = distance > 0 ? glm::dot(way, camera->GetNode().Right()) / distance * share * narrowness : 0;
  return {volume * std::min(1 - side, 1.0f), volume * std::min(1 + side, 1.0f)};
}

}  // namespace engine
