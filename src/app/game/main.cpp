#include <fmt/core.h>

#include <algorithm>
#include <filesystem>
#include <string_view>

#include "app/Boot.h"
#include "app/GameTypes.h"
#include "engine/App.h"
#include "engine/base/FolderLock.h"
#include "engine/desktop/Browser.h"
#include "engine/desktop/GlRenderer.h"
#include "engine/desktop/Languages.h"
#include "engine/desktop/Message.h"
#include "engine/desktop/SoundCard.h"
#include "engine/desktop/Window.h"
#include "engine/web/Web.h"
#include "kit/Kit.h"

namespace {

std::filesystem::path UsualSaveFolder() {
  const auto variable = [](const char* name) {
    return std::filesystem::path(std::getenv(name) ? std::getenv(name) : "");
  };
  const std::filesystem::path data = variable("XDG_DATA_HOME");
  return (data.is_absolute() ? data : variable("HOME") / ".local/share") / "quenvale";
}

std::filesystem::path ReadSaveFolder(int count, char** words) {
  if (count == 1) return UsualSaveFolder();
  if (count == 3 && std::string_view(words[1]) == "--save") return words[2];
  throw std::runtime_error("Usage: ./play [--save FOLDER]");
}

void Play(const std::filesystem::path& saveFolder) {
  const engine::FolderLock lock(saveFolder);
  if (lock.IsTaken()) throw std::runtime_error("Quenvale is running already.");
  game::RegisterGameTypes();
  engine::Window window("Quenvale", 585, 1266);
  window.FitToScreen(0.9f);
  engine::AppSetup setup;
  setup.clock = std::make_unique<engine::SystemClock>();
  setup.renderer = std::make_unique<engine::GlRenderer>(window);
  setup.audio = std::make_unique<engine::SoundCard>();
  setup.saveFolder = saveFolder;
  engine::App app(std::move(setup));
  app.web.linkOpener = &engine::OpenInBrowser;
  kit::Kit kit(saveFolder);
  const auto languages = engine::SystemLanguages();
  std::ranges::find_if(languages, [&](const std::string& language) { return kit.texts.SetLanguage(language); });
  const game::Boot boot;
  while (!app.WantsToQuit()) {
    window.HandleEvents(app);
    app.Step();
  }
}

}  // namespace

int main(int count, char** words) {
  try {
    Play(ReadSaveFolder(count, words));
  } catch (const std::exception& error) {
    engine::ShowMessage("Quenvale", error.what());
    return 1;
  }
}
