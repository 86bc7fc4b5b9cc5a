#include "app/sim/GameRun.h"

#include <nlohmann/json.hpp>

#include "app/GameTypes.h"
#include "engine/data/Records.h"
#include "core/ServiceLocator.h"
#include "hotel/GameSession.h"
#include "hotel/Hotel.h"
#include "hotel/HotelsController.h"

namespace sim {

namespace {

engine::AppSetup SetupOf(const Options& options, Photographer* camera, std::unique_ptr<engine::Clock> clock) {
  game::RegisterGameTypes();
  engine::AppSetup setup;
  if (camera) setup.renderer = camera->MakeRenderer();
  if (clock) setup.clock = std::move(clock);
  setup.seed = options.seed;
  setup.saveFolder = options.saveFolder;
  return setup;
}

void LayOver(kit::Publisher& publisher, const std::string& values) {
  engine::Json all = engine::Json::parse(publisher.RemoteDocument());
  all.update(engine::Json::parse(values));
  publisher.SetRemoteDocument(all.dump());
}

}  // namespace

GameRun::GameRun(const Options& options, std::unique_ptr<engine::Clock> clock)
    : _camera(options.shotsFolder.empty() ? nullptr
                                          : std::make_unique<Photographer>(options.shotsFolder, options.shotsEvery)),
      app(SetupOf(options, _camera.get(), std::move(clock))),
      kit(options.saveFolder) {
  if (!options.remote.empty()) LayOver(kit.publisher, options.remote);
  boot = std::make_unique<game::Boot>();
}

bool GameRun::IsHotelOpen() const {
  if (!boot->IsRunning()) return false;
  const auto& session = game::The<game::HotelsController>().Session;
  return session && session->Hotel && session->Hotel->IsInitialized();
}

}  // namespace sim
