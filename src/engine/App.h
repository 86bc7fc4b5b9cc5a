#pragma once

#include <cstdint>
#include <filesystem>
#include <memory>

#include "engine/base/Clock.h"
#include "engine/base/Mortal.h"
#include "engine/base/Random.h"

namespace engine {

class Assets;
class AudioDevice;
class Effects;
class Hooks;
class Interface;
class ModelLibrary;
class Navigation;
class Physics;
class Pointer;
class Preferences;
class Renderer;
class Scenes;
class TaskQueue;
class Tweens;
class Web;

/// What an App runs on. Whatever is left out gets a silent or invisible stand-in, so a headless run has the same game
/// and engine code.
struct AppSetup {
  std::unique_ptr<Clock> clock;  // virtual unless set
  std::unique_ptr<Renderer> renderer;
  std::unique_ptr<AudioDevice> audio;
  std::uint64_t seed = 1;
  std::filesystem::path contentFolder = "content";
  std::filesystem::path saveFolder;  // empty: nothing is written
  int screenWidth = 585, screenHeight = 1266;

  AppSetup();
  AppSetup(AppSetup&&) noexcept;
  ~AppSetup();
};

/// The running engine: one at a time, reached from everywhere. Game code runs on one thread, nearly always inside
/// `Step`. Only the constructors of components also run on others.
class App : public Mortal {
 private:
  struct Parts;
  std::unique_ptr<Parts> _parts;

 public:
  explicit App(AppSetup setup = {});
  ~App() override;

  static App& Get();
  static bool Exists();

  /// One frame, always in the same order; see docs/ARCHITECTURE.md.
  void Step();
  /// The window lost or regained its focus.
  void SetPaused(bool isPaused);
  /// Asks the program to end after this frame.
  void Quit() { _wantsToQuit = true; }
  bool WantsToQuit() const { return _wantsToQuit; }

  FrameTime time;
  Random random;         // for everything that affects play: the same seed gives the same run
  Random effectsRandom;  // for everything else, mostly what is only seen or heard

  Clock& clock;
  Hooks& hooks;
  TaskQueue& tasks;
  Tweens& tweens;
  Scenes& scenes;
  Physics& physics;
  Navigation& navigation;
  Assets& assets;
  ModelLibrary& models;
  Preferences& preferences;
  Pointer& pointer;
  Interface& interface;
  Effects& effects;
  Renderer& renderer;
  AudioDevice& audio;
  Web& web;

 private:
  void StepPhysics();
  bool _wantsToQuit = false;
  double _physicsDebt = 0;
};

}  // namespace engine
