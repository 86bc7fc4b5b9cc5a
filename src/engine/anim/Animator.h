#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Event.h"
#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

namespace engine {

class AnimatorController;
struct AnimatorClip;

/// The offset of a part from its pose at rest.
struct PartPose {
  vec3 move{0};
  quat turn{1, 0, 0, 0};
  vec3 scale{1};
  std::optional<bool> isThere;  // unset: as in the pose at rest
};

/// A parameter's name, or its hash, which is quicker where it is used often.
struct ParameterId {
  int hash;
  constexpr ParameterId(int hash) : hash(hash) {}
  constexpr ParameterId(std::string_view name) : hash(static_cast<int>(2166136261u)) {
    for (const char letter : name) hash = static_cast<int>((static_cast<unsigned>(hash) ^ letter) * 16777619u);
  }
  constexpr ParameterId(const char* name) : ParameterId(std::string_view(name)) {}
  ParameterId(const std::string& name) : ParameterId(std::string_view(name)) {}
};

/// Moves the parts below its node as its controller says; see AnimatorData.h for how that is written. While disabled,
/// it leaves all parts as they are and keeps its parameters.
class Animator : public Component {
 public:
  enum class Kind { Bool, Int, Float, Trigger };
  struct Parameter {
    std::string name;
    int hash;
    Kind kind;
    double value = 0;
  };

  std::string controller;  // the file below config/animators; change it through SetController
  float speed = 1;
  bool restsUnseen = false;  // while no camera sees it, the parts stand still, but time and events go on

  static void Describe(Fields<Animator>& fields);
  void OnCreated() override;
  void OnUpdate() override;

  /// Switches to another controller and resets all parameters.
  void SetController(std::string key);
  void SetController(std::shared_ptr<const AnimatorController> made);

  /// Writing or reading a parameter that the controller doesn't have is harmless.
  void SetBool(ParameterId id, bool value) { Set(id, value ? 1 : 0); }
  void SetInt(ParameterId id, int value) { Set(id, value); }
  void SetFloat(ParameterId id, float value) { Set(id, value); }
  void SetTrigger(ParameterId id) { Set(id, 1); }
  bool GetBool(ParameterId id) const { return Get(id) != 0; }
  int GetInt(ParameterId id) const { return static_cast<int>(Get(id)); }
  float GetFloat(ParameterId id) const { return static_cast<float>(Get(id)); }
  bool HasParameter(ParameterId id, Kind kind) const;
  const std::vector<Parameter>& Parameters() const { return _parameters; }

  /// The name of the state that plays on a layer; empty without one.
  const std::string& CurrentState(int layer = 0) const;

  Event<const std::string&> onClipEvent;  // the event's text
  Event<const std::string&> onStateLeft, onStateEntered;

 private:
  struct Part {
    Ref<Node> node;
    vec3 restPosition{0}, restScale{1};
    quat restRotation{1, 0, 0, 0};
    bool isThereAtRest = true;
    PartPose pose, fadeFrom;
    float fadeLength = 0, fadeLeft = 0;
  };
  struct Layer {
    int state = -1;
    float phase = 0;  // 0 to 1 through the clip
    bool isNew = true;
    bool isOver = false;
  };
  struct Notice {
    const Event<const std::string&>* event;
    const std::string* text;
  };

  void Set(ParameterId id, double value);
  double Get(ParameterId id) const;
  void FindParts();
  /// Whether the next step would leave all parts as they are.
  bool IsAtRest() const;
  void ChooseState(std::size_t layer);
  void Enter(std::size_t layer, int state);
  void Play(std::size_t layer, float delta);
  void ShowParts(float delta);
  /// Queues the clip's events after `from`, up to and including `to`. Both are shares of the clip's length; when it
  /// `goesRound`, a share above 1 lies in its next round.
  void NoticeClipEvents(const AnimatorClip& clip, float from, float to, bool goesRound);
  static void Fade(Part& part, float delta);
  static void Show(Part& part, int channels);

  std::shared_ptr<const AnimatorController> _controller;
  std::vector<Parameter> _parameters;
  std::vector<Part> _parts;
  std::vector<Layer> _layers;
  std::vector<Notice> _notices;  // events to raise at the end of the step
  unsigned _treeVersion = 0;
  bool _isChanged = true;  // a parameter has changed since the states were chosen
  bool _isSeen = true;     // whether the parts move in this step
  bool _isAtRest = false;  // after the last step
};

void RegisterAnimationTypes();

}  // namespace engine
