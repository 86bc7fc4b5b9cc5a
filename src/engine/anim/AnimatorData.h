#pragma once

#include <string>
#include <vector>

#include "engine/data/Fields.h"
#include "engine/tween/Ease.h"

/// How something moves, as written under content/config/animators:
///
///   {
///     "floats": ["Speed"], "bools": ["IsSleeping", "HasBoxes"], "triggers": ["Wave"],
///     "clips": {
///       "Idle": {"length": 2, "parts": {"torso": {"scale": [[0, 1, 1, 1], [1, 1, 1.02, 1], [2, 1, 1, 1]]}}},
///       "Walk": {"length": 0.6, "parts": {"armLeft": {"turn": [[0, 30, 0, 0], [0.3, -30, 0, 0], [0.6, 30, 0, 0]]}},
///                "events": [{"at": 0.3, "text": "step"}]},
///       "Wave": {"length": 1, "isOnce": true, ...}, ...
///     },
///     "layers": [
///       [{"name": "Asleep", "when": ["IsSleeping"], "clip": "Sleep", "fade": 0.3},
///        {"name": "Waving", "when": ["Wave"], "clip": "Wave"},
///        {"name": "Movement", "blendBy": "Speed", "blend": {"Idle": 0, "Walk": 1}}],
///       [{"name": "Carrying", "when": ["HasBoxes"], "clip": "ArmsForward"}, {"name": "EmptyHanded"}]
///     ]
///   }
///
/// Each layer plays the first state whose conditions all hold; the last state needs none. A later layer overrides the
/// earlier ones for the parts that it moves. A part that no playing clip moves returns to its pose at rest.
namespace engine {

/// The motion of one part. A key is [time, x, y, z], relative to the part at rest: metres, degrees, factors.
struct PartTrack {
  std::vector<std::vector<float>> move, turn, scale;
  std::vector<std::vector<float>> active;  // [time, 1 or 0]: whether the part is there
  Ease ease = Ease::InOutSine;             // between two keys
  static void Describe(Fields<PartTrack>& fields) {
    fields.Add<&PartTrack::move>("move").Add<&PartTrack::turn>("turn").Add<&PartTrack::scale>("scale");
    fields.Add<&PartTrack::active>("active").Add<&PartTrack::ease>("ease");
  }
};

struct ClipEvent {
  float at = 0;
  std::string text;
  static void Describe(Fields<ClipEvent>& fields) { fields.Add<&ClipEvent::at>("at").Add<&ClipEvent::text>("text"); }
};

struct ClipData {
  float length = 1;
  bool isOnce = false;                       // holds its last key; else it loops
  OrderedMap<std::string, PartTrack> parts;  // by the name or path of a node below the animator
  std::vector<ClipEvent> events;
  static void Describe(Fields<ClipData>& fields) {
    fields.Add<&ClipData::length>("length").Add<&ClipData::isOnce>("isOnce");
    fields.Add<&ClipData::parts>("parts").Add<&ClipData::events>("events");
  }
};

struct StateData {
  std::string name;
  /// "HasBoxes", "!HasBoxes", "Speed > 0.1", "Level < 3", "Level = 2". With a trigger among them the state begins when
  /// that is set, and lasts until its clip has been played once.
  std::vector<std::string> when;
  std::string clip;  // none: leaves all parts to the earlier layers
  /// Instead of one clip: several that play in step and are mixed by the float parameter `blendBy`. Each has the value
  /// at which it plays alone; above the highest, the last clip plays faster in proportion.
  std::string blendBy;
  OrderedMap<std::string, float> blend;
  float speed = 1;
  float fade = 0.15f;  // seconds to blend into the state
  static void Describe(Fields<StateData>& fields) {
    fields.Add<&StateData::name>("name").Required().Add<&StateData::when>("when").Add<&StateData::clip>("clip");
    fields.Add<&StateData::blendBy>("blendBy").Add<&StateData::blend>("blend");
    fields.Add<&StateData::speed>("speed").Add<&StateData::fade>("fade");
  }
};

struct AnimatorData {
  std::vector<std::string> floats, ints, bools, triggers;
  OrderedMap<std::string, ClipData> clips;
  std::vector<std::vector<StateData>> layers;
  static void Describe(Fields<AnimatorData>& fields) {
    fields.Add<&AnimatorData::floats>("floats").Add<&AnimatorData::ints>("ints").Add<&AnimatorData::bools>("bools");
    fields.Add<&AnimatorData::triggers>("triggers");
    fields.Add<&AnimatorData::clips>("clips").Add<&AnimatorData::layers>("layers");
  }
};

}  // namespace engine
