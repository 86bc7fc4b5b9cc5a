/*
 * Builds the long-lived services one after another and hands them back as one bundle. Most also go
 * into the ServiceLocator under their own type. The order matters, because later constructors take
 * earlier services as arguments, and the function is a coroutine because it waits for the server
 * time on the way.
 */
#include "startup/Services.h"

#include "core/GameEventsService.h"
#include "core/ReactiveData.h"
#include "core/ServiceLocator.h"
#include "engine/App.h"
#include "engine/scene/Scene.h"
#include "player/PlayerService.h"
#include "startup/CustomSceneManager.h"
#include "startup/GameData.h"
#include "startup/HotelsController.h"
#include "startup/ServerTimeService.h"
#include "startup/TimeService.h"
#include "tutorial/TutorialService.h"
#include "ui/CountersRegistry.h"
#include "ui/SocialNetworks.h"
#include "ui/SoundService.h"
#include "ui/UIController.h"
#include "ui/VfxService.h"
#include "ui/VibrationService.h"

namespace startup {

namespace {

// The service is registered under exactly `T`, so a lookup by a base class would not find it.
template <class T, class... Args>
std::shared_ptr<T> Add(Args&&... args) {
  auto service = std::make_shared<T>(std::forward<Args>(args)...);
  core::ServiceLocator<T>::Register(service);
  return service;
}

}  // namespace

engine::Task<std::shared_ptr<const Services>> CreateServices(std::shared_ptr<GameData> gameData) {
  const auto made = std::make_shared<Services>();
  Services& all = *made;
  ui::PopupManager& popups = ui::UIController::Instance->PopupManager();

  all.gameData = gameData;
  all.time = Add<TimeService>();
  all.reactiveData = Add<core::ReactiveData>();
  all.serverTime = Add<ServerTimeService>(ServerTimeService::Ctx{gameData->networkTimeData});
  // Nothing below is made until this wait ends, so code that runs during it can't count on those
  // services.
  co_await all.serverTime->Initialize();

  all.scenes = Add<CustomSceneManager>();
  Add<ui::VibrationService>();
  all.gameState = Add<GameStateService>();
  // A component on a kept node, not a shared service: it is not put in the ServiceLocator here. It
  // must precede the services below that take a reference to it.
  all.hotels = engine::App::Get().scenes.Kept().CreateNode("HotelsController").Add<HotelsController>();
  all.gameEvents = Add<core::GameEventsService>(*all.hotels, popups, all.time, all.gameState);
  Add<ui::CountersRegistry>(*all.hotels);
  all.tutorial = Add<tutorial::TutorialService>();
  Add<ui::SocialNetworksService>(gameData, *all.hotels);
  all.sound = Add<ui::SoundService>(*all.time, gameData->soundData);
  all.vfx = Add<ui::VfxService>();
  all.player = Add<player::PlayerService>(*all.hotels, gameData);
  all.player->Initialize();
  co_return made;
}

}  // namespace startup
