#include <fmt/core.h>

#include <filesystem>
#include <string_view>

#include "engine/App.h"
#include "engine/base/Log.h"
#include "engine/desktop/Browser.h"
#include "engine/desktop/GlRenderer.h"
#include "engine/desktop/SoundCard.h"
#include "engine/desktop/Window.h"
#include "engine/scene/Scene.h"
#include "engine/web/Web.h"
#include "kit/Kit.h"
#include "startup/GameTypes.h"

namespace {

struct Options {
  std::string scene = "Lobby";
  std::filesystem::path saveFolder;
};

std::filesystem::path UsualSaveFolder() {
  const auto variable = [](const char* name) {
    return std::filesystem::path(std::getenv(name) ? std::getenv(name) : "");
  };
  const std::filesystem::path data = variable("XDG_DATA_HOME");
  return (data.is_absolute() ? data : variable("HOME") / ".local/share") / "quenvale";
}

Options ReadOptions(int count, char** words) {
  Options options;
  options.saveFolder = UsualSaveFolder();
  for (int i = 1; i < count; ++i) {
    const std::string_view word = words[i];
    if (word == "--save" && i + 1 < count) {
      options.saveFolder = words[++i];
    } else if (word.starts_with("-")) {
      throw std::runtime_error("Usage: ./play [--save FOLDER] [SCENE]");
    } else {
      options.scene = word;
    }
  }
  return options;
}

engine::Task<> Open(std::string scene) {
  engine::App& app = engine::App::Get();
  try {
    co_await app.scenes.Load(scene, engine::SceneMode::Single);
  } catch (const std::exception& error) {
    engine::LogError("The scene '{}' can't be opened: {}", scene, error.what());
    app.Quit();
  }
}

void Play(const Options& options) {
  startup::RegisterGameTypes();
  engine::Window window("Quenvale", 585, 1266);
  engine::AppSetup setup;
  setup.clock = std::make_unique<engine::SystemClock>();
  setup.renderer = std::make_unique<engine::GlRenderer>(window);
  setup.audio = std::make_unique<engine::SoundCard>();
  setup.saveFolder = options.saveFolder;
  engine::App app(std::move(setup));
  app.web.linkOpener = &engine::OpenInBrowser;
  kit::Kit kit(options.saveFolder);
  Open(options.scene).Detach();
  while (!app.WantsToQuit()) {
    window.HandleEvents(app);
    app.Step();
  }
}

}  // namespace

int main(int count, char** words) {
  try {
    Play(ReadOptions(count, words));
  } catch (const std::exception& error) {
    fmt::print(stderr, "{}\n", error.what());
    return 1;
  }
}
