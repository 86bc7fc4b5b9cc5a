#pragma once

#include <filesystem>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/AssetHandle.h"
#include "engine/assets/Bundles.h"
#include "engine/scene/Node.h"

/// Everything under content/, by key; see docs/CONTENT.md.
///
/// A key is the path of the file below its folder, without ending: the prefab "Vfx/StarPuff" is
/// content/prefabs/Vfx/StarPuff.json. What belongs to one hotel alone may lie in the hotel's own folder: "Hotel_2/Palm"
/// is also looked for in content/hotels/Hotel_2/prefabs/Palm.json.
namespace engine {

class Assets;
class ModelLibrary;
class Sprite;
struct ContentProblem;
struct SoundClip;
struct UsedAsset;

/// A node tree to copy, as read from a prefab file.
class Prefab {
 public:
  explicit Prefab(std::unique_ptr<Node> root) : _root(std::move(root)) {}
  const Node& Root() const { return *_root; }

 private:
  std::unique_ptr<Node> _root;  // in no scene: none of its hooks ever runs
};

template <>
struct AssetFolder<Sprite> {
  static constexpr std::string_view kName = "sprites";
};
template <>
struct AssetFolder<Prefab> {
  static constexpr std::string_view kName = "prefabs";
};
template <>
struct AssetFolder<SoundClip> {
  static constexpr std::string_view kName = "sounds";
};
template <Described T>
struct AssetFolder<T> {
  static constexpr std::string_view kName = "config";
};

using SpriteRef = AssetRef<Sprite>;
using PrefabRef = AssetRef<Prefab>;
using SoundRef = AssetRef<SoundClip>;

/// How a kind of asset is read. `prepare` mostly runs on a worker thread, `finish` always on the main one.
struct AssetReader {
  std::string_view folder;
  std::shared_ptr<void> (*prepare)(const std::filesystem::path& file) = nullptr;
  std::shared_ptr<void> (*finish)(Assets& assets, const std::string& key, std::shared_ptr<void> prepared) = nullptr;
};

class Assets {
 public:
  explicit Assets(std::filesystem::path contentFolder);
  ~Assets();

  const std::filesystem::path& Folder() const { return _folder; }
  /// The file behind a key, whatever its ending; nothing when it doesn't exist.
  std::optional<std::filesystem::path> FindFile(std::string_view folder, std::string_view key) const;

  /// What to say when there is no file behind a key: where it was looked for, and which name is near.
  std::string DescribeMissing(std::string_view folder, std::string_view key) const;

  /// Starts a load; it ends in the next frame, or perhaps a few frames later when the clock runs in real time. T:
  /// Sprite, Prefab, SoundClip, or any described class, which is then read from config/. An asset that somebody still
  /// holds is not read again.
  template <class T>
  AssetHandle<T> Load(std::string_view key) {
    auto state = std::make_shared<typename AssetHandle<T>::State>();
    state->state = LoadState::Loading;
    Start(ReaderOf<T>(), std::string(key), [state](std::shared_ptr<void> asset, std::string error) {
      state->asset = std::static_pointer_cast<T>(std::move(asset));
      state->error = std::move(error);
      state->End(state->asset ? LoadState::Done : LoadState::Failed);
    });
    return AssetHandle<T>(state);
  }
  /// The load of this reference; starts it if that hasn't happened yet.
  template <class T>
  AssetHandle<T> Load(const AssetRef<T>& ref) {
    if (!ref.IsSet()) return Load<T>("");
    if (!ref.Handle().IsValid()) ref._shared->handle = Load<T>(ref.Key());
    return ref.Handle();
  }
  /// Forgets the load of this reference; it may be loaded anew.
  template <class T>
  void Release(const AssetRef<T>& ref) {
    if (ref.IsSet()) ref._shared->handle = {};
  }

  /// Creates a prefab below a node (none: at the top of the first scene) in a later frame, never inside the call, in
  /// the order of the requests; "created" and "enabled" have then run. Empty when it fails, which `onFailed` reports.
  /// Nothing is created when whoever awaited it is gone by then.
  Task<Ref<Node>> Instantiate(std::string key, Ref<Node> parent);
  /// `done` gets null when it fails.
  void Instantiate(std::string key, Ref<Node> parent, Handler<Node*> done);

  /// Reads a prefab now; from then on it is cached. Throws when there is none.
  std::shared_ptr<Prefab> ReadPrefab(std::string_view key);
  /// For a prefab that may be placed later: reads it and builds its models on a worker thread, so that no frame waits.
  void Preload(const std::string& prefab);
  /// Copies a loaded prefab at once.
  Node& Clone(const Prefab& prefab, Node& parent) { return Clone(prefab.Root(), parent); }
  /// Copies a node of a scene with everything below, at once: components through their field tables; references inside
  /// the tree then point into the copy.
  Node& Clone(const Node& original, Node& parent);

  /// Reads a described class from a file under config/ at once: mostly for start-up. Throws when the file is missing or
  /// isn't JSON; a wrong entry is logged with file and line, and its field keeps its value.
  template <class T>
  void Read(std::string_view key, T& into) {
    ReadConfig(key, *TypeOfValue<T>(), &into);
  }

  /// Simulated downloads of hotel content.
  Bundles bundles;

  /// Raised for every load that fails; without a listener the failure is logged.
  Event<std::string, std::string> onFailed;  // key, reason

  /// Hands finished loads to those who wait for them.
  void DeliverFinished();
  /// Starts building the nodes of a scene on a worker thread, and the prefabs and models that they refer to;
  /// `BuildScene` then takes the nodes, and waits if they aren't ready.
  void PrepareScene(const std::string& name);
  bool IsSceneReady(const std::string& name);
  /// The nodes of content/scenes/NAME.json, or of a hotel's own folder. Throws when it is missing.
  std::vector<std::unique_ptr<Node>> BuildScene(const std::string& name);

 private:
  using Finished = std::function<void(std::shared_ptr<void> asset, std::string error)>;

  template <class T>
  static const AssetReader& ReaderOf();
  std::optional<std::filesystem::path> SearchFile(std::string_view folder, std::string_view key) const;
  void Start(const AssetReader& reader, std::string key, Finished finished);
  void ReadConfig(std::string_view key, const ValueType& type, void* into);
  std::shared_ptr<Prefab> ReadPrefab(std::string_view key, std::vector<UsedAsset>* used);
  void Preload(std::vector<UsedAsset> used, ModelLibrary& models);
  Node* CreateInstance(const std::string& key, const Ref<Node>& parent);
  void Report(const std::string& key, const std::string& reason);

  std::filesystem::path _folder;
  struct Data;
  std::unique_ptr<Data> _data;
};

template <>
const AssetReader& Assets::ReaderOf<Sprite>();
template <>
const AssetReader& Assets::ReaderOf<Prefab>();
template <>
const AssetReader& Assets::ReaderOf<SoundClip>();

/// Configuration records: any described class.
template <class T>
const AssetReader& Assets::ReaderOf() {
  static const AssetReader reader{"config", nullptr, [](Assets& assets, const std::string& key, std::shared_ptr<void>) {
                                    auto record = std::make_shared<T>();
                                    assets.Read(key, *record);
                                    return std::static_pointer_cast<void>(record);
                                  }};
  return reader;
}

}  // namespace engine
