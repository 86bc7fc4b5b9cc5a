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

/// A value of content with its parameters put in. It knows where it was written, so that an error names the right
/// place.
struct ContentValue {
  std::shared_ptr<const Json> json;
  ContentPlace place;
};

/// The fields from which a component is to be built, with all overrides applied.
struct ComponentPlan {
  const ComponentType* type;
  ContentPlace source;
  bool isEnabled = true;
  OrderedMap<std::string, ContentValue> fields;
};

/// A node to be built, with prefabs, parameters and overrides already merged.
struct NodePlan {
  std::string name;
  vec3 position{0}, angles{0}, scale{1};
  bool isActive = true;
  unsigned layers = 1;
  std::vector<ComponentPlan> components;
  std::vector<std::unique_ptr<NodePlan>> children;

  /// The node below this one with a path such as "Desk/Bell"; null when missing.
  NodePlan* Find(std::string_view path);
};

/// Reads the plan of a prefab, or of the nodes of a scene. Whatever is wrong in them is left out and added to
/// `problems`; only a missing or unreadable file throws.
std::unique_ptr<NodePlan> PlanPrefab(const Assets& assets, std::string_view key, std::vector<ContentProblem>& problems);
std::vector<std::unique_ptr<NodePlan>> PlanScene(const Assets& assets, std::string_view name,
                                                 std::vector<ContentProblem>& problems);

}  // namespace engine
