#include "tests/hotel/Inn.h"

#include <doctest/doctest.h>

#include "core/Layers.h"
#include "core/ReactiveData.h"
#include "core/ServiceLocator.h"
#include "engine/assets/Assets.h"
#include "hotel/Customer.h"
#include "player/PlayerCharacter.h"
#include "startup/GameStateService.h"
#include "startup/GameTypes.h"
#include "tutorial/TutorialService.h"
#include "ui/UIController.h"

namespace tests {

using namespace startup;

Inn::Inn(const std::function<void(GameData&)>& change, const std::function<void(hotel::Hotel&)>& prepare)
    : hotels(run.Place<HotelsController>("HotelsController", {})) {
  RegisterGameTypes();
  core::DeclareLayers();
  engine::Assets& assets = run.app.assets;
  assets.Clone(*assets.ReadPrefab("Ui/Root"), run.scene.CreateNode("Interface"));
  data->ReadContent();
  data->FillRemoteBalance();
  data->Initialize();
  data->SwitchCurrentHotel(HotelId::Hotel_1);
  if (change) change(*data);
  players = std::make_shared<player::PlayerService>(hotels, data);
  players->Initialize();

  for (auto& node : assets.BuildScene("Hotel_1")) run.scene.Add(std::move(node));
  session = run.scene.Find<GameSession>();
  hotel = run.scene.Find<hotel::Hotel>();
  session->GameData = data;
  session->hotel = HotelId::Hotel_1;
  session->Hotel = hotel;
  session->GameState = std::make_shared<GameStateService>();
  session->ReactiveData = std::make_shared<core::ReactiveData>();
  session->Tutorial = std::make_shared<tutorial::TutorialService>();
  core::ServiceLocator<GameSession>::Register(session);
  hotels.Session = session;
  if (prepare) prepare(*hotel);
  const engine::Task<> start = hotel->Initialize(*session, *players);
  CHECK(run.Until("the hotel opens", 300, [&] { return hotel->IsInitialized(); }));
  session->GameState->SetState(GameStateType::Ingame);
}

Inn::~Inn() { core::ClearServices(); }

void Inn::StandAt(engine::vec3 place) { hotel->playerCharacter->GetNode().SetPosition(place); }

}  // namespace tests
