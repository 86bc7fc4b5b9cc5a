#pragma once

#include <memory>

#include "engine/scene/Component.h"
#include "engine/task/Task.h"

namespace core {
class GameEventsService;
struct ReactiveData;
}  // namespace core
namespace player {
class PlayerService;
}
namespace tutorial {
class TutorialService;
}
namespace ui {
class SoundService;
class VfxService;
}  // namespace ui

namespace startup {

class CustomSceneManager;
class GameData;
class GameStateService;
class HotelsController;
class ServerTimeService;
class TimeService;

/// What lives from the start of the game to its end, as the hotels are handed it. Everybody else finds a service in the
/// ServiceLocator.
struct Services {
  std::shared_ptr<GameData> gameData;
  std::shared_ptr<TimeService> time;
  std::shared_ptr<core::ReactiveData> reactiveData;
  std::shared_ptr<ServerTimeService> serverTime;
  std::shared_ptr<CustomSceneManager> scenes;
  std::shared_ptr<GameStateService> gameState;
  engine::Ref<HotelsController> hotels;
  std::shared_ptr<core::GameEventsService> gameEvents;
  std::shared_ptr<tutorial::TutorialService> tutorial;
  std::shared_ptr<ui::SoundService> sound;
  std::shared_ptr<ui::VfxService> vfx;
  std::shared_ptr<player::PlayerService> player;
};

/// Makes and registers all services, in their fixed order: the one place where a feature adds its own.
engine::Task<std::shared_ptr<const Services>> CreateServices(std::shared_ptr<GameData> gameData);

}  // namespace startup
