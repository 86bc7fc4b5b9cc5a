#pragma once

#include <map>
#include <memory>
#include <mutex>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "engine/model/ModelBuilder.h"
#include "engine/task/WorkerPool.h"

namespace engine {

class Assets;

using ModelColors = OrderedMap<std::string, Color>;

/// What one view of a model changes about it.
struct ModelLook {
  ModelColors colors;  // by the names of the recipe
  vec2 stretch{0};     // as of a piece
  bool isMirrored = false;
};

/// All models, by the key of their recipe. From the first mesh that is asked for, the shapes of every known model are
/// built beside the main loop: whoever draws nothing never pays for them, and whoever draws a model that was known for
/// a while needn't wait.
class ModelLibrary {
 public:
  explicit ModelLibrary(const Assets& assets);
  ~ModelLibrary();

  /// The parts of a model. A broken recipe is logged once and gives a single empty part. May run on any thread.
  const Model& Find(const std::string& key);
  /// The mesh of a part, the same object for all who look alike; none where there is nothing to see.
  std::shared_ptr<const Mesh> MeshOf(const std::string& key, std::string_view part, const ModelLook& look = {});
  /// Whether its meshes can be had without waiting for the workers.
  bool IsBuilt(const std::string& key);
  /// Lets go of the meshes that no view holds, as those of the last hotel. Who asks again gets them painted anew.
  void ForgetUnused();

 private:
  struct Entry;

  Entry& EntryOf(const std::string& key);
  const Recipe& RecipeOf(const std::string& key);
  void BuildAll();
  void BuildSoon(Entry& entry);
  void Build(Entry& entry);

  const Assets& _assets;
  std::recursive_mutex _mutex;  // for all that follows; what an entry holds stays where it is
  std::map<std::string, std::unique_ptr<Recipe>> _recipes;
  std::map<std::string, std::unique_ptr<Entry>> _entries;
  bool _isDrawn = false;
  WorkerPool _workers{4};
};

}  // namespace engine
