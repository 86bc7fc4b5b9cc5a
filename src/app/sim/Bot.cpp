#include "app/sim/Bot.h"

#include <algorithm>

#include "engine/App.h"
#include "engine/base/Log.h"
#include "engine/camera/Camera.h"
#include "engine/input/Pointer.h"
#include "engine/nav/Navigation.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Scene.h"

namespace sim {

using namespace engine;

namespace {

constexpr float kNear = 0.35f;
constexpr float kStandingStill = 0.001f;
constexpr int kPatientPresses = 60;
constexpr double kLongestWalk = 20, kLongestStay = 12;  // seconds

int StepsIn(double seconds) { return static_cast<int>(std::lround(seconds / App::Get().time.unscaledDelta)); }

vec2 RestingPlace() {
  const Renderer& screen = App::Get().renderer;
  return {screen.Width() * 0.5f, screen.Height() * 0.25f};
}

/// The direction in which the camera looks: dragging the thumb upwards makes the player walk there.
float CameraYaw() {
  const Camera* camera = App::Get().scenes.FindAnywhere<Camera>();
  const vec3 forward = camera ? camera->GetNode().Forward() : kForward;
  return std::atan2(forward.x, forward.z);
}

}  // namespace

void Bot::Play() {
  if (!_character) {
    _character = App::Get().scenes.FindAnywhere<CharacterController>();
    _patience = 0;  // in another hotel the bot forgets its last plan
  }
  if (!_character || _mind.hesitates() || HandleButton() || IsAboveHotels()) return LetGo();
  const vec3 place = _character->GetNode().Position();
  const float step = glm::distance(place, _place);
  if (step < 1) _walked += step;  // a longer step is a change of hotel
  _stuck = _isTouching && step < kStandingStill ? _stuck + 1 : 0;
  _place = place;

  if (_patience == 1 && _chore) _givenUp.push_back(_chore->place);  // the chore took too long
  const bool isDone = _chore && !_chore->isOpen();
  if (isDone && !_givenUp.empty()) _givenUp.erase(_givenUp.begin());  // its oldest entry gets another chance
  if (--_patience <= 0 || _stuck > StepsIn(0.5) || isDone) Plan(place);
  Walk(place);
}

void Bot::Plan(vec3 from) {
  LetGo();
  _stuck = 0;
  _way.clear();
  _chore = _mind.chooseChore(from, _givenUp);
  if (!_chore) _givenUp.clear();
  _patience = StepsIn(_chore ? kLongestWalk : 0.5);
  if (!_chore) return;
  const Navigation& navigation = App::Get().navigation;
  const auto onFloor = [&navigation](vec3 point) { return navigation.FindNear(point, 2).value_or(point); };
  _way = navigation.FindPath(onFloor(from), onFloor(_chore->place));
  std::ranges::reverse(_way);
  if (_mind.detour > 0) Stray(from);
}

/// Adds a detour: a point near the middle of the first stretch.
void Bot::Stray(vec3 from) {
  if (_way.empty()) return;
  const vec3 middle = (from + _way.back()) / 2.0f;
  const vec2 aside = App::Get().effectsRandom.InUnitCircle() * _mind.detour;
  const auto point = App::Get().navigation.FindNear(middle + vec3(aside.x, 0, aside.y), 0.3f);
  if (point && distance(from, *point) > 2 * kNear) _way.push_back(*point);
}

void Bot::Walk(vec3 from) {
  const bool wasOnTheWay = !_way.empty();
  while (!_way.empty() && glm::distance(vec2(_way.back().x, _way.back().z), vec2(from.x, from.z)) < kNear) {
    _way.pop_back();
  }
  if (!_way.empty()) return SteerTowards(_way.back() - from);
  if (wasOnTheWay) _patience = StepsIn(kLongestStay);
  LetGo();
}

void Bot::SteerTowards(vec3 way) {
  if (!std::exchange(_isTouching, true)) {
    return App::Get().pointer.Push({Pointer::Event::Kind::Down, RestingPlace()});  // the drag begins in the next step
  }
  const float angle = std::atan2(way.x, way.z) - CameraYaw();
  App::Get().pointer.Push(
      {Pointer::Event::Kind::Move, RestingPlace() + 90.0f * vec2(std::sin(angle), std::cos(angle))});
}

/// Reads for a moment, then presses something.
bool Bot::HandleButton() {
  const auto store = FindStoreButton();
  const auto button = store ? store : _mind.findButton();
  if (!button) return false;
  if (--_popupPause > 0) return true;
  _popupPause = StepsIn(1);
  _vainPresses = std::exchange(_pressed, *button) == *button ? _vainPresses + 1 : 0;
  if (_vainPresses == kPatientPresses)
    LogError("A minute of presses at {:.0f}, {:.0f} changed nothing", button->x, button->y);
  App::Get().pointer.Push({Pointer::Event::Kind::Down, *button});
  App::Get().pointer.Push({Pointer::Event::Kind::Up, *button});
  return true;
}

void Bot::LetGo() {
  if (std::exchange(_isTouching, false)) {
    App::Get().pointer.Push({Pointer::Event::Kind::Up, App::Get().pointer.Position()});
  }
}

}  // namespace sim
