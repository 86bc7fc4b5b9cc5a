/*
 * Turns the animation settings from content into tweens on a piece. `Build` reads the piece's
 * present look and makes an object holding the two end values; `Animate` then returns a tween
 * towards one of them, while `ForceSetTargetValue` jumps there at once. Moving, scaling and
 * turning share a base class that picks the end value and leaves the property itself to
 * subclasses; fading stands apart because it works on a group's alpha. Delay, ease and direction
 * are applied in one place, `WithParams`.
 */
#include "ui/AnimationTween.h"

#include "engine/ui/Group.h"
#include "engine/ui/Rectangle.h"

namespace game {

using engine::Node;
using engine::Tween;
using engine::vec2;
using engine::vec3;
using Type = AnimationTargetValueType;

namespace {

/// Moves, scales or turns a piece between two values.
class VectorAnimationTween : public IAnimationTween {
 public:
  VectorAnimationTween(Node& piece, const TweenSettings& settings, vec3 start, vec3 target)
      : _piece(piece), _settings(settings), _start(start), _target(target) {}

  Tween Animate(Type type) override { return _settings.WithParams(MakeTween(*_piece, End(type), _settings.duration)); }
  void ForceSetTargetValue(Type type) override { Set(*_piece, End(type)); }

 protected:
  // Both hooks receive the end value already chosen, so a subclass knows nothing of `Start` and
  // `Target`.
  virtual Tween MakeTween(Node& piece, vec3 end, float seconds) = 0;
  virtual void Set(Node& piece, vec3 value) = 0;

 private:
  // Anything but `Start`, `None` included, gives the target.
  vec3 End(Type type) const { return type == Type::Start ? _start : _target; }

  engine::Ref<Node> _piece;
  // A reference, not a copy: the settings must outlive this object, and a later change of the
  // duration shows in the next `Animate`.
  const TweenSettings& _settings;
  vec3 _start, _target;
};

/// The position; for a widget, relative to its anchors, which follow the window even during the animation.
vec3 PlaceOf(const Node& piece) {
  // A widget's position has two axes, so the depth comes from the node.
  const auto* widget = piece.Get<engine::Rectangle>();
  return widget ? vec3(widget->Position(), piece.LocalPosition().z) : piece.LocalPosition();
}
// Shifts the node by the difference between the wanted and the present place, which works in both
// coordinate systems. A widget at local x 50 and anchored x 10, sent to place 30, gets local x 50
// + 30 - 10 = 70.
void SetPlace(Node& piece, vec3 place) { piece.SetLocalPosition(piece.LocalPosition() + place - PlaceOf(piece)); }

class LocalMoveAnimationTween : public VectorAnimationTween {
 public:
  using VectorAnimationTween::VectorAnimationTween;
  Tween MakeTween(Node& piece, vec3 end, float seconds) override {
    const engine::Ref<Node> ref = piece;
    // The place is read and written anew through these functions, so the anchors may move
    // meanwhile. They capture the node reference and not `this`, so the tween doesn't depend on
    // this object staying alive.
    return engine::TweenVector([ref] { return PlaceOf(*ref); }, [ref](vec3 place) { SetPlace(*ref, place); }, end,
                               seconds)
        .Link(piece);
  }
  void Set(Node& piece, vec3 value) override { SetPlace(piece, value); }
};

/// Some eases swing beyond their end, and below 0 a piece would stand upside down.
void SetSize(Node& piece, vec3 size) { piece.SetLocalScale(glm::max(size, vec3(0))); }

class ScaleAnimationTween : public VectorAnimationTween {
 public:
  using VectorAnimationTween::VectorAnimationTween;
  Tween MakeTween(Node& piece, vec3 end, float seconds) override {
    const engine::Ref<Node> ref = piece;
    return engine::TweenVector([ref] { return ref->LocalScale(); }, [ref](vec3 size) { SetSize(*ref, size); }, end,
                               seconds)
        .Link(piece);
  }
  void Set(Node& piece, vec3 value) override { SetSize(piece, value); }
};

class LocalRotateByAnimationTween : public VectorAnimationTween {
 public:
  // `Start` is the present rotation and `Target` adds the angle around z: from 30 with an angle of
  // 90 the ends are 30 and 120. Both are fixed here, so repeated runs don't add up.
  LocalRotateByAnimationTween(Node& piece, const LocalRotateByTweenSettings& settings, vec3 angles)
      : VectorAnimationTween(piece, settings, angles, angles + vec3(0, 0, settings.angle)),
        _mode(settings.rotateMode) {}
  Tween MakeTween(Node& piece, vec3 end, float seconds) override {
    // The cast goes by number, so the values of `RotateMode` must stay in step with those of
    // `engine::TurnMode`.
    return engine::TurnTo(piece, end, seconds, static_cast<engine::TurnMode>(_mode));
  }
  void Set(Node& piece, vec3 value) override { piece.SetLocalRotation(engine::FromEuler(value)); }

 private:
  RotateMode _mode;
};

class FadeAnimationTween : public IAnimationTween {
 public:
  FadeAnimationTween(Node& piece, const FadeTweenSettings& settings) : _settings(settings) {
    _group = piece.Get<engine::Group>();
    // Alpha belongs to a group, so a piece without one gets it here and keeps it.
    if (!_group) _group = piece.Add<engine::Group>();
  }

