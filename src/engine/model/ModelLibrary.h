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
  vec2 stretch{0};     // as in `Piece`
  bool isMirrored = false;
};

/// All models, by the key of their recipe. The first request for a mesh starts to build the shapes of all known models
/// on worker threads: a program that draws nothing never pays for them, and a model that has been known for a while is
/// ready when it is first drawn.
class ModelLibrary {
 public:
  explicit ModelLibrary(const Assets& assets);
  ~ModelLibrary();

  /// The parts of a model. A broken recipe is logged once and gives a single empty part. May run on any thread.
  const Model& Find(const std::string& key);
  /// The mesh of a part, shared by all views with the same look; null when there is nothing to see.
  std::shared_ptr<const Mesh> MeshOf(const std::string& key, std::string_view part, const ModelLook& look = {});
  /// Whether the meshes of a model can be had without waiting for the worker threads.
  bool IsBuilt(const std::string& key);
  /// Releases meshes that no view holds, such as those of the last hotel. They are painted anew when they are needed
  /// again.
  void ForgetUnused();

 private:
  struct Entry;

  Entry& EntryOf(const std::string& key);
  const Recipe& RecipeOf(const std::string& key);
  void BuildAll();
  void BuildSoon(Entry& entry);
  void Build(Entry& entry);

  const Assets& _assets;
  std::recursive_mutex _mutex;  // guards the recipes and entries; references to them stay valid
  std::map<std::string, std::unique_ptr<Recipe>> _recipes;
  std::map<std::string, std::unique_ptr<Entry>> _entries;
  bool _isDrawn = false;
  WorkerPool _workers{4};
};

}  // namespace engine
