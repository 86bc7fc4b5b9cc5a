#pragma once

#include <cstdint>
#include <utility>

#include "engine/camera/Camera.h"
#include "engine/ui/Widget.h"

namespace engine {

struct TouchHit;

/// A stretch of the interface that is drawn as one. Without another canvas above it covers the screen (or stands in the
/// world, like a price tag). Below another one it lifts its node, with everything under it, to a place of its own in
/// the order of drawing and touching; taken away again, the node is back where it was.
class Canvas final : public Component {
 public:
  static constexpr float kUnit = 0.005f;  // metres of the world for one canvas unit
  static constexpr vec2 kReference{1242, 2688};

  int order = 0;
  bool isInWorld = false;
  float factor = 0;  // pixels for one canvas unit; 0: as it fits into the window
  /// What its content needs at least. In a low window it is shown larger than the reference size allows, down to this.
  float leastHeight = kReference.y;
  Ref<Camera> camera;  // draws this canvas, and is set to its height

  static void Describe(Fields<Canvas>& fields);
  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;

  /// Pixels for one canvas unit in the usual window: there all letters can be read.
  static float ReadableFactor();
  /// Pixels for one canvas unit.
  float Factor() const;
  /// Pixels for one unit of a widget in it, which may be scaled.
  float FactorOf(const Node& widget) const { return Factor() * widget.Scale().x / GetNode().Scale().x; }
  /// How many canvases lie above it in the tree.
  int Depth() const;
  bool IsNested() const { return Depth() > 0; }
  /// Brings everything below up to date now, so that places and sizes may be read.
  void LayOut();
  /// For the layout around it, which places a lifted widget as if it weren't lifted.
  vec2 ContentSize(float width);

 private:
  friend class Interface;

  struct State {
    float alpha = 1;
    bool isInteractable = true;
    bool blocksTouches = true;
    Clip clip;
    void Obey(const Group& group);
    bool operator==(const State&) const = default;
  };
  void Collect();
  int CollectNode(Node& node, int parent);
  bool TakeChanges();
  /// As a tag that is hidden: until it grows nobody needs its layout.
  bool IsShrunkAway() const { return GetNode().WorldMatrix()[0] == vec4(0); }
  void FitToScreen();
  State StateAbove();
  State StateOf(int entry) const;
  void ReadStates();
  void Paint();
  TouchHit TargetAt(vec2 pixel);
  vec3 PixelToWorld(vec2 pixel) const;

  std::vector<CanvasEntry> _entries;
  std::vector<InterfacePart*> _parts;
  std::vector<vec2> _sizes;
  std::vector<State> _states;
  State _above;
  std::vector<const Group*> _groupsAbove;
  std::pair<std::uint64_t, unsigned> _treeAbove;  // the top of it and its version when they were looked for
  bool _wasShrunkAway = false;                    // at the last layout
  vec2 _rootSize{0};
  unsigned _treeVersion = 0;
  QuadLayer _layer;
};

}  // namespace engine
