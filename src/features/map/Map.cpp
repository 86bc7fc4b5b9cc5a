#include "core/GameEventSystem.h"
#include "economy/balance/TessomGameConfig.h"
#include "features/map/MapLocation.h"
#include "features/map/MapScreen.h"
#include "hotel/Feature.h"
#include "hotel/GameSession.h"
#include "hotel/rooms/Elevator.h"
#include "hotel/worlds/BuilderEvents.h"

/// The map: the world above the hotels, on which the player travels from one to another.
namespace game::map {

namespace {

/// Opens the map when the player enters the elevator, or asks for his next goal while nothing is for sale. Does nothing
/// if the world of the supply stations replaces the map.
engine::Task<> WaitForVisits(GameSession& hotel) {
  if (Remote().IsBuilderOn == 1) co_return;
  The<GameEventSystem>().Listener.Add(engine::Handler<const IEvent&>(hotel, [&hotel](const IEvent& evt) {
    if (evt.As<ElevatorEntered>() || evt.As<BuilderVisit>()) OpenMap(hotel).Detach();
  }));
}

}  // namespace

void Register(Feature& feature) {
  engine::RegisterComponent<MapButton>("MapButton");
  engine::RegisterComponent<MapCameraController>("MapCameraController");
  engine::RegisterComponent<MapIsland>("MapIsland");
  engine::RegisterComponent<MapLocation>("MapLocation");
  engine::RegisterComponent<MapScreen>("MapScreen");
  engine::RegisterComponent<SpecialMapIsland>("SpecialMapIsland");
  feature.WhenHotelOpens(WaitForVisits);
}

}  // namespace game::map
