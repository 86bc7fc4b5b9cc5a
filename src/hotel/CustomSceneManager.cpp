/*
 * Passes requests to load and unload scenes on to the engine, and repeats the engine's scene
 * events as its own. It subscribes in its constructor, so scenes loaded before that aren't
 * announced.
 */
#include "hotel/CustomSceneManager.h"

#include "engine/App.h"

namespace game {

namespace {

engine::Scenes& Scenes() { return engine::App::Get().scenes; }

}  // namespace

CustomSceneManager::CustomSceneManager() {
  Scenes().onLoaded.Add(this, &CustomSceneManager::SceneManager_SceneLoaded);
  Scenes().onUnloaded.Add(this, &CustomSceneManager::SceneManager_SceneUnloaded);
}

void CustomSceneManager::LoadScene(std::string name, engine::SceneMode mode) {
  // Nobody awaits this load, so callers who need to know when it ends must listen to OnSceneLoaded
  // or use LoadSceneAsync.
  Scenes().Load(std::move(name), mode).Detach();
}

engine::Task<engine::Ref<engine::Scene>> CustomSceneManager::LoadSceneAsync(std::string name, engine::SceneMode mode) {
  return Scenes().Load(std::move(name), mode);
}

engine::Task<engine::Ref<engine::Scene>> CustomSceneManager::LoadAddressablesSceneAsync(std::string name,
                                                                                        engine::SceneMode mode) {
  return Scenes().Load(std::move(name), mode);  // the engine finds hotel scenes in the hotels' own folders
}

engine::Task<> CustomSceneManager::UnloadScene(std::string name) { return Scenes().Unload(std::move(name)); }

}  // namespace game
