/*
 * Builds tweens for numbers, vectors, nodes and timed calls. Value changes consist of a getter, a
 * setter and an end value for `ValueTweenOf`, which reads the getter when the tween begins and
 * mixes from there; shakes and repeated calls have states of their own. `StartTween` registers the
 * state at once, and further set-up follows on the returned handle. The callbacks for nodes use
 * their `Ref` without a test, so the `Link` is needed to end the tween together with the node.
 */
#include "engine/App.h"
#include "engine/scene/Node.h"
#include "engine/tween/TweenState.h"

namespace engine {

namespace {

template <class T>
T MixLinear(const T& from, const T& to, float share) {
  // A share outside 0 to 1 goes beyond the ends: from 2 to 4, a share of 1.1 gives 4.2.
  return from + (to - from) * share;
}

// Takes the shorter way round, since `glm::slerp` negates one quaternion when their dot product is
// negative.
quat MixTurn(const quat& from, const quat& to, float share) { return glm::slerp(from, to, share); }

template <class T>
Tween Start(std::function<T()> get, std::function<void(T)> set, T to, float seconds,
            typename ValueTweenOf<T>::Mix mix = MixLinear<T>) {
  return StartTween(std::make_shared<ValueTweenOf<T>>(seconds, std::move(get), std::move(set), to, mix));
}

Tween AddTurn(Ref<Node> node, vec3 angles, float seconds, bool isLocal) {
  // Shared by both callbacks: the getter stores the rotation at the start, and the setter turns
  // from there by the whole angle so far. So rounding doesn't accumulate, and 720 degrees about
  // one axis make two full turns.
  const auto start = std::make_shared<quat>();
  return Start<vec3>(
      [=] {
        *start = node->LocalRotation();
        return vec3(0);
      },
      [=](vec3 added) {
        const quat turn = FromEuler(added);
        const quat parent = node->Parent() ? node->Parent()->Rotation() : quat(1, 0, 0, 0);
        // The local product turns about the node's own axes. The other one yields turn * parent *
        // start as the world rotation, hence a turn about the world's axes; the parent is read
        // anew each time because it may turn meanwhile.
        node->SetLocalRotation(isLocal ? *start * turn : glm::inverse(parent) * turn * parent * *start);
      },
      angles, seconds);
}

// Mixes the angles of each axis as plain numbers, so 10 to 350 passes through 180 instead of going
// back through 0.
Tween TurnFully(Ref<Node> node, vec3 angles, float seconds) {
  const auto angleNow = [=] {
    vec3 now = ToEuler(node->LocalRotation());
    for (int i = 0; i < 3; ++i) {
      if (now[i] > 359.99f) now[i] = 0;  // else a turn to 360 from an angle just below 0 would stand still
    }
    return now;
  };
  return Start<vec3>(angleNow, [=](vec3 now) { node->SetLocalRotation(FromEuler(now)); }, angles, seconds);
}

/// Swings to and fro, less and less. It only adds to what is there, so that several may run at once and nothing drifts.
class Shake : public ValueTween {
 public:
  // Half a second with a vibrato of 10 gives 5 swings; at least 2 are needed to have a point away
  // from the middle.
  Shake(float seconds, int vibrato, std::function<void(vec2)> add)
      : ValueTween(seconds),
        _swings(std::max(2, static_cast<int>(seconds * static_cast<float>(vibrato)))),
        _add(std::move(add)) {
    ease = Ease::Linear;
  }

 protected:
  void Begin() override {
    Random& random = App::Get().effectsRandom;
    float angle = random.Range(0.0f, 6.2832f);
    // There is one point more than there are swings, with zero at both ends. For 5 swings the
    // sizes between are 0.8, 0.6, 0.4 and 0.2.
    _points.assign(1, vec2(0));
    for (int i = 1; i < _swings; ++i) {
      const float size = 1 - static_cast<float>(i) / static_cast<float>(_swings);
      _points.push_back(vec2(std::cos(angle), std::sin(angle)) * size);
      // About half a turn, so that the next swing goes roughly to the other side.
      angle += 3.1416f + random.Range(-0.785f, 0.785f);
    }
    _points.push_back(vec2(0));
  }

  void ShowShare(float share) override {
    const float place = glm::clamp(share, 0.0f, 1.0f) * static_cast<float>(_swings);
    // Keeps `before + 1` within the points: with 5 swings, a share of 1 still mixes points 4 and
    // 5.
    const int before = std::min(static_cast<int>(place), _swings - 1);
    const vec2 offset = glm::mix(_points[before], _points[before + 1], place - static_cast<float>(before));
    // Hands over only the change since the last step; as the last point is zero, the changes of a
    // full shake add up to nothing.
    _add(offset - std::exchange(_offset, offset));
  }

 private:
  int _swings;
  std::function<void(vec2)> _add;
  std::vector<vec2> _points;
  vec2 _offset{0};
};

class RepeatedCall : public TweenState {
 public:
  RepeatedCall(float seconds, std::function<void()> call) : _length(std::max(seconds, 0.0f)), _call(std::move(call)) {
    loops = -1;
  }

