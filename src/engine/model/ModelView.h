#pragma once

#include <string>

#include "engine/data/Fields.h"
#include "engine/model/Mesh.h"
#include "engine/scene/Component.h"

namespace engine {

/// Shows a model (a recipe under content/models) on its node. Each further part of the model gets a child node of the
/// same name, with a view of its own if it has a shape, so that animation clips and code can move it. A child node that
/// the content already has is used instead.
class ModelView : public Component {
 public:
  std::string model;
  std::string part;                       // empty: the whole model
  OrderedMap<std::string, Color> colors;  // replace colours of the recipe, by their names in it
  vec2 stretch{0};                        // longer along x and z, with the same round ends
  bool isMirrored = false;                // left and right change places
  Color tint;                             // multiplies all colours; alpha below 1 lets the ground shine through
  bool castsShadow = true;
  bool isStatic = false;  // stands still, so that it is lit only once

  static void Describe(Fields<ModelView>& fields);
  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;

  /// Shows another model from now on. The nodes of all parts stay, with everything that hangs on them.
  void SetModel(std::string key);
  void SetColors(OrderedMap<std::string, Color> newColors);
  /// Built when it is first asked for; none when there is nothing to see.
  const std::shared_ptr<const Mesh>& GetMesh();
  /// Whether the model's shape is still being built. While the player sees the world, drawing doesn't wait for that: a
  /// new model appears a frame or two later. Always false under a virtual clock, where drawing waits.
  bool IsBeingBuilt() const;

 private:
  void Spread();
  void RemoveParts(const Model& old, const Model& wanted);

  std::shared_ptr<const Mesh> _mesh;
  bool _hasMesh = false;
};

}  // namespace engine
