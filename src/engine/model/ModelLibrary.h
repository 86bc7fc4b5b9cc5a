#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "engine/model/ModelBuilder.h"

namespace engine {

class Assets;

using ModelColors = OrderedMap<std::string, Color>;

/// What one view of a model changes about it.
struct ModelLook {
  ModelColors colors;  // by the names of the recipe
  vec2 stretch{0};     // as of a piece
  bool isMirrored = false;
};

/// All models, by the key of their recipe. Their shapes are built when the first mesh is asked for, then for all models
/// known by then at once on all processors: whoever draws nothing never pays for them.
class ModelLibrary {
 public:
  explicit ModelLibrary(const Assets& assets);
  ~ModelLibrary();

  /// The parts of a model. A broken recipe is logged once and gives a single empty part.
  const Model& Find(const std::string& key);
  /// The mesh of a part, the same object for all who look alike; none where there is nothing to see.
  std::shared_ptr<const Mesh> MeshOf(const std::string& key, std::string_view part, const ModelLook& look = {});

 private:
  struct Entry;

  Entry& EntryOf(const std::string& key);
  const Recipe& RecipeOf(const std::string& key);
  void BuildWaiting();

  const Assets& _assets;
  std::map<std::string, std::unique_ptr<Recipe>> _recipes;
  std::map<std::string, std::unique_ptr<Entry>> _entries;
  std::vector<Entry*> _waiting;
};

}  // namespace engine
