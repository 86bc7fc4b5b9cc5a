#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/anim/Animator.h"
#include "engine/anim/AnimatorData.h"

namespace engine {

PartPose Mix(const PartPose& a, const PartPose& b, float share);

template <class T>
struct ClipKey {
  float at;
  T value;
};

struct ClipTrack {
  int part;
  Ease ease;
  std::vector<ClipKey<vec3>> move, scale;
  std::vector<ClipKey<quat>> turn;
  std::vector<ClipKey<bool>> active;

  PartPose At(float time) const;
};

struct AnimatorClip {
  float length;
  bool isOnce;
  std::vector<ClipTrack> tracks;
  std::vector<ClipEvent> events;
  std::vector<int> trackOf;  // by part: index into `tracks`; -1 when the clip leaves it alone

  /// Whether it is a single pose without events.
  bool IsStill() const;

  /// At rest when the clip doesn't move the part.
  PartPose PoseOf(int part, float time) const;
};

/// Animator data made ready to play; shared by all animators that use it.
class AnimatorController {
 public:
  /// Throws when the data names something that isn't there.
  explicit AnimatorController(const AnimatorData& data);
  /// Loads a file below config/animators; cached while anybody uses it.
  static std::shared_ptr<const AnimatorController> Load(const std::string& key);

  enum Channel { Move = 1, Turn = 2, Scale = 4, Active = 8 };
  struct Part {
    std::string name;
    int channels = 0;  // the `Channel` bits that any clip changes
  };
  struct Condition {
    enum class Test { Above, Below, Equal, Different };
    int parameter;
    Test test;
    double value;
    bool Holds(const std::vector<Animator::Parameter>& parameters) const;
  };
  struct State {
    struct Blended {
      const AnimatorClip* clip;
      float at;
    };
    std::string name;
    std::vector<Condition> when;
    int trigger = -1;  // index of the parameter; -1: none
    std::vector<Blended> clips;
    int blendBy = -1;  // index of the parameter; -1: none
    float speed = 1, fade = 0;
    std::vector<int> parts;  // moved by any of its clips
    bool isStill = true;     // nothing moves in any of its clips
  };

  std::vector<Animator::Parameter> parameters;
  std::vector<Part> parts;
  std::vector<std::vector<State>> layers;

 private:
  int FindParameter(std::string_view name) const;
  int TakePart(const std::string& name);
  AnimatorClip MakeClip(const ClipData& data);
  State MakeState(const StateData& data) const;
  Condition MakeCondition(const std::string& text) const;

  OrderedMap<std::string, AnimatorClip> _clips;
};

}  // namespace engine
