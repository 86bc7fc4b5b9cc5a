#pragma once

#include <memory>
#include <stdexcept>
#include <string>
#include <type_traits>
#include <typeinfo>
#include <utility>

#include "engine/scene/Component.h"

namespace game {

/// "PlayerService" for game::PlayerService.
std::string ShortTypeName(const std::type_info& type);
/// Releases all services, the last registered first. Called at the end of a game, or of a start that failed, so that a
/// program (or a test) can start another.
void ClearServices();

namespace detail {
void OnClearServices(void (*clear)());
[[noreturn]] void FailIsRegistered(const std::type_info& type);
[[noreturn]] void FailIsMissing(const std::type_info& type);
}  // namespace detail

/// At most one registered object of each type, so that code can fetch a service instead of being handed it. Plain
/// services are kept alive by their registration; components belong to their node, and their slot reads empty once they
/// are gone.
template <class T>
class ServiceLocator {
 public:
  static constexpr bool kIsComponent = std::is_base_of_v<engine::Component, T>;
  using Pointer = std::conditional_t<kIsComponent, engine::Ref<T>, std::shared_ptr<T>>;

  static void Register(Pointer instance) {
    if (IsRegistered()) detail::FailIsRegistered(typeid(T));
    if (!instance) throw std::logic_error("Cant register null instance as service");
    detail::OnClearServices(&Clear);
    _instance = std::move(instance);
  }

  /// Takes the place of whatever was registered.
  static void Replace(Pointer instance) {
    Clear();
    Register(std::move(instance));
  }

  /// None when nothing is registered.
  static T* Get() {
    if constexpr (kIsComponent) {
      return _instance.Get();
    } else {
      return _instance.get();
    }
  }

  /// Registers a new one when there is none.
  static T& GetOrMake() {
    if (!IsRegistered()) Register(std::make_shared<T>());
    return *Get();
  }

  /// The pointer itself, for callers that must keep the service alive.
  static const Pointer& Shared() { return _instance; }

  /// Does nothing unless this very object is registered.
  static void Unregister(const T* instance) {
    if (instance && Get() == instance) Clear();
  }

  static bool IsRegistered() { return static_cast<bool>(_instance); }

 private:
  static void Clear() {
    const Pointer ending = std::exchange(_instance, {});  // cleared first: the destructor may ask for this service
  }

  static inline Pointer _instance;
};

/// The one way to a service. Throws when there is none; callers that can do without it use `ServiceLocator<T>::Get()`.
template <class T>
T& The() {
  if (T* service = ServiceLocator<T>::Get()) return *service;
  detail::FailIsMissing(typeid(T));
}

}  // namespace game