 protected:
  double CycleLength() const override { return _length; }
  void Show(int cycle, double) override {
    // Without a length the cycle stays 0, so this calls once per step instead of counting cycles.
    if (_length == 0) return Call(_call);
    // Cycle 0 makes no call, so the first comes after one full length; a step that lands in cycle
    // 3 makes up for all calls still due.
    while (_done < cycle && IsAlive()) {
      ++_done;
      Call(_call);
    }
  }
  // The default would go through `Show`, which without a length would make one more call on
  // completion.
  void SettleParts() override {}
  void RewindParts() override { _done = 0; }

 private:
  double _length;
  std::function<void()> _call;
  int _done = 0;
};

}  // namespace

Tween TweenFloat(std::function<float()> get, std::function<void(float)> set, float to, float seconds) {
  return Start<float>(std::move(get), std::move(set), to, seconds);
}

Tween TweenFloat(float from, float to, float seconds, std::function<void(float)> set) {
  return Start<float>([from] { return from; }, std::move(set), to, seconds);
}

Tween TweenVector(std::function<vec3()> get, std::function<void(vec3)> set, vec3 to, float seconds) {
  return Start<vec3>(std::move(get), std::move(set), to, seconds);
}

Tween MoveTo(Node& node, vec3 worldPosition, float seconds) {
  const Ref<Node> ref = node;
  return TweenVector([=] { return ref->Position(); }, [=](vec3 place) { ref->SetPosition(place); }, worldPosition,
                     seconds)
      .Link(node);
}

Tween MoveLocalTo(Node& node, vec3 localPosition, float seconds) {
  const Ref<Node> ref = node;
  return TweenVector([=] { return ref->LocalPosition(); }, [=](vec3 place) { ref->SetLocalPosition(place); },
                     localPosition, seconds)
      .Link(node);
}

Tween MoveLocalAxisTo(Node& node, int axis, float value, float seconds) {
  const Ref<Node> ref = node;
  const auto set = [=](float now) {
    vec3 place = ref->LocalPosition();
    place[axis] = now;
    ref->SetLocalPosition(place);
  };
  return TweenFloat([=] { return ref->LocalPosition()[axis]; }, set, value, seconds).Link(node);
}

Tween ScaleTo(Node& node, float scale, float seconds) { return ScaleTo(node, vec3(scale), seconds); }

Tween ScaleTo(Node& node, vec3 scale, float seconds) {
  const Ref<Node> ref = node;
  return TweenVector([=] { return ref->LocalScale(); }, [=](vec3 now) { ref->SetLocalScale(now); }, scale, seconds)
      .Link(node);
}

Tween ScaleAxisTo(Node& node, int axis, float scale, float seconds) {
  const Ref<Node> ref = node;
  const auto set = [=](float now) {
    vec3 all = ref->LocalScale();
    all[axis] = now;
    ref->SetLocalScale(all);
  };
  return TweenFloat([=] { return ref->LocalScale()[axis]; }, set, scale, seconds).Link(node);
}

Tween TurnTo(Node& node, vec3 angles, float seconds, TurnMode mode) {
  const Ref<Node> ref = node;
  if (mode == TurnMode::AddLocal || mode == TurnMode::AddWorld) {
    return AddTurn(ref, angles, seconds, mode == TurnMode::AddLocal).Link(node);
  }
  if (mode == TurnMode::FullTurn) return TurnFully(ref, angles, seconds).Link(node);
  return Start<quat>([=] { return ref->LocalRotation(); }, [=](quat now) { ref->SetLocalRotation(now); },
                     FromEuler(angles), seconds, MixTurn)
      .Link(node);
}

Tween ShakePosition(Node& node, float seconds, float strength, int vibrato) {
  const auto add = [=, ref = Ref<Node>(node)](vec2 change) {
    ref->SetLocalPosition(ref->LocalPosition() + vec3(change * strength, 0));
  };
  return StartTween(std::make_shared<Shake>(seconds, vibrato, add)).Link(node);
}

Tween ShakeScale(Node& node, float seconds, float strength, int vibrato) {
  // Taken now, not when the shake begins, so later changes of the scale don't alter it: a scale of
  // 2 and a strength of 0.1 give 0.2.
  const vec3 size = node.LocalScale() * strength;
  const auto add = [=, ref = Ref<Node>(node)](vec2 change) {
    ref->SetLocalScale(ref->LocalScale() + vec3(change, 0) * size);
  };
  return StartTween(std::make_shared<Shake>(seconds, vibrato, add)).Link(node);
}

Tween CallAfter(const Mortal& owner, float seconds, std::function<void()> call) {
  // Nothing changes here, the tween only measures time. The call takes the place of `onComplete`,
  // so setting `OnComplete` on the result replaces it.
  return TweenFloat(0, 0, seconds, [](float) {}).Link(owner).OnComplete(std::move(call));
}

Tween CallEvery(const Mortal& owner, float seconds, std::function<void()> call) {
  return StartTween(std::make_shared<RepeatedCall>(seconds, std::move(call))).Link(owner);
}

}  // namespace engine
