#pragma once

#include <string>

#include "engine/data/Fields.h"
#include "engine/model/Mesh.h"
#include "engine/scene/Component.h"

namespace engine {

/// Shows a model (a recipe under content/models) on its node. The further parts of a model become nodes below, named
/// like them, each with a view of its own, so that clips and code can move them. Where content has such a node already,
/// it is taken.
class ModelView : public Component {
 public:
  std::string model;
  std::string part;                       // only this part; else all of it
  OrderedMap<std::string, Color> colors;  // replaces colours of the recipe by the names that it gives them
  vec2 stretch{0};                        // longer along x and z, with the same round ends
  bool isMirrored = false;                // left and right change places
  Color tint;                             // multiplies all; alpha below 1 lets the ground shine through
  bool castsShadow = true;
  bool isStatic = false;  // stands still: its shadow is kept

  static void Describe(Fields<ModelView>& fields);
  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;

  /// Shows another model from now on. Parts that both have keep their nodes, with everything that hangs on them.
  void SetModel(std::string key);
  void SetColors(OrderedMap<std::string, Color> newColors);
  /// Built when it is first asked for; none when there is nothing to see.
  const std::shared_ptr<const Mesh>& GetMesh();
  /// Its shape is still being built. No player waits for that: what is new comes a frame or two later.
  bool IsBeingBuilt() const;

 private:
  void Spread();
  void RemoveParts(const Model& old, const Model& wanted);

  std::shared_ptr<const Mesh> _mesh;
  bool _hasMesh = false;
};

}  // namespace engine
