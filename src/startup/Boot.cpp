/*
 * Brings the game up and takes it down again. The constructor shows the interface and sets off a
 * coroutine that repeats the startup steps until one attempt succeeds. After a failure everything
 * but the interface is cleared and the retry question is awaited before the next attempt.
 */
#include "startup/Boot.h"

#include "core/CloudPlayerPrefs.h"
#include "core/Layers.h"
#include "core/MigrationSystem.h"
#include "core/ServiceLocator.h"
#include "engine/App.h"
#include "engine/assets/Assets.h"
#include "engine/base/Log.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Scene.h"
#include "kit/Kit.h"
#include "startup/GameData.h"
#include "startup/HotelsController.h"
#include "startup/Retry.h"
#include "startup/ServerTimeService.h"
#include "startup/Services.h"
#include "ui/SafeAreaFitter.h"
#include "ui/UIController.h"

namespace startup {

namespace {

using core::CloudPlayerPrefs;

constexpr const char* kCleanKey = "ShouldCleanDownloadedAddressables";
constexpr const char* kInterface = "Interface";
constexpr double kLongestWaitForKit = 10;  // real seconds; then the built-in values must do

}  // namespace

bool Boot::ShouldCleanDownloadedAddressables() { return CloudPlayerPrefs::GetInt(kCleanKey) == 1; }
void Boot::SetShouldCleanDownloadedAddressables(bool shouldClean) { CloudPlayerPrefs::SetInt(kCleanKey, shouldClean); }

Boot::Boot() {
  core::DeclareLayers();
  engine::App& app = engine::App::Get();
  ui::SafeAreaFitter::safeArea = engine::vec4(0, 0, app.renderer.Width(), app.renderer.Height());
  // The node's name matters: Clear spares the root called kInterface and destroys the other kept
  // ones.
  app.assets.Clone(*app.assets.ReadPrefab("Ui/Root"), app.scenes.Kept().CreateNode(kInterface));
  ui::UIController::Instance->Initialize();
  Start().Detach();
}

Boot::~Boot() {
  EndBoundWork();
  _services = nullptr;
  engine::App::Get().scenes.UnloadAll();
  core::ClearServices();
}

engine::Task<> Boot::Start() {
  while (!co_await TryStart()) {
    Clear();
    co_await AskToRetry(false, false);
  }
}

engine::Task<bool> Boot::TryStart() {
  try {
    co_await RunSteps();
    co_return true;
  } catch (const std::exception& error) {
    // A handler can't contain co_await, so the retry question is left to Start, which asks it
    // after getting false.
    engine::LogError("The game can't be started: {}", error.what());
  }
  co_return false;
}

/// Leaves only the interface, for another attempt.
void Boot::Clear() {
  core::ClearServices();
  // Collected first, so that no root is destroyed while the list of roots is being walked.
  std::vector<engine::Node*> others;
  for (const auto& root : engine::App::Get().scenes.Kept().Roots()) {
    if (root->Name() != kInterface) others.push_back(root.get());
  }
  for (engine::Node* node : others) Destroy(*node);
}

engine::Task<> Boot::RunSteps() {
  HotelsController::CurrentState = LoadState::Tessom;
  // Real time: if the clock shows 3.5 now, the wait ends once it has passed 13.5, or sooner if the
  // kit is ready.
  const double patienceEnd = engine::App::Get().time.realNow + kLongestWaitForKit;
  co_await engine::Until([patienceEnd] {
    return kit::Kit::Get().publisher.IsInitialised() || engine::App::Get().time.realNow > patienceEnd;
  });
  const auto gameData = std::make_shared<GameData>();
  gameData->ReadContent();
  gameData->FillRemoteBalance();
  // The migration has to come before Initialize, which reads the saved game.
  core::MigrationSystem().ExecuteMigration(*gameData);
  gameData->Initialize();
  if (ShouldCleanDownloadedAddressables()) {
    // Withdrawn before the clearing, so one request clears the cache once, even if the clearing
    // throws and the start is repeated.
    SetShouldCleanDownloadedAddressables(false);
    engine::App::Get().assets.bundles.ClearCache();
  }

  const auto services = co_await CreateServices(gameData);
  co_await services->hotels->Initialize(services);
  // Kept only after the hotels are initialized; if that throws, the member isn't set by this
  // attempt.
  _services = services;
  services->serverTime->EnableSync();
  kit::Kit::Get().publisher.ReportLoaded();
}

}  // namespace startup
