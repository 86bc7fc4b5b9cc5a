#include "app/sim/Days.h"

#include <fmt/core.h>

#include "app/sim/Bot.h"
#include "app/sim/Diary.h"
#include "app/sim/GameRun.h"
#include "app/sim/Person.h"
#include "app/sim/Prizes.h"
#include "app/sim/Traveller.h"
#include "engine/data/Records.h"

namespace sim {

namespace {

constexpr double kHour = 18;  // hour of the day at which the player starts the game
constexpr int kFrames = 30;   // frames a second: half as many as in other runs, since whole days take long

/// Keeps the saved game of one player through all days, in a temporary folder if none is given.
class SaveFolder {
 public:
  explicit SaveFolder(std::filesystem::path given) : path(std::move(given)) {
    if (!path.empty()) return;
    std::string name = (std::filesystem::temp_directory_path() / "hotel-days-XXXXXX").string();
    if (!mkdtemp(name.data())) throw std::runtime_error("can't create a temporary folder for the saved game");
    path = name;
    _isOwn = true;
  }
  ~SaveFolder() {
    std::error_code ignored;
    if (_isOwn) std::filesystem::remove_all(path, ignored);
  }

  std::filesystem::path path;

 private:
  bool _isOwn = false;
};

void PlayDay(const Options& options, engine::Date begin, Diary& diary) {
  engine::AppSetup setup;
  setup.clock = std::make_unique<engine::VirtualClock>(begin, 1.0 / kFrames);
  GameRun run(options, std::move(setup));
  Traveller traveller(options.stay);
  Person person(options.seed);
  Bot bot(TakingPrizes(traveller.Guide(person.MakeMind({}))));
  for (int step = 0; step < options.session * 60 * kFrames && !run.app.WantsToQuit(); ++step) {
    diary.Look();
    if (run.IsHotelOpen()) bot.Play();
    run.app.Step();
  }
  if (!run.boot->IsRunning()) throw std::runtime_error("no hotel was opened");
  run.app.SetPaused(true);
  run.app.Step();
  fmt::print("{}\n", engine::ToJson(diary.End()));
  std::fflush(stdout);
}

}  // namespace

void PlayDays(const Options& options) {
  const SaveFolder save(options.saveFolder);
  Diary diary;
  for (int day = 0; day < options.days; ++day) {
    const engine::Date date = options.from + engine::TimeSpan::FromDays(day);
    const std::string name = date.ToText().substr(0, 10);
    Options today = options;
    today.saveFolder = save.path;
    today.seed = options.seed + static_cast<std::uint64_t>(day);
    if (!options.shotsFolder.empty()) today.shotsFolder = options.shotsFolder / name;
    diary.Begin(name);
    PlayDay(today, date + engine::TimeSpan::FromHours(kHour), diary);
  }
  fmt::print("{}\n", engine::ToJson(diary.Sum()));
}

}  // namespace sim
