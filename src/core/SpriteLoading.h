#pragma once

#include "core/Disposable.h"
#include "engine/assets/Assets.h"

/// Icons that many views show at once: loaded with the first user of a reference, released with the last one.
namespace game {

/// Counts as a use once the sprite is loaded. Throws when the load fails.
engine::Task<std::shared_ptr<engine::Sprite>> LoadSprite(engine::SpriteRef spriteAsset);
/// To be called once for each `LoadSprite` that succeeded.
void ReleaseSprite(const engine::SpriteRef& spriteAsset);

/// Releases a loaded sprite when this is disposed.
class SpriteDisposer : public IDisposable {
 public:
  explicit SpriteDisposer(engine::SpriteRef sprite) : _sprite(std::move(sprite)) {}
  void Dispose() override {
    if (_sprite.IsSet()) ReleaseSprite(std::exchange(_sprite, {}));
  }

 private:
  engine::SpriteRef _sprite;
};

/// Abandons a load when this is disposed.
template <class T>
class AddressableDisposer : public IDisposable {
 public:
  explicit AddressableDisposer(engine::AssetHandle<T> handle) : _handle(std::move(handle)) {}
  void Dispose() override { _handle = {}; }

 private:
  engine::AssetHandle<T> _handle;
};

}  // namespace game
