#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/base/Math.h"
#include "engine/base/OrderedMap.h"
#include "engine/data/Document.h"
#include "engine/scene/Component.h"

namespace engine {

class Assets;

/// A value of content with its parameters put in. It knows who wrote it, so that a wrong one is blamed on its author.
struct ContentValue {
  std::shared_ptr<const Json> json;
  ContentPlace place;
};

/// What a component is to be made of, after all overrides.
struct ComponentPlan {
  const ComponentType* type;
  ContentPlace source;
  bool isEnabled = true;
  OrderedMap<std::string, ContentValue> fields;
};

/// A node as prefabs, their parameters and their overrides describe it together.
struct NodePlan {
  std::string name;
  vec3 position{0}, angles{0}, scale{1};
  bool isActive = true;
  unsigned layers = 1;
  std::vector<ComponentPlan> components;
  std::vector<std::unique_ptr<NodePlan>> children;

  /// "Desk/Bell" below this node.
  NodePlan* Find(std::string_view path);
};

/// Reads the plan of a prefab, or of the nodes of a scene. What is wrong in them is added to the problems and left out;
/// only a missing or unreadable file throws.
std::unique_ptr<NodePlan> PlanPrefab(const Assets& assets, std::string_view key, std::vector<ContentProblem>& problems);
std::vector<std::unique_ptr<NodePlan>> PlanScene(const Assets& assets, std::string_view name,
                                                 std::vector<ContentProblem>& problems);

}  // namespace engine
