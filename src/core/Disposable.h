#pragma once

#include <memory>
#include <vector>

#include "engine/base/Mortal.h"

namespace game {

/// Something that can be shut down before it is destroyed: a subscription, a loaded asset, a whole feature.
class IDisposable {
 public:
  virtual ~IDisposable() = default;
  /// Disposing again does nothing.
  virtual void Dispose() = 0;
};

using DisposablePtr = std::shared_ptr<IDisposable>;

/// Disposes of several things together, in the order in which they were added. Mostly for components, which can't
/// derive from BaseDisposable.
class Disposables : public IDisposable {
 public:
  ~Disposables() override;

  /// Null and repeated entries are fine. Anything added while `Dispose` runs is disposed at once. Anything added after
  /// that isn't: code that waited for a load must check `Disposed` and release the result itself.
  void Add(DisposablePtr disposable);
  void Dispose() override;
  /// True as soon as `Dispose` begins.
  bool Disposed() const { return _isDisposed; }

 private:
  std::vector<DisposablePtr> _disposables;
  bool _isDisposed = false;
  bool _isDisposing = false;
};

/// Base of objects that own subscriptions, children, loaded assets or views: disposing such an object disposes all of
/// them. Its own handlers and tasks end at the latest when it is destroyed.
class BaseDisposable : public IDisposable, public engine::Mortal {
 public:
  void Dispose() final;
  bool Disposed() const { return _disposables.Disposed(); }

 protected:
  /// Returns its argument, so that a child can be made, kept and registered in one line.
  template <class T>
  std::shared_ptr<T> AddDisposable(std::shared_ptr<T> disposable) {
    _disposables.Add(disposable);
    return disposable;
  }
  /// For subclasses: ends whatever wasn't passed to `AddDisposable`, such as events, nodes and timers. Runs once, after
  /// all children were disposed. Not called by the destructor.
  virtual void OnDispose() {}

 private:
  Disposables _disposables;
};

/// One of several states of a feature. Its owner makes it, registers it and calls `Initialize` once.
class BaseState : public BaseDisposable {
 public:
  virtual void Initialize() = 0;
};

}  // namespace game
