#include <doctest/doctest.h>
#include <sys/wait.h>

#include <chrono>
#include <csignal>
#include <cstdlib>
#include <thread>

#include "engine/prefs/Preferences.h"
#include "tests/support/Fork.h"
#include "tests/support/TemporaryFolder.h"

namespace {

/// The program as a player starts it, but without a screen.
struct Start {
  tests::TemporaryFolder save;
  pid_t game = 0;

  Start() {
    std::filesystem::copy("tests/app/saves/hours", save.path);
    game = tests::Fork();
    if (game != 0) return;
    setenv("SDL_VIDEODRIVER", "offscreen", 1);
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    setenv("ASAN_OPTIONS", "detect_leaks=0", 1);  // the graphics driver's leaks have no names once it is unloaded
    const auto program = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "quenvale";
    execl(program.c_str(), program.c_str(), "--save", save.path.c_str(), nullptr);
    _exit(127);
  }
  bool HasBegun() const { return std::filesystem::exists(save.path / "reports.jsonl"); }
};

void Wait(int milliseconds) { std::this_thread::sleep_for(std::chrono::milliseconds(milliseconds)); }

}  // namespace

TEST_CASE("the program starts, and leaves a complete save when it is told to end, after one second as after three") {
  const Start starts[3];
  for (const Start& start : starts) {
    REQUIRE(start.game > 0);  // a signal to -1 goes to everything that this user runs
    for (int i = 0; i < 3000 && !start.HasBegun(); ++i) Wait(10);
  }
  for (const Start& start : starts) {
    Wait(1000);
    kill(start.game, SIGTERM);
    int status = 0;
    waitpid(start.game, &status, 0);
    CHECK(status == 0);
    const engine::Preferences saved(start.save.path / "preferences.json");
    CHECK_FALSE(saved.IsDamaged());
    CHECK(saved.Has("savedGame"));
  }
}
