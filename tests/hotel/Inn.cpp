/*
 * Opens a complete hotel for tests: it loads the configuration and a saved game, provides the
 * services, builds the scene and runs frames until the hotel is initialized. The order is what
 * callers rely on, as each of the two callbacks has to run before its data is used.
 */
#include "tests/hotel/Inn.h"

#include <doctest/doctest.h>

#include "app/GameTypes.h"
#include "core/GameStateService.h"
#include "core/Layers.h"
#include "core/ServiceLocator.h"
#include "economy/ReactiveData.h"
#include "economy/balance/Configuration.h"
#include "economy/progress/GameData.h"
#include "engine/assets/Assets.h"
#include "engine/prefs/Preferences.h"
#include "hotel/HotelRoot.h"
#include "hotel/guests/Customer.h"
#include "hotel/player/PlayerCharacter.h"
#include "hotel/tutorial/TutorialService.h"
#include "tests/support/Services.h"
#include "ui/UIController.h"

namespace tests {

using namespace game;

Inn::Inn(const std::function<void()>& change, const std::function<void(game::Hotel&)>& prepare, const Site& site)
    : hotels(run.Place<HotelsController>("HotelsController", {})) {
  RegisterGameTypes();
  game::DeclareLayers();
  engine::Assets& assets = run.app.assets;
  assets.Clone(*assets.ReadPrefab("Ui/Root"), run.scene.CreateNode("Interface"));
  LoadConfiguration();
  StartSavedGame()->SwitchCurrentHotel(site.id);
  // The saved game and the balance exist by now, but nothing has been built from them, so edits
  // here take full effect.
  if (change) change();
  Provide<GameStateService>(std::make_shared<GameStateService>());
  Provide<ReactiveData>(std::make_shared<ReactiveData>());
  run.app.preferences.SetText("TutorialCompletedStates", "[1,3,4,8]");  // the first lessons are completed
  Provide<TutorialService>(std::make_shared<TutorialService>(hotels, TutorialData()));
  Provide<HotelsController>(hotels);
  players = std::make_shared<game::PlayerService>(hotels);
  players->Initialize();

  for (auto& node : assets.BuildScene(site.scene)) run.scene.Add(std::move(node));
  session = run.scene.Find<GameSession>();
  hotel = run.scene.Find<game::Hotel>();
  session->hotel = site.id;
  session->Hotel = hotel;
  Provide(*session);
  hotels.Session = session;
  // The scene is built but not initialized, which is the last moment to change its nodes.
  if (prepare) prepare(*hotel);
  // Kept in a variable so that the task lives on while the frames below run it to its end.
  const engine::Task<> start = run.scene.Find<HotelRoot>()->Initialize(*session, *players);
  CHECK(run.Until("the hotel opens", 300, [&] { return hotel->IsInitialized(); }));
  The<GameStateService>().SetState(GameStateType::Ingame);
}

void Inn::StandAt(engine::vec3 place) { hotel->playerCharacter->GetNode().SetPosition(place); }

}  // namespace tests
