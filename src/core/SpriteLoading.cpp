/*
 * Counts the users of a sprite on its reference and hands it back to the assets when the last one
 * has released it.
 */
#include "core/SpriteLoading.h"

#include "engine/App.h"
#include "engine/base/Log.h"

namespace game {

engine::Task<std::shared_ptr<engine::Sprite>> LoadSprite(engine::SpriteRef spriteAsset) {
  engine::Assets& assets = engine::App::Get().assets;
  if (spriteAsset.Handle().Status() == engine::LoadState::Failed) assets.Release(spriteAsset);  // to load it again
  auto sprite = co_await assets.Load(spriteAsset);
  // Counted only after the wait: a load that throws leaves the count unchanged and needs no
  // release.
  ++spriteAsset.Uses();
  co_return sprite;
}

void ReleaseSprite(const engine::SpriteRef& spriteAsset) {
  if (!spriteAsset.IsSet()) return;
  if (spriteAsset.Uses() > 0) {
    --spriteAsset.Uses();
  } else {
    engine::LogWarning("Can't release, because _referencesCount == 0, probably already released");
  }
  // With two users, the first release stops here at 1 and the second goes on at 0.
  if (spriteAsset.Uses() > 0) return;
  if (spriteAsset.Handle().IsValid()) {
    engine::App::Get().assets.Release(spriteAsset);
  } else {
    engine::LogWarning("Trying to unload invalid operation handle");
  }
}

}  // namespace game
