/*
 * Builds the services one after another and enters each in the `ServiceLocator`. The order
 * matters: several constructors take services registered further up, so moving a line can leave
 * its dependencies unregistered. `UIController`, `NetworkTimeData` and `SoundData` are fetched but
 * not made here, so they must be registered before the call.
 */
#include "hotel/Services.h"

#include "core/GameStateService.h"
#include "core/NetworkTimeData.h"
#include "core/ServerTimeService.h"
#include "core/ServiceLocator.h"
#include "core/TimeService.h"
#include "economy/ReactiveData.h"
#include "economy/store/Cashier.h"
#include "engine/App.h"
#include "engine/assets/Assets.h"
#include "engine/scene/Scene.h"
#include "hotel/CustomSceneManager.h"
#include "hotel/Feature.h"
#include "hotel/GameEventsService.h"
#include "hotel/HotelsController.h"
#include "hotel/Moments.h"
#include "hotel/OpenHotel.h"
#include "hotel/SpecialHotelsService.h"
#include "hotel/hud/CountersRegistry.h"
#include "hotel/money/GivenBooster.h"
#include "hotel/player/PlayerService.h"
#include "hotel/rooms/RoomResourcesManagementService.h"
#include "hotel/tutorial/TutorialService.h"
#include "ui/SoundData.h"
#include "ui/SoundService.h"
#include "ui/UIController.h"
#include "ui/VfxService.h"
#include "ui/VibrationService.h"

namespace game {

namespace {

// Registers first and then fetches, so the returned reference is to the registered object, which
// the locator shares.
template <class T, class... Args>
T& Add(Args&&... args) {
  ServiceLocator<T>::Register(std::make_shared<T>(std::forward<Args>(args)...));
  return The<T>();
}

}  // namespace

void CreateServices() {
  Add<TimeService>();
  Add<ReactiveData>();
  Add<ServerTimeService>(ServerTimeService::Ctx{ServiceLocator<NetworkTimeData>::Shared()})
      .Initialize()
      .Detach();  // not awaited here: `OpenHotel` waits for the time servers' answer

  Add<CustomSceneManager>();
  Add<VibrationService>();
  Add<GameStateService>();
  // A component on a scene node, so it can't go through `Add`, which makes free-standing objects.
  // The services below that take `hotels` depend on this step.
  auto& hotels = engine::App::Get().scenes.Kept().CreateNode("HotelsController").Add<HotelsController>();
  hotels.openHotel = OpenHotel;
  ServiceLocator<HotelsController>::Register(hotels);
  Add<GameEventsService>(hotels, The<UIController>().PopupManager(), ServiceLocator<TimeService>::Shared(),
                         ServiceLocator<GameStateService>::Shared());
  Add<Moments>(The<GameEventsService>());
  Add<CountersRegistry>(hotels);
  // The lessons are read before the tutorial service is made, as its constructor takes them.
  TutorialData lessons;
  engine::App::Get().assets.Read("TutorialData", lessons);
  Add<TutorialService>(hotels, lessons);
  Add<SoundService>(The<TimeService>(), ServiceLocator<SoundData>::Shared());
  Add<VfxService>();
  Add<PlayerService>(hotels).Initialize();
  Add<GivenBooster>();
  Add<SpecialHotelsService>();
  // The cashier gets only a function for saving, not the controller itself. The lambda holds
  // `hotels` by reference, so the controller must outlive it.
  Add<Cashier>([&hotels] { return hotels.SaveNow(); });
  Add<RoomResourcesManagementService>(hotels);
  // Last, so that features can fetch any service registered above while they are being made.
  MakeFeatureServices();
}

}  // namespace game
