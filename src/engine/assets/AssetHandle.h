#pragma once

#include <memory>
#include <stdexcept>
#include <string>
#include <utility>
#include <vector>

#include "engine/base/Event.h"
#include "engine/data/Fields.h"
#include "engine/task/Task.h"

namespace engine {

enum class LoadState { None, Loading, Done, Failed };

namespace detail {

/// The state of a load, whatever kind of asset it loads.
struct LoadProgress {
  LoadState state = LoadState::None;
  std::string error;
  std::vector<Handler<>> calls;

  void End(LoadState end);
};

}  // namespace detail

/// One load. Copies share it; the asset stays until the last copy is gone.
template <class T>
class AssetHandle {
 public:
  struct State : detail::LoadProgress {
    std::shared_ptr<T> asset;
  };

  AssetHandle() = default;
  explicit AssetHandle(std::shared_ptr<State> state) : _state(std::move(state)) {}

  LoadState Status() const { return _state ? _state->state : LoadState::None; }
  bool IsValid() const { return Status() != LoadState::None; }
  bool IsDone() const { return Status() == LoadState::Done || Status() == LoadState::Failed; }
  /// Null while loading and after a failure.
  std::shared_ptr<T> Get() const { return _state ? _state->asset : nullptr; }
  std::string Error() const { return _state ? _state->error : ""; }
  /// Runs `call` when the load ends, or at once if it has ended already. With `{owner, call}` the call is dropped once
  /// its owner is gone.
  void OnDone(Handler<> call) const {
    if (IsDone()) return call();
    if (_state) _state->calls.push_back(std::move(call));
  }

  /// Gives the asset; throws the load's error.
  struct Awaiter {
    std::shared_ptr<State> state;
    bool await_ready() { return !state || state->state == LoadState::Done || state->state == LoadState::Failed; }
    template <class Promise>
    void await_suspend(std::coroutine_handle<Promise> caller) {
      const auto shared = state;
      if (auto waiter = caller.promise().cell->Suspend()) {
        shared->calls.push_back(Handler<>([waiter = *waiter] { waiter.Resume(); }));
      }
    }
    std::shared_ptr<T> await_resume() {
      if (!state) throw std::logic_error("nothing is being loaded");
      if (state->state == LoadState::Failed) throw std::runtime_error(state->error);
      return state->asset;
    }
  };
  Awaiter operator co_await() const { return {_state}; }

 private:
  std::shared_ptr<State> _state;
};

/// The content folder of a kind of asset; specialise it for each kind.
template <class T>
struct AssetFolder;

/// Names an asset in content and carries its load. Copies are the same reference: they share load and use count. Two
/// places in content that name the same asset are two references.
template <class T>
class AssetRef {
 public:
  AssetRef() = default;
  explicit AssetRef(std::string key) {
    if (!key.empty()) _shared = std::make_shared<Shared>(Shared{std::move(key)});
  }

  const std::string& Key() const {
    static const std::string none;
    return _shared ? _shared->key : none;
  }
  bool IsSet() const { return _shared != nullptr; }
  AssetHandle<T> Handle() const { return _shared ? _shared->handle : AssetHandle<T>(); }
  /// How many users share the load. Each counts itself here, and the last to leave calls `Assets::Release`. Only for a
  /// reference that is set.
  int& Uses() const { return _shared->uses; }

  friend bool operator==(const AssetRef& a, const AssetRef& b) { return a._shared == b._shared; }

 private:
  friend class Assets;
  struct Shared {
    std::string key;
    AssetHandle<T> handle;
    int uses = 0;
  };
  std::shared_ptr<Shared> _shared;
};

template <class T>
struct ValueTypeOf<AssetRef<T>> {
  static ValueType Make() {
    ValueType type = detail::SimpleType<AssetRef<T>>(ValueKind::Asset, "key of an asset");
    type.folder = AssetFolder<T>::kName;
    type.setKey = [](void* ref, std::string key) { *static_cast<AssetRef<T>*>(ref) = AssetRef<T>(std::move(key)); };
    type.getKey = [](const void* ref) -> const std::string& { return static_cast<const AssetRef<T>*>(ref)->Key(); };
    return type;
  }
};

}  // namespace engine
