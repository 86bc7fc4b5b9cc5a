#pragma once

#include <cstdint>
#include <stdexcept>
#include <string>
#include <type_traits>

namespace engine {

class Mortal;

/// Thrown by `->` and `*` of an empty Ref, so that one missing object costs a log line and not the game.
class MissingObject : public std::runtime_error {
 public:
  explicit MissingObject(bool wasSet);
};

/// Something that ends when its owner ends: a running task, a tween. Kept in the owner's list.
class LifeBound {
 public:
  LifeBound() = default;
  LifeBound(const LifeBound&) = delete;
  LifeBound& operator=(const LifeBound&) = delete;

  void BindTo(const Mortal& owner);
  void Unbind();
  bool IsBound() const { return _link != nullptr; }

 protected:
  virtual ~LifeBound() { Unbind(); }
  virtual void OnOwnerGone() = 0;

 private:
  friend class Mortal;
  LifeBound** _link = nullptr;  // the pointer that points at this entry
  LifeBound* _next = nullptr;
};

/// What is left of an object after its death: enough for a Ref to know that it is gone.
struct LifeCell {
  Mortal* object = nullptr;  // null once the object is gone
  int holders = 1;
  std::uint64_t id = 0;  // 0 until somebody asks for it

  void Hold() { ++holders; }
  void Release() {
    if (--holders == 0) delete this;
  }
  /// Given on the main loop, when first asked for: objects are made on any thread, in any order, but their ids must be
  /// the same in each run.
  std::uint64_t Id();
};

/// Base of everything that others point at without owning it: they hold a Ref, and work that is bound to it
/// (`LifeBound`) ends with it.
class Mortal {
 public:
  Mortal(const Mortal&) = delete;
  Mortal& operator=(const Mortal&) = delete;
  virtual ~Mortal();

  /// Unique in this run and never 0. A Ref still knows it when the object is gone, so it may serve as a key. Not for
  /// worker threads.
  std::uint64_t Id() const { return _cell->Id(); }

 protected:
  Mortal();

  /// Stops the tasks and tweens of this object; its Refs still resolve.
  void EndBoundWork();
  /// From here on every Ref to this object reads null. Called by the destructor at the latest.
  void EndLife();

 private:
  friend class LifeBound;
  template <class T>
  friend class Ref;

  LifeCell* _cell;
  LifeBound* _bound = nullptr;
};

/// A pointer that knows whether its object still exists. Never owns it.
template <class T>
class Ref {
 public:
  Ref() = default;
  Ref(std::nullptr_t) {}
  Ref(T* object) : _object(object), _cell(object ? static_cast<const Mortal*>(object)->_cell : nullptr) { Hold(); }
  Ref(T& object) : Ref(&object) {}
  Ref(const Ref& other) : _object(other._object), _cell(other._cell) { Hold(); }
  template <class U>
    requires std::is_convertible_v<U*, T*>
  Ref(const Ref<U>& other) : _object(other.Get()), _cell(other._cell) {
    Hold();
  }
  ~Ref() {
    if (_cell) _cell->Release();
  }
  Ref& operator=(const Ref& other) {
    Ref copy(other);
    std::swap(_object, copy._object);
    std::swap(_cell, copy._cell);
    return *this;
  }

  T* Get() const { return _cell && _cell->object ? _object : nullptr; }
  explicit operator bool() const { return Get() != nullptr; }
  T* operator->() const { return &**this; }
  T& operator*() const {
    if (T* object = Get()) return *object;
    throw MissingObject(_cell != nullptr);
  }

  /// True for "was set, and the object is gone since"; false for "never set".
  bool IsDestroyed() const { return _cell && !_cell->object; }
  /// The id of the object, also after its death; 0 when never set.
  std::uint64_t Id() const { return _cell ? _cell->Id() : 0; }

  friend bool operator==(const Ref& a, const Ref& b) { return a._cell == b._cell; }
  friend bool operator==(const Ref& a, const T* b) { return a.Get() == b; }
  friend bool operator==(const Ref& a, std::nullptr_t) { return !a.Get(); }

 private:
  template <class U>
  friend class Ref;

  void Hold() {
    if (_cell) _cell->Hold();
  }

  T* _object = nullptr;
  LifeCell* _cell = nullptr;
};

}  // namespace engine
