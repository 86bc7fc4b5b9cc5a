#pragma once

#include <array>
#include <cstring>
#include <functional>
#include <memory>
#include <type_traits>
#include <vector>

#include "engine/base/Mortal.h"

namespace engine {

/// A callback that can be compared: two handlers are equal when they name the same method of the same object, or when
/// one is a copy of the other. A handler whose object is gone is never called, provided that the object is `Mortal`.
template <class... Args>
class Handler {
 public:
  Handler() = default;

  template <class Object, class Class, class Result, class... Params>
  Handler(Object* object, Result (Class::*method)(Params...))
      : _call([object, method](Args... args) { (object->*method)(args...); }), _object(object) {
    static_assert(sizeof(method) <= sizeof(_method));
    std::memcpy(_method.data(), &method, sizeof(method));
    if constexpr (std::is_base_of_v<Mortal, Object>) _owner = object;
  }

  template <class Function>
    requires(!std::is_same_v<std::remove_cvref_t<Function>, Handler> && std::is_invocable_v<Function&, Args...>)
  Handler(Function function)
      : _call(std::move(function)), _copyMark(std::make_shared<char>()) {}

  /// A function that is called only while `owner` exists.
  template <class Function>
    requires std::is_invocable_v<Function&, Args...>
  Handler(const Mortal& owner, Function function) : Handler(std::move(function)) {
    _owner = const_cast<Mortal*>(&owner);
  }

  explicit operator bool() const { return static_cast<bool>(_call); }
  bool IsOwnerGone() const { return _owner.IsDestroyed(); }

  void operator()(Args... args) const {
    if (_call && !IsOwnerGone()) _call(args...);
  }

  friend bool operator==(const Handler& a, const Handler& b) {
    return a._object == b._object && a._method == b._method && a._copyMark == b._copyMark;
  }

 private:
  std::function<void(Args...)> _call;
  const void* _object = nullptr;
  std::array<char, 16> _method{};
  std::shared_ptr<char> _copyMark;
  Ref<Mortal> _owner;
};

/// A list of handlers, called in the order in which they were added. Each raise walks the list as it was at its start:
/// a handler added meanwhile is not called by it, one removed meanwhile still is. An exception stops the rest and
/// reaches whoever raised the event.
template <class... Args>
class Event {
 public:
  void Add(Handler<Args...> handler) {
    auto changed = Copy();
    changed->push_back(std::move(handler));
    _handlers = std::move(changed);
  }
  template <class Object, class Method>
    requires std::is_member_function_pointer_v<Method>
  void Add(Object* object, Method method) {
    Add(Handler<Args...>(object, method));
  }

  /// Removes the last equal handler, if there is one.
  void Remove(const Handler<Args...>& handler) {
    if (!_handlers) return;
    auto changed = Copy();
    for (auto it = changed->rbegin(); it != changed->rend(); ++it) {
      if (!(*it == handler)) continue;
      changed->erase(std::next(it).base());
      break;
    }
    _handlers = std::move(changed);
  }
  template <class Object, class Method>
    requires std::is_member_function_pointer_v<Method>
  void Remove(Object* object, Method method) {
    Remove(Handler<Args...>(object, method));
  }

  void Raise(Args... args) const {
    const auto handlers = _handlers;
    if (!handlers) return;
    for (const auto& handler : *handlers) handler(args...);
  }

  bool IsEmpty() const { return !_handlers || _handlers->empty(); }
  void Clear() { _handlers.reset(); }

 private:
  using List = std::vector<Handler<Args...>>;

  std::shared_ptr<List> Copy() const {
    auto copy = std::make_shared<List>();
    if (!_handlers) return copy;
    copy->reserve(_handlers->size() + 1);
    for (const auto& handler : *_handlers) {
      if (!handler.IsOwnerGone()) copy->push_back(handler);
    }
    return copy;
  }

  std::shared_ptr<const List> _handlers;
};

}  // namespace engine
