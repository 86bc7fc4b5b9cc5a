#include <SDL.h>
#include <fmt/core.h>
#include <spdlog/sinks/stdout_color_sinks.h>
#include <spdlog/spdlog.h>

#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <string>
#include <string_view>

#include "app/Boot.h"
#include "app/GameTypes.h"
#include "app/visit/Visitor.h"
#include "engine/App.h"
#include "engine/base/FolderLock.h"
#include "engine/base/Log.h"
#include "engine/desktop/GlRenderer.h"
#include "engine/desktop/Window.h"
#include "kit/Kit.h"

/// Opens, looks at and leaves everything in the game, and names what failed.
namespace {

constexpr double kLongestStart = 30;                    // seconds
const auto kDate = engine::Date::From(2026, 1, 3, 12);  // a date on which a live event runs
constexpr const char* kUsage =
    "Usage: visit [--save FOLDER] [--size 195x422] [--language en] [--album FOLDER] [--only WORD]\n"
    "--album leaves pictures of each popup, hotel and world, one for each shape of window; --only looks at the popups\n"
    "with this word in their names.";

struct Options {
  std::filesystem::path save, album;
  int width = 195, height = 422;
  std::string language, only;
};

Options ReadOptions(int count, char** words) {
  Options options;
  for (int i = 1; i + 1 < count; i += 2) {
    const std::string_view name = words[i];
    const std::string value = words[i + 1];
    if (name == "--save") {
      options.save = value;
    } else if (name == "--album") {
      options.album = value;
    } else if (name == "--language") {
      options.language = value;
    } else if (name == "--only") {
      options.only = value;
    } else if (name != "--size" || std::sscanf(value.c_str(), "%dx%d", &options.width, &options.height) != 2) {
      throw std::runtime_error(kUsage);
    }
  }
  if (count % 2 == 0) throw std::runtime_error(kUsage);
  return options;
}

/// Draws only every third frame, to save time; that is enough to prepare everything. While the visitor tries another
/// shape of window, only `Capture` draws.
class GlimpseRenderer : public engine::GlRenderer {
 public:
  explicit GlimpseRenderer(engine::Window& window) : GlRenderer(window), _usualWidth(window.Width()) {}
  void DrawFrame() override {
    if (Width() == _usualWidth && engine::App::Get().time.frame % 3 == 0) GlRenderer::DrawFrame();
  }

 private:
  int _usualWidth;
};

/// Returns how many faults were found and errors logged.
int Visit(const Options& options) {
  setenv("SDL_VIDEODRIVER", "offscreen", 0);
  SDL_InitSubSystem(SDL_INIT_VIDEO);
  SDL_GL_LoadLibrary(nullptr);  // keeps the driver loaded, so that the leak checker can still name it at the end
  const engine::FolderLock lock(options.save);
  if (lock.IsTaken()) throw std::runtime_error("another running game uses this save");
  if (!options.album.empty()) std::filesystem::create_directories(options.album);
  game::RegisterGameTypes();
  engine::Window window("visit", options.width, options.height);
  engine::AppSetup setup;
  window.waitsForDisplay = false;
  setup.renderer = std::make_unique<GlimpseRenderer>(window);
  setup.saveFolder = options.save;
  setup.clock = std::make_unique<engine::VirtualClock>(kDate);
  engine::App app(std::move(setup));
  kit::Kit kit(options.save);
  if (!options.language.empty() && !kit.texts.SetLanguage(options.language)) throw std::runtime_error(kUsage);
  const game::Boot boot;
  while (!boot.IsRunning() && app.time.now < kLongestStart) app.Step();
  if (!boot.IsRunning()) throw std::runtime_error("no hotel was opened");

  visit::Visitor visitor(options.album);
  visitor.SeeOnly(options.only);
  const auto seen = visitor.SeeEverything();
  while (!seen.IsDone()) app.Step();
  for (const std::string& fault : visitor.Faults()) fmt::print("{}\n", fault);
  fmt::print("{} things seen in {:.0f} seconds, {} faults, {} errors logged\n", visitor.Seen(), app.time.now,
             visitor.Faults().size(), engine::CountLoggedErrors());
  return static_cast<int>(visitor.Faults().size()) + engine::CountLoggedErrors();
}

}  // namespace

int main(int count, char** words) {
  spdlog::set_default_logger(spdlog::stderr_color_mt("log"));
  try {
    return Visit(ReadOptions(count, words)) == 0 ? 0 : 1;
  } catch (const std::exception& error) {
    fmt::print(stderr, "{}\n", error.what());
    return 1;
  }
}
