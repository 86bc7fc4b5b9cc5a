#include "core/Disposers.h"

#include "engine/App.h"
#include "engine/scene/Scene.h"

namespace game {

void GameObjectDisposer::Dispose() {
  if (_node) engine::Destroy(*_node);
  if (_component) engine::Destroy(*_component);
}

void SceneDisposer::Dispose() {
  if (_scene) engine::App::Get().scenes.Unload(_scene->Name()).Detach();
}

}  // namespace game
