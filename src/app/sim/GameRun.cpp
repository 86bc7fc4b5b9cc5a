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

engine::AppSetup Complete(engine::AppSetup setup, const Options& options, Photographer* camera) {
  game::RegisterGameTypes();
  if (camera) setup.renderer = camera->MakeRenderer();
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

GameRun::GameRun(const Options& options, engine::AppSetup setup)
    : _camera(options.shotsFolder.empty() ? nullptr
                                          : std::make_unique<Photographer>(options.shotsFolder, options.shotsEvery)),
      app(Complete(std::move(setup), options, _camera.get())),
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
