#include "app/Boot.h"

#include <utility>

#include "core/CloudPlayerPrefs.h"
#include "core/Layers.h"
#include "core/NumberFormat.h"
#include "core/ServerTimeService.h"
#include "core/ServiceLocator.h"
#include "core/Today.h"
#include "economy/Wallet.h"
#include "economy/balance/Configuration.h"
#include "economy/balance/GamePrices.h"
#include "economy/progress/GameData.h"
#include "economy/progress/MigrationSystem.h"
#include "economy/progress/SaveCheck.h"
#include "economy/progress/SaveTimes.h"
#include "engine/App.h"
#include "engine/assets/Assets.h"
#include "engine/base/Log.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Interface.h"
#include "hotel/Feature.h"
#include "hotel/HotelsController.h"
#include "hotel/Retry.h"
#include "hotel/Services.h"
#include "kit/Kit.h"
#include "ui/LocalizedText.h"
#include "ui/MessagePopup.h"
#include "ui/UIController.h"

namespace game {

namespace {

constexpr const char* kInterface = "Interface";
constexpr double kLongestWaitForKit = 10;  // real seconds; after that the game starts with its built-in values
constexpr DayKind kDayOfStart{.isDevices = true};

}  // namespace

Boot::Boot() {
  CloudPlayerPrefs::ModificationEnabled = true;
  DeclareLayers();
  SetDecimalMark(LocalizedText::GetLocalizedText("decimal_mark"_text));
  engine::App& app = engine::App::Get();
  app.assets.Clone(*app.assets.ReadPrefab("Ui/Root"), app.scenes.Kept().CreateNode(kInterface));
  The<UIController>().Initialize();
  app.interface.onPressed.Add(this, &Boot::OnPressed);
  Start().Detach();
}

Boot::~Boot() {
  EndBoundWork();
  engine::App::Get().scenes.UnloadAll();
  ClearServices();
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
    engine::LogError("The game can't be started: {}", error.what());
  }
  co_return false;
}

/// Removes everything but the interface, so that the game can try to start again.
void Boot::Clear() {
  const engine::Ref<UIController> interface = The<UIController>();
  ClearServices();
  ServiceLocator<UIController>::Register(interface);
  std::vector<engine::Node*> others;
  for (const auto& root : engine::App::Get().scenes.Kept().Roots()) {
    if (root->Name() != kInterface) others.push_back(root.get());
  }
  for (engine::Node* node : others) Destroy(*node);
}

engine::Task<> Boot::RunSteps() {
  HotelsController::CurrentState = LoadState::Tessom;
  const double patienceEnd = engine::App::Get().time.realNow + kLongestWaitForKit;
  co_await engine::Until([patienceEnd] {
    return kit::Kit::Get().publisher.IsInitialised() || engine::App::Get().time.realNow > patienceEnd;
  });
  for (const auto step : StepsOfConfiguration()) {
    step();
    co_await engine::NextUpdate{};
  }
  bool isSaveNewer = CheckSave();
  MigrateGameSavedTime();
  co_await TellFeaturesOfStart();
  isSaveNewer |= CheckSave();  // again: a feature may have replaced the saved game
  MendRecords();
  MigrateGameSavedTime();
  GoOnFromLastSave();
  _startDay = Today(kDayOfStart);
  _lastPress = engine::App::Get().clock.UtcNow();
  MigrationSystem().ExecuteMigration();
  ServiceLocator<GameData>::Register(std::make_shared<GameData>());
  The<GameData>().Initialize();
  ServiceLocator<Wallet>::Register(std::make_shared<Wallet>(The<GamePrices>().initializAmountOfMoney));

  CreateServices();
  co_await The<HotelsController>().Initialize();
  _isRunning = true;
  The<ServerTimeService>().EnableSync();
  kit::Kit::Get().publisher.ReportLoaded();
  if (isSaveNewer) Ask(Problem{Problem::MessageType::NewerSave});
}

/// Daily gifts and offers appear when the game starts. A phone ends a game that nobody looks at, so there it starts
/// every day; on a desktop its window may stay open for weeks. So a player who comes back on another day gets a new
/// start.
void Boot::OnPressed(engine::TouchTarget*) {
  constexpr auto kLongRest = engine::TimeSpan::FromHours(1);
  const engine::Date now = engine::App::Get().clock.UtcNow();
  const bool hasRested = now - std::exchange(_lastPress, now) > kLongRest;
  if (!_isRunning || !hasRested || !IsNewDay(_startDay, kDayOfStart)) return;
  _isOutOfDate = The<HotelsController>().SaveNow();  // false on a full disk: a new start would lose progress
}

}  // namespace game
