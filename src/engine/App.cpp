/*
 * Builds the engine's subsystems, links them and drives them one frame at a time. The constructor
 * fills `_parts` first, since the public references point into it, and then hands the scenes
 * callbacks into assets and physics. `Step` reads the clock once and runs its phases in a fixed
 * order, so that input comes before game logic and layout before drawing. The destructor unloads
 * the scenes while `App::Get` still works.
 */
#include "engine/App.h"

#include <algorithm>

#include "engine/EngineTypes.h"
#include "engine/assets/Assets.h"
#include "engine/audio/AudioDevice.h"
#include "engine/base/Log.h"
#include "engine/base/LongWork.h"
#include "engine/effects/Effect.h"
#include "engine/input/Pointer.h"
#include "engine/model/ModelLibrary.h"
#include "engine/nav/Navigation.h"
#include "engine/physics/Physics.h"
#include "engine/prefs/Preferences.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Hooks.h"
#include "engine/scene/Scene.h"
#include "engine/task/TaskQueue.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Interface.h"
#include "engine/web/Web.h"

namespace engine {

namespace {

App* running = nullptr;

/// An exception that escapes a phase of the frame is logged; it never ends the game.
template <class Phase>
void Run(const char* name, Phase phase) {
  const LongWork work(name, 3);
  try {
    phase();
  } catch (const std::exception& error) {
    LogError("{} failed: {}", name, error.what());
  }
}

// An empty folder must stay empty: joined with the file name, it would become a path in the
// working directory.
std::filesystem::path PreferenceFile(const std::filesystem::path& saveFolder) {
  return saveFolder.empty() ? saveFolder : saveFolder / "preferences.json";
}

}  // namespace

// Defined here, where Renderer and AudioDevice are complete types, as the unique pointers need
// that to delete them.
AppSetup::AppSetup() = default;
AppSetup::AppSetup(AppSetup&&) noexcept = default;
AppSetup::~AppSetup() = default;

struct App::Parts {
  // Members are built in the order of their declaration, so `models` receives a reference to
  // `assets` before that exists and may only keep it.
  explicit Parts(AppSetup& setup)
      : clock(setup.clock ? std::move(setup.clock) : std::make_unique<VirtualClock>()),
        renderer(setup.renderer ? std::move(setup.renderer)
                                : std::make_unique<Renderer>(setup.screenWidth, setup.screenHeight)),
        audio(setup.audio ? std::move(setup.audio) : std::make_unique<AudioDevice>()),
        models(assets),
        assets(setup.contentFolder),
        preferences(PreferenceFile(setup.saveFolder)) {}

  std::unique_ptr<Clock> clock;
  std::unique_ptr<Renderer> renderer;
  std::unique_ptr<AudioDevice> audio;
  Hooks hooks;
  TaskQueue tasks;
  Tweens tweens;
  Physics physics;
  Navigation navigation;
  ModelLibrary models;  // outlives `assets`, whose workers use it until they end
  Assets assets;
  Preferences preferences;
  Pointer pointer;
  Interface interface;
  Effects effects;
  Web web;
  Scenes scenes;
};

App::App(AppSetup setup)
    : _parts(std::make_unique<Parts>(setup)),
      random(setup.seed),
      effectsRandom(setup.seed + 1),
      clock(*_parts->clock),
      hooks(_parts->hooks),
      tasks(_parts->tasks),
      tweens(_parts->tweens),
      scenes(_parts->scenes),
      physics(_parts->physics),
      navigation(_parts->navigation),
      assets(_parts->assets),
      models(_parts->models),
      preferences(_parts->preferences),
      pointer(_parts->pointer),
      interface(_parts->interface),
      effects(_parts->effects),
      renderer(*_parts->renderer),
      audio(*_parts->audio),
      web(_parts->web) {
  // Thrown before `running` changes. The destructor doesn't run after a failed constructor, so the
  // first engine stays reachable.
  if (running) throw std::logic_error("there is an engine running already");
  running = this;
  RegisterEngineTypes();
  scenes.build = [this](const std::string& name) { return assets.BuildScene(name); };
  scenes.isReady = [this](const std::string& name) { return !clock.IsRealTime() || assets.IsSceneReady(name); };
  scenes.beforeBurial = [this](const std::vector<Component*>& dying) { physics.ReleaseDying(dying); };
}

App::~App() {
  scenes.UnloadAll();
  EndLife();  // ends the tasks that have no other owner
  running = nullptr;
}

App& App::Get() {
  if (!running) throw std::logic_error("no engine is running");
  return *running;
}

bool App::Exists() { return running != nullptr; }

void App::Step() {
  clock.BeginFrame();
  const double now = clock.Seconds();
  time.unscaledDelta = static_cast<float>(std::min(now - time.realNow, 0.1));  // after a hitch, nothing may jump far
  time.delta = time.unscaledDelta * time.scale;
  // Takes the full time, not the capped one: of a hitch of 0.5 seconds the game lives through 0.1,
  // and the other 0.4 are dropped instead of being caught up.
  time.realNow = now;
  time.now += time.delta;
  ++time.frame;

  Run("Input", [&] { interface.HandleTouches(); });
  StepPhysics();
  Run("Navigation", [&] { navigation.Step(time.delta); });
  Run("Components", [&] { hooks.RunUpdate(); });
  Run("Tasks", [&] { tasks.RunUpdatePhase(); });
  Run("Tweens", [&] { tweens.Step(time.delta, time.unscaledDelta); });
  Run("Loading", [&] { assets.DeliverFinished(); });
  Run("Web", [&] { web.Poll(); });
  Run("Late components", [&] { hooks.RunLateUpdate(); });
  Run("Layout", [&] { interface.LayOut(); });
  Run("Effects", [&] { effects.Paint(); });
  Run("Drawing", [&] { renderer.DrawFrame(); });
  Run("Sound", [&] { audio.Step(time.unscaledDelta); });
  Run("Tasks", [&] { tasks.RunEndOfFramePhase(); });
  // Last, so that what was destroyed during the frame isn't buried while a phase may still touch
  // it.
  Run("Clearing up", [&] { scenes.BuryDestroyed(); });
}

// `_physicsDebt` carries unspent time to the next frame. With a `fixedStep` of 0.02 and a delta of
// 0.05, two steps run and 0.01 stays; the next frame starts from 0.06 and takes three.
void App::StepPhysics() {
  // A little slack lets a virtual clock make exactly one step a frame.
  for (_physicsDebt += time.delta; _physicsDebt > time.fixedStep * 0.999; _physicsDebt -= time.fixedStep) {
    hooks.RunFixedUpdate();
    Run("Physics", [&] { physics.Step(); });
  }
}

void App::SetPaused(bool isPaused) {
  audio.SetPaused(isPaused);
  hooks.SetPaused(isPaused);
}

}  // namespace engine
