#pragma once

#include <SDL.h>
#include <epoxy/gl.h>
#include <fmt/core.h>
#include <unistd.h>

#include <algorithm>
#include <fstream>
#include <limits>
#include <memory>
#include <string_view>
#include <utility>

#include "app/Boot.h"
#include "app/GameTypes.h"
#include "app/sim/Bot.h"
#include "app/sim/Traveller.h"
#include "core/ServiceLocator.h"
#include "engine/App.h"
#include "engine/base/Clock.h"
#include "engine/base/ThreadTime.h"
#include "engine/camera/Camera.h"
#include "engine/data/Records.h"
#include "engine/desktop/GlRenderer.h"
#include "engine/desktop/SoundCard.h"
#include "engine/desktop/View.h"
#include "engine/desktop/Window.h"
#include "engine/scene/Scene.h"
#include "hotel/GameSession.h"
#include "hotel/Hotel.h"
#include "hotel/HotelsController.h"
#include "hotel/guests/Customer.h"
#include "hotel/upgrades/Upgraders.h"
#include "kit/Kit.h"
#include "tests/support/TemporaryFolder.h"

namespace bench {

/// In milliseconds. The clocks of threads and processes leave out other load on this machine, although it makes frames
/// longer.
inline double ProcessorTime(clockid_t whose) {
  timespec time{};
  clock_gettime(whose, &time);
  return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) * 1e-6;
}

inline double MegabytesInUse() {
  long total = 0, resident = 0;
  std::ifstream("/proc/self/statm") >> total >> resident;
  return static_cast<double>(resident) * static_cast<double>(sysconf(_SC_PAGESIZE)) / 1e6;
}

/// Measures in several ways how many milliseconds a piece of work takes, since other load on the machine affects each
/// of them differently.
class Stopwatch {
 public:
  double MainThread() const { return ProcessorTime(CLOCK_THREAD_CPUTIME_ID) - _main; }
  double AllThreads() const { return ProcessorTime(CLOCK_PROCESS_CPUTIME_ID) - _all; }
  /// Real time: exact only while nothing else runs on this machine.
  double Clock() const { return ProcessorTime(CLOCK_MONOTONIC) - _clock; }
  /// Time as the player feels it, without waits for a free processor. Other programs count only where they hold up a
  /// thread for which the main thread waits.
  double Felt() const { return engine::ThreadSeconds() * 1e3 - _felt; }
  /// An estimate that is valid on a busy machine, too. Assumes that the main thread waits while eight other threads
  /// share the rest of the work, as in software drawing; too high if the main thread works on meanwhile.
  double OnIdleMachine() const { return MainThread() + (AllThreads() - MainThread()) / 8; }

 private:
  double _main = ProcessorTime(CLOCK_THREAD_CPUTIME_ID), _all = ProcessorTime(CLOCK_PROCESS_CPUTIME_ID),
         _clock = ProcessorTime(CLOCK_MONOTONIC), _felt = engine::ThreadSeconds() * 1e3;
};

/// Advances by a fixed step with each frame, however long the frame takes, but counts as a real-time clock: so no frame
/// waits for worker threads, just as in a real game.
class WindowClock : public engine::SystemClock {
 public:
  explicit WindowClock(engine::Date start) : _clock(start) {}
  double Seconds() override { return _clock.Seconds(); }
  void BeginFrame() override { _clock.BeginFrame(); }

 protected:
  engine::Date DeviceDate() override { return _clock.UtcNow(); }

 private:
  engine::VirtualClock _clock;
};

/// The whole game in an offscreen window, played by a bot.
class PlayedGame {
 public:
  /// `isFull`: buys everything in each hotel as soon as it opens. No live event runs on the default date.
  PlayedGame(std::string_view hotel, bool isFull, engine::Date date = engine::Date::From(2026, 1, 5, 12))
      : _date(date), _isFull(isFull) {
    const auto id = engine::FromName<game::HotelId>(hotel);
    if (!id) throw std::runtime_error(fmt::format("no hotel is called {}", hotel));
    TravelTo(*id);
  }

