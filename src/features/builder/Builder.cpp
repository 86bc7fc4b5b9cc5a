#include "core/GameEventSystem.h"
#include "features/builder/BuilderButton.h"
#include "features/builder/BuilderHudScreen.h"
#include "features/builder/StationLesson.h"
#include "features/builder/StationPopup.h"
#include "hotel/Feature.h"
#include "hotel/GameSession.h"
#include "hotel/rooms/Elevator.h"

/// Where water and electricity come from: the hotels on their islands in the clouds, and the stations around them.
namespace game::builder {

namespace {

/// The elevator leads here as well, as long as there is a builder world.
engine::Task<> WaitForVisits(GameSession& hotel) {
  if (!IsBuilderOn()) co_return;
  The<GameEventSystem>().Listener.Add(engine::Handler<const IEvent&>(hotel, [&hotel](const IEvent& evt) {
    if (const auto* visit = evt.As<BuilderVisit>()) OpenBuilder(hotel, *visit).Detach();
    if (evt.As<ElevatorEntered>()) OpenBuilder(hotel, {}).Detach();
  }));
}

}  // namespace

void Register(Feature& feature) {
  engine::RegisterComponent<BuilderButton>("BuilderButton");
  engine::RegisterComponent<BuilderCamera>("BuilderCamera");
  engine::RegisterComponent<BuilderHudScreen>("BuilderHudScreen");
  engine::RegisterComponent<BuilderLoadingScreen>("BuilderLoadingScreen");
  engine::RegisterComponent<BuilderWorld>("BuilderWorld");
  engine::RegisterComponent<HotelSite>("HotelSite");
  engine::RegisterComponent<StationLevelCell>("StationLevelCell");
  engine::RegisterComponent<SupplyBar>("SupplyBar");
  engine::RegisterComponent<SupplyIndicator>("SupplyIndicator");
  engine::RegisterComponent<SupplyLine>("SupplyLine");
  engine::RegisterComponent<SupplyStation>("SupplyStation");
  RegisterPopup<StationPopup>("StationPopup", "Popups/Station", PopupType::UpgradeStationPopup);
  RegisterStationLesson();
  feature.WhenHotelOpens(WatchStations);
  feature.WhenHotelOpens(WaitForVisits);
}

}  // namespace game::builder
