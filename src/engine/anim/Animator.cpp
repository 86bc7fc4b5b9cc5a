/*
 * Plays the states of a shared, constant controller on the nodes below its own. In an update,
 * layers choose their states, playing computes each part's pose as an offset from rest, fading
 * blends it with the pose before the change, and the result goes to the nodes. Setting a parameter
 * only marks a change, which the next update acts on. Events are queued as pointers into the
 * controller and raised at the very end, since listeners may switch it.
 */
#include "engine/anim/Animator.h"

#include <algorithm>

#include "engine/App.h"
#include "engine/anim/AnimatorController.h"
#include "engine/data/ConfigTypes.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Node.h"

namespace engine {

void Animator::Describe(Fields<Animator>& fields) {
  fields.Add<&Animator::controller>("controller").KeyIn("config/animators").Required().Add<&Animator::speed>("speed");
  fields.Add<&Animator::restsUnseen>("restsUnseen");
}

void Animator::OnCreated() {
  if (!controller.empty() && !_controller) SetController(AnimatorController::Load(controller));
}

void Animator::SetController(std::string key) {
  if (key == controller && _controller) return;
  // Loading comes first: if it throws, the old controller and its key stay in place.
  SetController(AnimatorController::Load(key));
  controller = std::move(key);
}

void Animator::SetController(std::shared_ptr<const AnimatorController> made) {
  // Back to the pose at rest, which the next controller reads from the nodes.
  for (std::size_t i = 0; i < _parts.size(); ++i) {
    _parts[i].pose = {};
    if (_parts[i].node) Show(_parts[i], _controller->parts[i].channels);
  }
  _controller = std::move(made);
  _parameters = _controller->parameters;
  _parts.clear();
  _parts.resize(_controller->parts.size());
  _layers.assign(_controller->layers.size(), {});
  _treeVersion = 0;
  _isChanged = true;
  _isAtRest = false;
}

void Animator::OnUpdate() {
  if (_isAtRest && !_isChanged && GetNode().TreeVersion() == _treeVersion) return;
  if (!_controller) return;
  const auto kept = _controller;  // a listener may switch the controller
  if (GetNode().TreeVersion() != _treeVersion) FindParts();
  for (std::size_t i = 0; i < _layers.size(); ++i) {
    if (_isChanged || _layers[i].isOver) ChooseState(i);
  }
  _isChanged = false;
  _isSeen = !restsUnseen || App::Get().renderer.IsNearPicture(GetNode());
  const float delta = App::Get().time.delta * speed;
  if (_isSeen) {
    // Parts that no playing state covers thus return to rest. Where layers share a part, the later
    // one replaces its whole pose.
    for (Part& part : _parts) part.pose = {};
  }
  for (std::size_t i = 0; i < _layers.size(); ++i) Play(i, delta);
  if (_isSeen) ShowParts(delta);
  // Set before the events are raised, so that a listener's `SetController` can clear it again. An
  // unseen animator never rests, as it must keep checking whether it has come into view.
  _isAtRest = _isSeen && IsAtRest();
  for (const Notice& notice : std::exchange(_notices, {})) notice.event->Raise(*notice.text);
}

void Animator::ShowParts(float delta) {
  for (std::size_t i = 0; i < _parts.size(); ++i) {
    if (!_parts[i].node) continue;
    Fade(_parts[i], delta);
    Show(_parts[i], _controller->parts[i].channels);
  }
}

bool Animator::IsAtRest() const {
  if (std::ranges::any_of(_parts, [](const Part& part) { return part.fadeLeft > 0; })) return false;
  for (std::size_t i = 0; i < _layers.size(); ++i) {
    const Layer& layer = _layers[i];
    if (layer.state < 0) continue;
    const auto& state = _controller->layers[i][layer.state];
    const bool hasEnded = layer.phase >= 1 && state.trigger < 0;  // a looping clip never reaches 1
    if (layer.isOver || !(hasEnded || state.isStill)) return false;
  }
  return true;
}

void Animator::FindParts() {
  _treeVersion = GetNode().TreeVersion();
  for (std::size_t i = 0; i < _parts.size(); ++i) {
    Part& part = _parts[i];
    Node* node = GetNode().Find(_controller->parts[i].name);
    // A node found again keeps the rest pose read at first: it may now stand in an animated pose,
    // which would otherwise be taken for rest.
    if (part.node == node) continue;
    part.node = node;
    if (!node) continue;
    part.restPosition = node->LocalPosition();
    part.restRotation = node->LocalRotation();
    part.restScale = node->LocalScale();
    part.isThereAtRest = node->IsActiveSelf();
  }
}

// The first state in the list whose conditions hold decides. While a triggered state is still
// playing, a plain state that holds ends the search, so only triggered states listed before it can
// interrupt.
void Animator::ChooseState(std::size_t index) {
  const auto& states = _controller->layers[index];
  const Layer& layer = _layers[index];
  const bool isBusy = layer.state >= 0 && states[layer.state].trigger >= 0 && !layer.isOver;
  for (int i = 0; i < static_cast<int>(states.size()); ++i) {
    const auto& state = states[i];
    if (!std::ranges::all_of(state.when, [&](const auto& each) { return each.Holds(_parameters); })) continue;
    if (state.trigger < 0 && isBusy) return;
    // Using up the trigger keeps it from firing again and hides it from the layers after this one.
    // A trigger that no state takes stays set.
    if (state.trigger >= 0) _parameters[state.trigger].value = 0;
    if (i != layer.state || state.trigger >= 0) Enter(index, i);
    return;
  }
}

// Runs before the poses are cleared, so `fadeFrom` gets what was last computed, even in the middle
// of another fade. The old state's parts fade as well, back to rest if nothing moves them now. The
// first state of a layer appears without a fade.
void Animator::Enter(std::size_t index, int next) {
  const auto& states = _controller->layers[index];
  const auto& state = states[next];
  const auto fade = [&](const std::vector<int>& parts) {
    for (const int i : parts) {
      _parts[i].fadeFrom = _parts[i].pose;
      _parts[i].fadeLeft = _parts[i].fadeLength = state.fade;
    }
  };
  const int last = std::exchange(_layers[index], {next}).state;
  if (last >= 0) {
    fade(states[last].parts);
    fade(state.parts);
    _notices.push_back({&onStateLeft, &states[last].name});
  }
  _notices.push_back({&onStateEntered, &state.name});
}

void Animator::Play(std::size_t index, float delta) {
  Layer& layer = _layers[index];
  if (layer.state < 0) return;
  const auto& state = _controller->layers[index][layer.state];
  if (state.clips.empty()) return;

  const float by = state.blendBy < 0 ? 0 : static_cast<float>(_parameters[state.blendBy].value);
  std::size_t next = 0;
  while (next + 1 < state.clips.size() && state.clips[next].at < by) ++next;
  // The first clip at or above the value, or else the last one. With clips at 0, 1 and 3 and a
  // value of 2, `lower` is at 1, `upper` at 3 and `share` 0.5. A value of 4.5 shows the last clip
  // alone, 1.5 times as fast.
  const auto& upper = state.clips[next];
  const auto& lower = state.clips[next > 0 ? next - 1 : 0];
  const float width = upper.at - lower.at;
  const float share = width > 0 ? glm::clamp((by - lower.at) / width, 0.0f, 1.0f) : 1;
  const float haste = by > upper.at && upper.at > 0 ? by / upper.at : 1;

  const AnimatorClip& main = share < 0.5f ? *lower.clip : *upper.clip;
  // Both clips run on one phase, so they stay in step; lengths of 1 and 0.6 mixed evenly make a
  // round of 0.8.
  const float length = glm::mix(lower.clip->length, upper.clip->length, share);
  const float before = layer.phase;
  layer.phase += delta * state.speed * haste / length;
  const bool goesRound = !main.isOnce && state.trigger < 0;
  // The range leaves out its start, so a new state begins at -1 to include an event at 0.
  NoticeClipEvents(main, layer.isNew ? -1 : before, layer.phase, goesRound);
  layer.isNew = false;
  if (layer.phase >= 1) {
    // A triggered state ends after one round even with a looping clip, and holds its last pose
    // until `ChooseState` finds a successor.
    layer.isOver = state.trigger >= 0;
    layer.phase = goesRound ? layer.phase - std::floor(layer.phase) : 1;
  }

  if (!_isSeen) return;
  for (const int part : state.parts) {
    const auto pose = [&](const AnimatorClip& clip) { return clip.PoseOf(part, layer.phase * clip.length); };
    PartPose& now = _parts[part].pose;
    if (share == 0) {
      now = pose(*lower.clip);
    } else {
      now = share == 1 ? pose(*upper.clip) : Mix(pose(*lower.clip), pose(*upper.clip), share);
    }
  }
}

void Animator::NoticeClipEvents(const AnimatorClip& clip, float from, float to, bool goesRound) {
  for (const ClipEvent& event : clip.events) {
    const float at = event.at / clip.length;
    // From 0.9 to 1.2, an event at 0.95 passes the first test and one at 0.1 the second, as 1.1.
    const bool isPassed = (from < at && at <= to) || (goesRound && at + 1 <= to);
    if (isPassed) _notices.push_back({&onClipEvent, &event.text});
  }
}

void Animator::Fade(Part& part, float delta) {
  if (part.fadeLeft <= 0) return;
  part.fadeLeft -= delta;
  // The old pose weighs what is left: 0.05 seconds into a fade of 0.2, that is 0.15 / 0.2, or 75%.
  if (part.fadeLeft > 0) part.pose = Mix(part.pose, part.fadeFrom, part.fadeLeft / part.fadeLength);
}

void Animator::Show(Part& part, int channels) {
  Node& node = *part.node;
  const PartPose& pose = part.pose;
  // Only channels that some clip of the controller uses are written; the others stay free for
  // other code.
  if (channels & AnimatorController::Move) node.SetLocalPosition(part.restPosition + pose.move);
  if (channels & AnimatorController::Turn) node.SetLocalRotation(part.restRotation * pose.turn);
  if (channels & AnimatorController::Scale) node.SetLocalScale(part.restScale * pose.scale);
  if (channels & AnimatorController::Active) node.SetActive(pose.isThere.value_or(part.isThereAtRest));
}

void Animator::Set(ParameterId id, double value) {
  const auto it = std::ranges::find(_parameters, id.hash, &Parameter::hash);
  if (it == _parameters.end() || it->value == value) return;
  it->value = value;
  _isChanged = true;
}

double Animator::Get(ParameterId id) const {
  const auto it = std::ranges::find(_parameters, id.hash, &Parameter::hash);
  return it == _parameters.end() ? 0 : it->value;
}

bool Animator::HasParameter(ParameterId id, Kind kind) const {
  return std::ranges::any_of(_parameters, [&](const auto& each) { return each.hash == id.hash && each.kind == kind; });
}

const std::string& Animator::CurrentState(int layer) const {
  static const std::string none;
  const bool isPlaying = layer >= 0 && layer < static_cast<int>(_layers.size()) && _layers[layer].state >= 0;
  return isPlaying ? _controller->layers[layer][_layers[layer].state].name : none;
}

void RegisterAnimationTypes() {
  RegisterComponent<Animator>("Animator");
  RegisterConfig<AnimatorData>("animators/*");
}

}  // namespace engine
