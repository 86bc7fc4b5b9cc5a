#pragma once

#include <memory>
#include <vector>

#include "engine/base/Mortal.h"

namespace game {

/// Something that can be ended before its memory goes: a subscription, a loaded asset, a whole feature.
class IDisposable {
 public:
  virtual ~IDisposable() = default;
  /// Ends it. Again does nothing.
  virtual void Dispose() = 0;
};

using DisposablePtr = std::shared_ptr<IDisposable>;

/// What one owner ends together, in the order in which it was added. For components, which can't be a BaseDisposable;
/// everybody else derives from that.
class Disposables : public IDisposable {
 public:
  ~Disposables() override;

  /// Nothing and doubles are fine. What is added while the list is being disposed ends at once; what is added after
  /// that stays alive: whoever waited for it must look at `Disposed` and release it.
  void Add(DisposablePtr disposable);
  void Dispose() override;
  /// True from the begin of `Dispose` on.
  bool Disposed() const { return _isDisposed; }

 private:
  std::vector<DisposablePtr> _disposables;
  bool _isDisposed = false;
  bool _isDisposing = false;
};

/// Base of every object that owns subscriptions, children, loaded assets or views: disposing it ends all of them. Its
/// handlers and tasks end with its memory at the latest.
class BaseDisposable : public IDisposable, public engine::Mortal {
 public:
  void Dispose() final;
  bool Disposed() const { return _disposables.Disposed(); }

 protected:
  /// Gives back what it was given, so that a child can be made, kept and registered in one line.
  template <class T>
  std::shared_ptr<T> AddDisposable(std::shared_ptr<T> disposable) {
    _disposables.Add(disposable);
    return disposable;
  }
  /// For what isn't registered: events, nodes, timers. Runs once, after all children. Not called by the destructor.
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
