#pragma once

#include <string>

#include "engine/scene/Scene.h"

namespace game {

/// The one place through which the game loads and unloads scenes.
class CustomSceneManager : public engine::Mortal {
 public:
  CustomSceneManager();

  /// Raised for every scene, whoever loaded it.
  engine::Event<engine::Scene&, engine::SceneMode> OnSceneLoaded;
  engine::Event<engine::Scene&> OnSceneUnloaded;

  /// Loads a built-in scene in a later frame.
  void LoadScene(std::string name, engine::SceneMode mode);
  engine::Task<engine::Ref<engine::Scene>> LoadSceneAsync(std::string name, engine::SceneMode mode);
  /// Loads the scene of a hotel, named by its HotelId, from the hotel's content.
  engine::Task<engine::Ref<engine::Scene>> LoadAddressablesSceneAsync(std::string name, engine::SceneMode mode);
  engine::Task<> UnloadScene(std::string name);

 private:
  void SceneManager_SceneLoaded(engine::Scene& scene, engine::SceneMode mode) { OnSceneLoaded.Raise(scene, mode); }
  void SceneManager_SceneUnloaded(engine::Scene& scene) { OnSceneUnloaded.Raise(scene); }
};

}  // namespace game
