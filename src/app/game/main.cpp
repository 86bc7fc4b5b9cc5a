#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <random>
#include <string_view>

#include "app/Boot.h"
#include "app/GameTypes.h"
#include "app/Online.h"
#include "engine/App.h"
#include "engine/base/FolderLock.h"
#include "engine/desktop/GlRenderer.h"
#include "engine/desktop/Languages.h"
#include "engine/desktop/Message.h"
#include "engine/desktop/Services.h"
#include "engine/desktop/SoundCard.h"
#include "engine/desktop/Window.h"
#include "engine/render/PictureFile.h"
#include "engine/web/Web.h"
#include "features/debug/DeveloperPanel.h"
#include "kit/Kit.h"

namespace {

constexpr const char* kUsage =
    "Usage: ./play [--save FOLDER] [--online URL [--account NAME] [--bundles]] [--developer]";

std::filesystem::path UsualSaveFolder() {
  const auto variable = [](const char* name) {
    return std::filesystem::path(std::getenv(name) ? std::getenv(name) : "");
  };
  const std::filesystem::path data = variable("XDG_DATA_HOME");
  return (data.is_absolute() ? data : variable("HOME") / ".local/share") / "quenvale";
}

struct Options {
  std::filesystem::path saveFolder = UsualSaveFolder();
  std::string backend, account;
  bool usesBundles = false, isForDevelopers = false;
};

Options ReadOptions(int count, char** words) {
  Options options;
  for (int i = 1; i < count; ++i) {
    const std::string_view name = words[i];
    if (name == "--bundles") {
      options.usesBundles = true;
    } else if (name == "--developer") {
      options.isForDevelopers = true;
    } else if (i + 1 < count && name == "--save") {
      options.saveFolder = words[++i];
    } else if (i + 1 < count && name == "--online") {
      options.backend = words[++i];
    } else if (i + 1 < count && name == "--account") {
      options.account = words[++i];
    } else {
      throw std::runtime_error(kUsage);
    }
  }
  return options;
}

/// Plays until the game must start anew or the player quits. False when he quits.
bool PlayUntilNextStart(engine::Window& window, const Options& options) {
  engine::AppSetup setup;
  setup.clock = std::make_unique<engine::SystemClock>();
  setup.renderer = std::make_unique<engine::GlRenderer>(window);
  setup.audio = std::make_unique<engine::SoundCard>();
  setup.saveFolder = options.saveFolder;
  setup.seed = std::random_device()();  // otherwise each start would bring the same guests and the same luck
  engine::App app(std::move(setup));
  app.web.linkOpener = &engine::OpenInBrowser;
  kit::Kit kit(options.saveFolder);
  if (!options.backend.empty()) game::GoOnline(options.backend, options.account);
  if (options.usesBundles) game::UseDownloads(options.saveFolder / "bundles");
  kit.notifications.presenter = [](const kit::Notification& note) { engine::ShowNote(note.id, note.title, note.body); };
  const auto languages = engine::SystemLanguages();
  std::ranges::find_if(languages, [&](const std::string& language) { return kit.texts.SetLanguage(language); });
  const game::Boot boot;
  while (!app.WantsToQuit() && !boot.IsOutOfDate()) {
    window.HandleEvents(app);
    if (const auto note = engine::TakeClickedNote()) {
      window.ComeForward();
      kit.notifications.OnClicked.Raise(*note);
    }
    app.Step();
  }
  return !app.WantsToQuit();
}

void Play(const Options& options) {
  game::debug::DeveloperPanel::isAllowed = options.isForDevelopers;
  const engine::FolderLock lock(options.saveFolder);
  if (lock.IsTaken()) throw std::runtime_error("Quenvale is running already.");
  game::RegisterGameTypes();
  engine::Window window("Quenvale", 585, 1266);
  window.SetIcon(engine::ReadPicture("content/sprites/Icons/Reception.webp"));
  window.ShowOnScreen(0.9f);
  while (PlayUntilNextStart(window, options)) {
  }
}

}  // namespace

int main(int count, char** words) {
  if (std::find(words, words + count, std::string_view("--help")) != words + count) {
    std::puts(kUsage);
    return 0;
  }
  try {
    Play(ReadOptions(count, words));
  } catch (const std::exception& error) {
    engine::ShowMessage("Quenvale", error.what());
    return 1;
  }
}
