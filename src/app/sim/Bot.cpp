#include "app/sim/Bot.h"

#include <algorithm>

#include "engine/App.h"
#include "engine/camera/Camera.h"
#include "engine/input/Pointer.h"
#include "engine/nav/Navigation.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Scene.h"

namespace sim {

using namespace engine;

namespace {

constexpr float kNear = 0.5f;
constexpr float kStandingStill = 0.001f;

vec2 RestingPlace() {
  const Renderer& screen = App::Get().renderer;
  return {screen.Width() * 0.5f, screen.Height() * 0.25f};
}

/// Up on the screen is where the camera looks.
float CameraYaw() {
  const Camera* camera = App::Get().scenes.FindAnywhere<Camera>();
  const vec3 forward = camera ? camera->GetNode().Forward() : kForward;
  return std::atan2(forward.x, forward.z);
}

}  // namespace

void Bot::Play() {
  if (!_character) _character = App::Get().scenes.FindAnywhere<CharacterController>();
  if (!_character) return LetGo();
  const vec3 place = _character->GetNode().Position();
  const float step = _patience > 0 ? glm::distance(place, _place) : 0;
  _place = place;
  _walked += step;
  _stuck = _isTouching && step < kStandingStill ? _stuck + 1 : 0;
  if (_stuck > 30) {  // something else took the finger, or a wall is in the way
    _stuck = 0;
    _patience = 0;
    return LetGo();
  }

  while (!_way.empty() && glm::distance(vec2(_way.back().x, _way.back().z), vec2(place.x, place.z)) < kNear) {
    _way.pop_back();
    if (_way.empty()) _pause = _random.Range(10, 90);
  }
  if (_pause > 0) {
    --_pause;
    return LetGo();
  }
  if (_way.empty() || --_patience <= 0) ChooseGoal(place);
  if (!_way.empty()) SteerTowards(_way.back() - place);
}

void Bot::ChooseGoal(vec3 from) {
  _patience = 600;
  const vec3 wish = from + vec3(_random.Range(-12.0f, 12.0f), 0, _random.Range(-12.0f, 12.0f));
  const Navigation& navigation = App::Get().navigation;
  const auto goal = navigation.FindNear(wish, 12);
  _way = navigation.FindPath(from, goal.value_or(from));
  std::ranges::reverse(_way);
}

void Bot::SteerTowards(vec3 way) {
  if (!std::exchange(_isTouching, true)) {
    return App::Get().pointer.Push({Pointer::Event::Kind::Down, RestingPlace()});  // no finger drags as it lands
  }
  const float angle = std::atan2(way.x, way.z) - CameraYaw();
  App::Get().pointer.Push(
      {Pointer::Event::Kind::Move, RestingPlace() + 90.0f * vec2(std::sin(angle), std::cos(angle))});
}

void Bot::LetGo() {
  if (std::exchange(_isTouching, false)) {
    App::Get().pointer.Push({Pointer::Event::Kind::Up, App::Get().pointer.Position()});
  }
}

}  // namespace sim
