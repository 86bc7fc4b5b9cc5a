#pragma once

#include <filesystem>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Event.h"
#include "engine/data/Fields.h"
#include "engine/scene/Node.h"
#include "engine/task/Task.h"

/// Everything under content/, by key.
///
/// A key is the path of the file below its folder, without ending: the prefab "Vfx/StarPuff" is
/// content/prefabs/Vfx/StarPuff.json. Folders: prefabs, scenes, models, sprites, sounds, config, texts.
namespace engine {

class Sprite;
struct SoundClip;

enum class LoadState { None, Loading, Done, Failed };

/// One load. Copies share it; it stays until the last one is gone or somebody releases it.
template <class T>
class AssetHandle {
 public:
  struct State {
    LoadState state = LoadState::None;
    std::shared_ptr<T> asset;
    std::string error;
    std::vector<Waiter> waiters;
    std::vector<std::function<void()>> calls;
  };

  AssetHandle() = default;
  explicit AssetHandle(std::shared_ptr<State> state) : _state(std::move(state)) {}

  LoadState Status() const { return _state ? _state->state : LoadState::None; }
  bool IsValid() const { return Status() != LoadState::None; }
  bool IsDone() const { return Status() == LoadState::Done || Status() == LoadState::Failed; }
  /// None while loading and after a failure.
  std::shared_ptr<T> Get() const { return _state ? _state->asset : nullptr; }
  const std::string& Error() const { return _state->error; }
  /// At once when the load has ended already.
  void OnDone(std::function<void()> call) const {
    if (IsDone()) return call();
    _state->calls.push_back(std::move(call));
  }

  /// Gives the asset; throws the load's error.
  struct Awaiter {
    std::shared_ptr<State> state;
    bool await_ready() { return state->state == LoadState::Done || state->state == LoadState::Failed; }
    template <class Promise>
    void await_suspend(std::coroutine_handle<Promise> caller) {
      const auto shared = state;
      if (auto waiter = caller.promise().cell->Suspend()) shared->waiters.push_back(*waiter);
    }
    std::shared_ptr<T> await_resume() {
      if (state->state == LoadState::Failed) throw std::runtime_error(state->error);
      return state->asset;
    }
  };
  Awaiter operator co_await() const { return {_state}; }

 private:
  std::shared_ptr<State> _state;
};

/// Names an asset in content and carries its own load: two references to one key have two handles.
template <class T>
class AssetRef {
 public:
  AssetRef() = default;
  explicit AssetRef(std::string key) : key(std::move(key)) {}

  std::string key;
  AssetHandle<T> handle;

  bool IsSet() const { return !key.empty(); }
};

/// A node tree to copy, as read from a prefab file.
class Prefab;

using SpriteRef = AssetRef<Sprite>;
using PrefabRef = AssetRef<Prefab>;
using SoundRef = AssetRef<SoundClip>;

class Assets {
 public:
  explicit Assets(std::filesystem::path contentFolder);
  ~Assets();

  const std::filesystem::path& Folder() const { return _folder; }

  /// Starts a load; ready a fixed number of frames later. T: Sprite, Prefab, SoundClip, or any described class, which is
  /// then read from config/.
  template <class T>
  AssetHandle<T> Load(std::string_view key);
  template <class T>
  AssetHandle<T> Load(AssetRef<T>& ref) {
    if (!ref.handle.IsValid()) ref.handle = Load<T>(ref.key);
    return ref.handle;
  }
  /// Forgets the load of this reference; it may be loaded anew.
  template <class T>
  void Release(AssetRef<T>& ref) {
    ref.handle = {};
  }

  /// Creates a prefab below a node (none: at the top of the first scene) in a later frame, never inside the call, in the
  /// order of the requests; "created" and "enabled" have then run. Empty, with a log line, when it fails. An instance
  /// whose awaiting owner is gone by then is destroyed at once.
  Task<Ref<Node>> Instantiate(std::string key, Ref<Node> parent);
  void Instantiate(std::string key, Ref<Node> parent, std::function<void(Node*)> done);

  /// Copies a loaded prefab at once. Throws when it is broken.
  Node& Clone(const Prefab& prefab, Node& parent);
  /// Copies a living node with everything below, at once: components through their field tables, references inside the
  /// tree turned to the copy.
  Node& Clone(const Node& original, Node& parent);

  /// Reads a described class from a file under config/ now: for start-up and tests. Throws with file and line.
  template <class T>
  void Read(std::string_view key, T& into) {
    ReadConfig(key, *FieldsOf<T>(), &into);
  }

  /// Hears of every load that fails.
  Event<std::string, std::string> onFailed;  // key, reason

  /// Hands finished loads to those who wait for them.
  void DeliverFinished();
  /// The nodes of content/scenes/NAME.json, or of a hotel's own folder.
  std::vector<std::unique_ptr<Node>> BuildScene(const std::string& name);

 private:
  void ReadConfig(std::string_view key, const FieldTable& fields, void* into);

  std::filesystem::path _folder;
  struct Data;
  std::unique_ptr<Data> _data;
};

}  // namespace engine
