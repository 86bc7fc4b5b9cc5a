#include "core/Disposable.h"

#include "engine/base/Log.h"

namespace game {

Disposables::~Disposables() {
  try {
    Dispose();
  } catch (const std::exception& error) {
    engine::LogError("Disposing failed: {}", error.what());
  }
}

void Disposables::Add(DisposablePtr disposable) {
  if (_isDisposing) {
    if (disposable) disposable->Dispose();
    return;
  }
  _disposables.push_back(std::move(disposable));
}

void Disposables::Dispose() {
  if (_isDisposed) return;
  _isDisposed = _isDisposing = true;
  for (const DisposablePtr& disposable : _disposables) {
    if (disposable) disposable->Dispose();
  }
  _disposables.clear();
  _isDisposing = false;
}

void BaseDisposable::Dispose() {
  if (Disposed()) return;
  _disposables.Dispose();
  OnDispose();
}

}  // namespace game
