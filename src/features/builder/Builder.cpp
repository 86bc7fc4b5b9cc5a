/*
 * Plugs the builder world into the game: it registers the components and the popup by name, hands
 * the feature two tasks for when a hotel opens, and adds developer options. `Register` sets all
 * this up, and the helpers above it run later through the callbacks it passes on. The options that
 * change supplies go through `UpdateSupply`, so they share one order of steps, while `PrintNeeds`
 * only reads.
 */
#include "core/GameEventSystem.h"
#include "economy/progress/GameData.h"
#include "economy/progress/RoomSupply.h"
#include "engine/base/Log.h"
#include "features/builder/BuilderButton.h"
#include "features/builder/BuilderHudScreen.h"
#include "features/builder/StationLesson.h"
#include "features/builder/StationPopup.h"
#include "hotel/Feature.h"
#include "hotel/GameSession.h"
#include "hotel/rooms/Elevator.h"
#include "hotel/rooms/RoomResourcesManagementService.h"

/// The builder world, where water and electricity come from: the hotels on their islands in the clouds, and the
/// stations around them.
namespace game::builder {

namespace {

/// Unless the builder world is switched off, opens it on request and when the player enters the elevator.
engine::Task<> WaitForVisits(GameSession& hotel) {
  // The switch is read once per run of this task: if it is off, no listener is added and requests
  // for a visit go unanswered.
  if (!IsBuilderOn()) co_return;
  The<GameEventSystem>().Listener.Add(engine::Handler<const IEvent&>(hotel, [&hotel](const IEvent& evt) {
    // `OpenBuilder` takes the visit by value, so its coroutine may go on after the event is gone.
    if (const auto* visit = evt.As<BuilderVisit>()) OpenBuilder(hotel, *visit).Detach();
    if (evt.As<ElevatorEntered>()) OpenBuilder(hotel, {}).Detach();
  }));
}

// --- For developers ---

void UpdateSupply(const std::function<void(SupplyAmounts&)>& change) {
  // Works on the stored amounts themselves; `UpdateValues` has to follow, so that it reckons with
  // the changed ones.
  change(ExtraSupply(The<GameData>().CurrentHotelId()));
  The<RoomResourcesManagementService>().UpdateValues();
}

DeveloperOption AddSupply(const char* name, SupplyType type) {
  // The outer lambda copies `type` because it runs after this function has returned; the inner one
  // may capture by reference, since `UpdateSupply` calls it before returning. Amounts add up: 50
  // entered twice gives 100 more.
  return {name, 0, [type](int amount) { UpdateSupply([&](SupplyAmounts& extra) { extra[type] += amount; }); }};
}

// Reads the first hotel whichever one is open, whereas `UpdateSupply` changes the current one.
void PrintNeeds() {
  for (const auto& [type, need] :
       The<RoomResourcesManagementService>().GetRequiredResourcesForHotel(HotelId::Hotel_1)) {
    engine::LogInfo("The rooms of the first hotel need {} of {}", need, engine::ToName(type));
  }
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
  feature.ForDevelopers(
      {{"PrintCurrentRequiredResources", PrintNeeds},
       AddSupply("AddElectricity", SupplyType::Electricity),
       AddSupply("AddWater", SupplyType::Water),
       {"ResetAdditionalHotelResources", [] { UpdateSupply([](SupplyAmounts& extra) { extra.Clear(); }); }}});
}

}  // namespace game::builder
