#pragma once

#include <string>

#include "engine/data/Fields.h"
#include "engine/model/Mesh.h"
#include "engine/scene/Component.h"

namespace engine {

/// Shows a model (a recipe under content/models) on its node. The further parts of a model become child nodes named like
/// them, each with a view of its own, so that clips and code can move them.
class ModelView : public Component {
 public:
  std::string model;
  OrderedMap<std::string, Color> colors;  // replaces colours of the recipe by the names that it gives them
  Color tint;                             // multiplies all; alpha below 1 lets the ground shine through
  bool castsShadow = true;
  bool isStatic = false;  // stands still: its shadow is kept

  static void Describe(Fields<ModelView>& fields);
  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;

  /// Shows another model from now on.
  void SetModel(std::string key);
  const std::shared_ptr<const Mesh>& GetMesh() const { return _mesh; }

 private:
  std::shared_ptr<const Mesh> _mesh;
};

}  // namespace engine