  /// One frame of the game.
  void Step() {
    if (!mustPlay) {
      // Something other than the bot plays, such as a `visit::Visitor`.
    } else if (IsOpen()) {
      if (std::exchange(_mustBuyAll, false)) UnlockAll(*game::The<game::GameSession>().Hotel);
      _bot.Play();
    } else if (_boot.IsRunning() && game::HotelsController::CurrentState == game::LoadState::None) {
      game::The<game::HotelsController>().LoadHotel(_hotel).Detach();  // also leads back from any other hotel
    }
    app.Step();
  }

  /// Whether the hotel of the last `TravelTo` is open.
  bool IsOpen() const {
    if (!_boot.IsRunning() || game::HotelsController::CurrentState != game::LoadState::None) return false;
    const auto& session = game::The<game::HotelsController>().Session;
    return session && session->hotel == _hotel && session->Hotel && session->Hotel->IsInitialized();
  }

  void TravelTo(game::HotelId hotel) {
    _hotel = hotel;
    _mustBuyAll = _isFull;
  }

  /// Whether a loading screen or a full-screen advert covers everything.
  bool IsCovered() const {
    return std::ranges::any_of(app.renderer.cameras, [&](const engine::Camera* camera) {
      return !camera->target && engine::IsCovered(*camera, app.renderer.canvases);
    });
  }
  bool IsHotelHidden() const { return sim::IsAboveHotels() || IsCovered(); }

  bool mustDraw = true, mustPlay = true;
  double drawing = 0;  // milliseconds spent on drawing the last frame

  static int CountGuests() {
    int guests = 0;
    for (const auto& scene : engine::App::Get().scenes.All()) {
      for (const auto& root : scene->Roots()) guests += static_cast<int>(root->GetAllBelow<game::Customer>().size());
    }
    return guests;
  }

 private:
  /// Times its drawing, and draws only new scenes while `mustDraw` is off.
  class Renderer : public engine::GlRenderer {
   public:
    Renderer(engine::Window& window, PlayedGame& game) : GlRenderer(window), _game(game) {}
    void DrawFrame() override {
      _game.drawing = 0;
      const std::size_t known = std::exchange(_models, models.size());
      const bool isNewScene = models.size() > known + 50;  // must be drawn, or `Renderer::Prepare` wouldn't notice it
      if (!_game.mustDraw && !isNewScene) return;
      const Stopwatch watch;
      GlRenderer::DrawFrame();
      glFinish();
      _game.drawing = watch.Felt();
    }

   private:
    PlayedGame& _game;
    std::size_t _models = 0;
  };

  static engine::AppSetup SetUp(engine::Window& window, PlayedGame& game) {
    game::RegisterGameTypes();
    window.waitsForDisplay = false;
    engine::AppSetup setup;
    setup.renderer = std::make_unique<Renderer>(window, game);
    setup.clock = std::make_unique<WindowClock>(game._date);
    setup.audio = std::make_unique<engine::SoundCard>();
    setup.saveFolder = game._save.path;
    return setup;
  }
  static const char* Offscreen() {
    setenv("SDL_VIDEODRIVER", "offscreen", 0);
    SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");  // otherwise SDL turns signals into events, which nobody reads here
    return "Bench";
  }

  const tests::TemporaryFolder _save;  // the game saves itself here, as it does for a player
  engine::Date _date;
  engine::Window _window{Offscreen(), 585, 1266};

 public:
  engine::App app{SetUp(_window, *this)};
  kit::Kit kit{_save.path};

 private:
  game::Boot _boot;
  sim::Traveller _traveller{std::numeric_limits<double>::infinity()};  // never moves on to another hotel
  sim::Bot _bot{_traveller.Guide({})};
  game::HotelId _hotel = game::HotelId::None;
  bool _isFull, _mustBuyAll = false;
};

}  // namespace bench
