#pragma once

#include <cstdint>
#include <utility>

#include "engine/camera/Camera.h"
#include "engine/ui/Widget.h"

namespace engine {

struct TouchHit;

/// A part of the interface that is drawn as one. Without another canvas above it, it covers the screen (or stands in
/// the world, like a price tag). A nested canvas gives its node, with everything under it, a place of its own in the
/// order of drawing and touching; once the canvas is removed, the node is back where it was.
class Canvas final : public Component {
 public:
  static constexpr float kUnit = 0.005f;  // metres of the world for one canvas unit
  static constexpr vec2 kReference{1242, 2688};

  int order = 0;
  bool isInWorld = false;
  float factor = 0;  // pixels for one canvas unit; 0: as it fits into the window
  /// The height that its content needs at least, in canvas units. In a low window everything is enlarged until letters
  /// can be read, but no further than this height allows.
  float leastHeight = kReference.y;
  Ref<Camera> camera;  // draws this canvas; its view is fitted to the window's height

  static void Describe(Fields<Canvas>& fields);
  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;

  /// Pixels per canvas unit that all text needs to be readable.
  static float ReadableFactor();
  /// Pixels for one canvas unit.
  float Factor() const;
  /// Pixels for one unit of a widget in it, which may be scaled.
  float FactorOf(const Node& widget) const { return Factor() * widget.Scale().x / GetNode().Scale().x; }
  /// How many canvases lie above it in the tree.
  int Depth() const;
  bool IsNested() const { return Depth() > 0; }
  /// Brings everything below up to date now, so that places and sizes may be read. Nested canvases lay out their own
  /// content.
  void LayOut();
  /// The size of its content. The layout around a nested canvas asks for it, and places the node as if it had no
  /// canvas.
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
  /// Scaled to nothing, as a hidden tag is: until it grows nobody needs its layout.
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
  std::pair<std::uint64_t, unsigned> _treeAbove;  // id and version of the tree's top when `_groupsAbove` was collected
  bool _wasShrunkAway = false;                    // at the last layout
  vec2 _rootSize{0};
  unsigned _treeVersion = 0;
  QuadLayer _layer;
};

}  // namespace engine
