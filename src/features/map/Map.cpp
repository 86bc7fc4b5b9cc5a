#include "core/GameEventSystem.h"
#include "economy/balance/TessomGameConfig.h"
#include "features/map/MapLocation.h"
#include "features/map/MapScreen.h"
#include "hotel/Feature.h"
#include "hotel/GameSession.h"
#include "hotel/rooms/Elevator.h"
#include "hotel/worlds/BuilderEvents.h"

/// The world above the hotels: the way from one to the next.
namespace game::map {

namespace {

/// Who enters the elevator or has bought everything chooses where to go, unless another world has taken the place of
/// the map.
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