  Tween Animate(Type type) override {
    const engine::Ref<engine::Group> group = _group;
    // Input is off from this call on, thus during the delay as well, and comes back with the last
    // step of the sequence, whichever way the fade goes.
    group->isInteractable = false;
    engine::Sequence sequence;
    const auto get = [group] { return group->alpha; };
    const auto set = [group](float alpha) { group->alpha = alpha; };
    sequence.Append(_settings.WithParams(engine::TweenFloat(get, set, End(type), _settings.duration)));
    // A tween rather than a completion callback, which would be skipped when the whole sequence is completed early.
    sequence.Append(engine::TweenFloat(0, 1, 0, [group](float) { group->isInteractable = true; }));
    sequence.Link(*group);
    return sequence;
  }
  // Sets the alpha alone; whether the group takes input stays as it was.
  void ForceSetTargetValue(Type type) override { _group->alpha = End(type); }

 private:
  // The visible end is a fixed 1, not the alpha the group had when this was built.
  float End(Type type) const { return type == Type::Start ? _settings.startValue : 1; }

  engine::Ref<engine::Group> _group;
  const FadeTweenSettings& _settings;
};

}  // namespace

void TweenSettings::Describe(engine::Fields<TweenSettings>& fields) {
  fields.Add<&TweenSettings::duration>("duration").Add<&TweenSettings::delay>("delay");
  fields.Add<&TweenSettings::ease>("ease").Add<&TweenSettings::curve>("curve");
  fields.Add<&TweenSettings::inverse>("inverse");
}

// These strings are what content writes as the `kind`; renaming one breaks the content that uses
// it.
void TweenSettings::DescribeKinds(engine::KindsFor<std::shared_ptr<TweenSettings>>& kinds) {
  kinds.Add<FadeTweenSettings>("Fade").Add<LocalMoveTweenSettings>("LocalMove");
  kinds.Add<LocalMoveByTweenSettings>("LocalMoveBy").Add<LocalRotateByTweenSettings>("LocalRotateBy");
  kinds.Add<ScaleTweenSettings>("Scale");
}

// Changes the tween it was given and hands it back. A curve with keys wins over the ease. With
// `inverse`, a piece at scale 1 animated to an end of 0 runs from 0 to 1 instead.
Tween TweenSettings::WithParams(Tween tween) const {
  tween.Delay(delay);
  curve.IsEmpty() ? tween.With(ease) : tween.With(curve);
  if (inverse) tween.From();
  return tween;
}

void FadeTweenSettings::Describe(engine::Fields<FadeTweenSettings>& fields) {
  fields.Inherit<TweenSettings>().Add<&FadeTweenSettings::startValue>("startValue");
}
void LocalMoveTweenSettings::Describe(engine::Fields<LocalMoveTweenSettings>& fields) {
  fields.Inherit<TweenSettings>().Add<&LocalMoveTweenSettings::startValue>("startValue");
}
void LocalMoveByTweenSettings::Describe(engine::Fields<LocalMoveByTweenSettings>& fields) {
  fields.Inherit<TweenSettings>().Add<&LocalMoveByTweenSettings::moveBy>("moveBy");
}
void LocalRotateByTweenSettings::Describe(engine::Fields<LocalRotateByTweenSettings>& fields) {
  fields.Inherit<TweenSettings>().Add<&LocalRotateByTweenSettings::angle>("angle");
  fields.Add<&LocalRotateByTweenSettings::rotateMode>("rotateMode");
}
void ScaleTweenSettings::Describe(engine::Fields<ScaleTweenSettings>& fields) {
  fields.Inherit<TweenSettings>().Add<&ScaleTweenSettings::separateAxes>("separateAxes");
  fields.Add<&ScaleTweenSettings::startValue>("startValue").Add<&ScaleTweenSettings::startValues>("startValues");
}

std::unique_ptr<IAnimationTween> FadeTweenSettings::Build(Node& piece) const {
  return std::make_unique<FadeAnimationTween>(piece, *this);
}

std::unique_ptr<IAnimationTween> LocalMoveTweenSettings::Build(Node& piece) const {
  // `startValue` is meant in local coordinates, while the tween works with places, so the way to
  // it is added to the place. A widget at local x 50 and anchored x 10 with a start of 200 has a
  // way of 150 and starts at place 160. For a node that is no widget the two agree. The depth
  // doesn't change.
  const vec3 place = PlaceOf(piece), way = vec3(startValue, place.z) - piece.LocalPosition();
  return std::make_unique<LocalMoveAnimationTween>(piece, *this, place + way, place);
}

std::unique_ptr<IAnimationTween> LocalMoveByTweenSettings::Build(Node& piece) const {
  // The present place is the `Start` here, and the shifted one the `Target`; the depth stays.
  const vec3 place = PlaceOf(piece);
  return std::make_unique<LocalMoveAnimationTween>(piece, *this, place, place + vec3(moveBy, 0));
}

std::unique_ptr<IAnimationTween> LocalRotateByTweenSettings::Build(Node& piece) const {
  return std::make_unique<LocalRotateByAnimationTween>(piece, *this, engine::ToEuler(piece.LocalRotation()));
}

std::unique_ptr<IAnimationTween> ScaleTweenSettings::Build(Node& piece) const {
  // With separate axes the depth scale starts at 1; otherwise one number serves for all three
  // axes. The other end is the scale at the time of building, so building in the middle of an
  // animation would fix a half-grown size as the target.
  const vec3 start = separateAxes ? vec3(startValues, 1) : vec3(startValue);
  return std::make_unique<ScaleAnimationTween>(piece, *this, start, piece.LocalScale());
}

}  // namespace game
