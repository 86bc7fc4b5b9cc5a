/*
 * Moves a creature along the corners of its way, fills and drains the bar of a catch, and shrinks
 * it away once it is caught. `Begin` comes first, since without a way of two points `OnUpdate`
 * returns at once. After that each frame moves the creature, while the hunt steers the catch
 * through `SetBeingCaught` and `Catch`. Both sides share `_progress`: `Catch` raises it,
 * `OnUpdate` lowers it after the player has let go, and at 1 the creature is caught.
 */
#include "features/live_events/hunt/Creature.h"

#include <algorithm>

#include "core/ServiceLocator.h"
#include "engine/App.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Slider.h"
#include "engine/ui/WorldAnchor.h"
#include "hotel/upgrades/InteractionWithZone.h"
#include "ui/PopIn.h"
#include "ui/SoundService.h"
#include "ui/UIController.h"

namespace game::live_events {

namespace {

constexpr float kFleeing = 1.4f;  // times as quick while it is being caught
constexpr float kTurning = 420;   // degrees a second
constexpr float kDraining = 3;    // full bars a second, once the player has lost the creature
constexpr float kBubbleSeconds = 2;
constexpr float kRingHeight = 0.04f;  // metres above the floor, to clear carpets

/// The layer of the interface for signs that follow things in the world; it lies below the HUD.
engine::Node* Layer() {
  const auto* interface = ServiceLocator<UIController>::Get();
  return interface ? interface->PopupManager().BotsSlidersParent().Get() : nullptr;
}

engine::vec3 OnGround(engine::vec2 point, float height = 0) { return {point.x, height, point.y}; }

bool IsPlayer(const engine::Collider& other) {
  const auto* person = other.GetNode().Get<InteractionWithZone>();
  return person && person->IsPlayer();
}

}  // namespace

void RunningCreature::Describe(engine::Fields<RunningCreature>& fields) {
  using T = RunningCreature;
  fields.Add<&T::_speed>("speed").Add<&T::_body>("body").Add<&T::_animator>("animator");
  fields.Add<&T::_ring>("ring").Add<&T::_barPrefab>("bar").Add<&T::_missingTool>("missingTool");
}

/// Puts the creature somewhere on its way: `share` of the corners lie behind it.
void RunningCreature::Begin(const Creature& look, const game::live_events::Way& way, float share) {
  _look = look;
  _way = way;
  _body->SetModel(look.model);
  _animator->SetController(look.clip);
  const auto last = way.points.size() - 1;
  // Keeps a corner ahead, so the way needs two points or more. With five points `last` is 4: a
  // share of 0.5 starts at corner 2 and heads for 3, and a share of 1 is held at corner 3 and
  // heads for 4.
  const auto at = std::min(static_cast<std::size_t>(share * static_cast<float>(last)), last - 1);
  _next = at + 1;
  GetNode().SetPosition(OnGround(way.points[at], look.height));
  // Undoes the height of the creature: at a height of 1.5 the ring hangs 1.46 below it, which is
  // 0.04 above the floor.
  _ring->SetLocalPosition({0, kRingHeight - look.height, 0});
  GetNode().SetForward(OnGround(way.points[_next] - way.points[at]));
  GetNode().SetLocalScale(0.0f);
  engine::ScaleTo(GetNode(), 1, 0.4f).With(engine::Ease::OutBack);
}

void RunningCreature::OnUpdate() {
  const float delta = engine::App::Get().time.delta;
  if (_isCaught || _way.points.size() < 2) return;
  Run(_speed * delta * (_isBeingCaught ? kFleeing : 1));
  if (!_isBeingCaught && _progress > 0) {
    _progress = std::max(_progress - kDraining * delta, 0.0f);
    ShowBar();
  }
  FollowSound();
}

// Spends the metres leg by leg, so that a long frame rounds a corner instead of overshooting it:
// with 0.5 to run and 0.2 left to the corner, it goes 0.3 into the next leg.
void RunningCreature::Run(float metres) {
  engine::vec3 place = GetNode().Position();
  engine::vec3 ahead = OnGround(_way.points[_next], _look.height) - place;
  while (metres > 0) {
    const float left = glm::length(ahead);
    if (left > metres) {
      place += ahead * (metres / left);
      break;
    }
    place += ahead;
    metres -= left;
    const int last = static_cast<int>(_way.points.size()) - 1;
    // Turns round at both ends: with four points, `_next` goes 1, 2, 3, 2, 1, 0, 1.
    if (_next == 0 || static_cast<int>(_next) == last) _step = _next == 0 ? 1 : -1;
    _next = static_cast<std::size_t>(static_cast<int>(_next) + _step);
    ahead = OnGround(_way.points[_next], _look.height) - place;
    // Corners on the same spot use up no metres, so the loop might never end; the rest of this
    // frame's run is dropped instead.
    if (glm::length(ahead) < 1e-3f) break;
  }
  GetNode().SetPosition(place);
  GetNode().TurnTowards(ahead, kTurning * engine::App::Get().time.delta);
}

/// A creature is heard only while it is on the screen or just beside it.
void RunningCreature::FollowSound() {
  auto* sounds = ServiceLocator<SoundService>::Get();
  if (!sounds || _look.moving == SoundType::None || !sounds->HotelCamera) return;
  const engine::vec3 seen = sounds->HotelCamera->WorldToViewport(GetNode().Position());
  // The middle of the screen is 0.5, so this accepts -0.1 to 1.1 on both axes.
  const bool isNear = std::abs(seen.x - 0.5f) < 0.6f && std::abs(seen.y - 0.5f) < 0.6f;
  if (isNear == static_cast<bool>(_sound)) return;
  if (isNear) {
    _sound = sounds->Play(_look.moving);
  } else {
    sounds->Stop(std::exchange(_sound, nullptr).Get());
  }
}

// The bar and the bubble hang in the interface layer and not below the creature, so they must be
// removed by hand. `BeCaught` calls this too, to clear them before the creature has shrunk; the
// exchanges make a second call harmless.
void RunningCreature::OnDisabled() {
  for (const auto& sign : {std::exchange(_bar, nullptr), std::exchange(_bubble, nullptr)}) {
    if (sign) engine::Destroy(*sign);
  }
  auto* sounds = ServiceLocator<SoundService>::Get();
  if (sounds && _sound) sounds->Stop(std::exchange(_sound, nullptr).Get());
}

void RunningCreature::OnTriggerEnter(engine::Collider& other) { _isInReach = _isInReach || IsPlayer(other); }
void RunningCreature::OnTriggerExit(engine::Collider& other) { _isInReach = _isInReach && !IsPlayer(other); }

// --- Being caught ---

void RunningCreature::SetBeingCaught(bool isBeingCaught) {
  // After a catch `Hunt::Chase` still lets go of the creature; the first test then leaves the
  // animation of its leaving untouched.
  if (_isCaught || std::exchange(_isBeingCaught, isBeingCaught) == isBeingCaught) return;
  if (isBeingCaught) _progress = 0;  // each attempt starts from zero
  _animator->SetBool("BeingCaught", isBeingCaught);
  _animator->speed = isBeingCaught ? kFleeing : 1;
}

bool RunningCreature::Catch(float share) {
  _progress += share;
  ShowBar();
  if (_progress < 1) return false;
  BeCaught();
  return true;
}

void RunningCreature::ShowBar() {
  const bool isShown = _progress > 0 && !_isCaught;
  if (!isShown) {
    if (_bar) engine::Destroy(*std::exchange(_bar, nullptr));
    return;
  }
  engine::Node* layer = Layer();
  if (!layer) return;
  if (!_bar) {
    auto& anchor = Create<engine::WorldAnchor>(_barPrefab, *layer);
    anchor.target = GetNode();
    _bar = anchor.GetNode();
  }
  _bar->Need<engine::Slider>().SetValue(std::min(_progress, 1.0f));
}

/// Nobody is hurt: all creatures but the elves are clockwork.
void RunningCreature::BeCaught() {
  // Comes first: with the progress at 1, `ShowBar` removes the bar only because of this flag, and
  // `OnUpdate` stops the run by it.
  _isCaught = true;
  ShowBar();
  _animator->speed = 1;
  _animator->SetTrigger("Caught");
  OnDisabled();
  engine::Sequence leaving;
  leaving.AppendInterval(0.55f).Append(engine::ScaleTo(GetNode(), 0, 0.4f).With(engine::Ease::InBack));
  leaving.Link(GetNode()).OnComplete([this] { engine::Destroy(GetNode()); });
}

void RunningCreature::ShowMissingTool() {
  engine::Node* layer = Layer();
  // The hunt calls this in each frame in which the tool is lacking, so a bubble that is still up
  // is left alone.
  if (_bubble || !layer) return;
  auto& anchor = Create<engine::WorldAnchor>(_missingTool, *layer);
  anchor.target = GetNode();
  _bubble = anchor.GetNode();
  engine::CallAfter(*this, kBubbleSeconds, [this] {
    if (_bubble) engine::Destroy(*std::exchange(_bubble, nullptr));
  });
}

}  // namespace game::live_events
