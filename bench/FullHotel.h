#pragma once

#include <SDL.h>
#include <epoxy/gl.h>
#include <fmt/core.h>
#include <unistd.h>

#include <ctime>
#include <fstream>
#include <memory>
#include <string_view>
#include <utility>

#include "app/Boot.h"
#include "app/GameTypes.h"
#include "app/sim/Bot.h"
#include "core/ServiceLocator.h"
#include "engine/App.h"
#include "engine/data/Records.h"
#include "engine/desktop/GlRenderer.h"
#include "engine/desktop/SoundCard.h"
#include "engine/desktop/Window.h"
#include "engine/scene/Scene.h"
#include "hotel/GameSession.h"
#include "hotel/Hotel.h"
#include "hotel/HotelsController.h"
#include "hotel/guests/Customer.h"
#include "hotel/upgrades/Upgraders.h"
#include "kit/Kit.h"

namespace bench {

/// Milliseconds. What else this machine does makes a frame longer, but takes no time of its threads.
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

/// How a piece of work would do on an idle machine: software drawing shares its pixels among all processors.
class Stopwatch {
 public:
  double MainThread() const { return ProcessorTime(CLOCK_THREAD_CPUTIME_ID) - _main; }
  double AllThreads() const { return ProcessorTime(CLOCK_PROCESS_CPUTIME_ID) - _all; }
  /// The truth, while nothing else runs here.
  double Clock() const { return ProcessorTime(CLOCK_MONOTONIC) - _clock; }
  /// Also true on a busy machine, if the threads never worked at the same time.
  double OnIdleMachine() const { return MainThread() + (AllThreads() - MainThread()) / 8; }

 private:
  double _main = ProcessorTime(CLOCK_THREAD_CPUTIME_ID), _all = ProcessorTime(CLOCK_PROCESS_CPUTIME_ID),
         _clock = ProcessorTime(CLOCK_MONOTONIC);
};

/// The whole game in a window that nobody sees, with a bot that plays it.
class PlayedGame {
 public:
  PlayedGame(std::string_view hotel, bool isFull) : _isFull(isFull) {
    const auto id = engine::FromName<game::HotelId>(hotel);
    if (!id) throw std::runtime_error(fmt::format("no hotel is called {}", hotel));
    _travelsTo = *id;
  }

  /// One frame of the game.
  void Step() {
    if (_boot.IsRunning() && _travelsTo != game::HotelId::None) {
      game::The<game::HotelsController>().LoadHotel(std::exchange(_travelsTo, game::HotelId::None)).Detach();
    } else if (IsOpen()) {
      if (std::exchange(_isFull, false)) UnlockAll(*game::The<game::HotelsController>().Session->Hotel);
      _bot.Play();
    }
    app.Step();
  }

  bool IsOpen() const {
    if (!_boot.IsRunning() || _travelsTo != game::HotelId::None) return false;
    const auto& session = game::The<game::HotelsController>().Session;
    return session && session->Hotel && session->Hotel->IsInitialized();
  }

  void TravelTo(game::HotelId hotel) { _travelsTo = hotel; }

  bool mustDraw = true;
  double drawing = 0;  // milliseconds of the last frame on an idle machine

  static int CountGuests() {
    int guests = 0;
    for (const auto& scene : engine::App::Get().scenes.All()) {
      for (const auto& root : scene->Roots()) guests += static_cast<int>(root->GetAllBelow<game::Customer>().size());
    }
    return guests;
  }

 private:
  /// Measures itself; draws nothing while only the game shall go on.
  class Renderer : public engine::GlRenderer {
   public:
    Renderer(engine::Window& window, PlayedGame& game) : GlRenderer(window), _game(game) {}
    void DrawFrame() override {
      if (!_game.mustDraw) return;
      const Stopwatch watch;
      GlRenderer::DrawFrame();
      glFinish();
      _game.drawing = watch.OnIdleMachine();
    }

   private:
    PlayedGame& _game;
  };

  static engine::AppSetup SetUp(engine::Window& window, PlayedGame& game) {
    game::RegisterGameTypes();
    window.waitsForDisplay = false;
    engine::AppSetup setup;
    setup.renderer = std::make_unique<Renderer>(window, game);
    setup.audio = std::make_unique<engine::SoundCard>();
    return setup;
  }
  static const char* Offscreen() {
    setenv("SDL_VIDEODRIVER", "offscreen", 0);
    SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");  // nobody reads the window's events here: a signal ends the bench
    return "Bench";
  }

  engine::Window _window{Offscreen(), 585, 1266};

 public:
  engine::App app{SetUp(_window, *this)};

 private:
  kit::Kit _kit{{}};
  game::Boot _boot;
  sim::Bot _bot;
  game::HotelId _travelsTo = game::HotelId::None;
  bool _isFull;
};

}  // namespace bench
