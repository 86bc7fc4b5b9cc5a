#include <fmt/core.h>
#include <malloc.h>
#include <spdlog/sinks/stdout_color_sinks.h>
#include <spdlog/spdlog.h>

#include <string>

#include "app/sim/Bot.h"
#include "app/sim/Days.h"
#include "app/sim/Errands.h"
#include "app/sim/Monkey.h"
#include "app/sim/Person.h"
#include "app/sim/Prizes.h"
#include "app/sim/Report.h"
#include "app/sim/Stranger.h"
#include "app/sim/Traveller.h"
#include "core/ServiceLocator.h"
#include "engine/base/FolderLock.h"
#include "engine/base/Log.h"
#include "engine/base/ThreadTime.h"
#include "engine/data/Records.h"
#include "engine/prefs/Preferences.h"
#include "hotel/GameSession.h"
#include "hotel/HotelsController.h"
#include "kit/Kit.h"

/// Plays the game without a window, as fast as the processor allows, and prints what happened as JSON.
namespace {

using sim::Options;

constexpr std::size_t kStepsOfHour = 60 * 3600;

/// Plays for as long as the options say. Returns the seconds that each step took, leaving out steps without a hotel to
/// play in.
std::vector<float> Play(sim::GameRun& run, const Options& options, sim::Bot& bot, sim::Monkey& monkey,
                        sim::Report& report) {
  sim::Errands errands(options);
  const auto steps = static_cast<std::size_t>(options.minutes * 3600);
  std::vector<float> stepSeconds(steps);  // takes all its memory now, so that none seems to grow later
  stepSeconds.clear();
  std::size_t hour = 0;  // where in `stepSeconds` the current hour begins
  engine::ThreadStopwatch watch;
  for (std::size_t step = 1; step <= steps && !run.app.WantsToQuit(); ++step) {
    bool isHotelReady = errands.Travel(run);
    if (isHotelReady) {
      report.Follow(*game::The<game::HotelsController>().Session);
      isHotelReady = !errands.BuyAll();
    }
    if (isHotelReady && !options.hasMonkey) bot.Play();
    if (options.hasMonkey && run.boot->IsRunning()) monkey.Play(bot);
    run.app.Step();
    if (options.hasMonkey) monkey.CountMoney();
    const double seconds = watch.Lap();
    const bool isLoading = game::HotelsController::CurrentState != game::LoadState::None;
    if (isHotelReady && !isLoading) stepSeconds.push_back(static_cast<float>(seconds));
    if (step % kStepsOfHour != 0) continue;
    report.NoteHour({stepSeconds.begin() + static_cast<std::ptrdiff_t>(std::exchange(hour, stepSeconds.size())),
                     stepSeconds.end()});
    watch.Lap();
  }
  return stepSeconds;
}

/// The report as JSON, written before the game closes: closing pays out what lies on the floor.
std::string Simulate(const Options& options) {
  sim::Report report;  // declared before the game, as is the monkey, since both hear its events to the end
  sim::Monkey monkey(options.seed);
  sim::GameRun run(options);
  sim::Stranger stranger;
  sim::Traveller traveller(options.stay);
  sim::Person person(options.seed);
  sim::Mind mind = traveller.Guide(options.isStranger ? stranger.MakeMind() : sim::Mind());
  if (options.isPerson) mind = person.MakeMind(mind);
  const bool takesPrizes = !options.isStranger && !options.isPerson;
  sim::Bot bot(takesPrizes ? sim::TakingPrizes(mind) : mind);
  run.kit.publisher.OnReport.Add([&report](const kit::Report& each, const std::string&) { ++report.told[each.name]; });
  std::vector<float> stepSeconds = Play(run, options, bot, monkey, report);
  run.app.SetPaused(!options.isCut);  // as when the player leaves: the game saves itself
  run.app.Step();
  if (!run.boot->IsRunning()) throw std::runtime_error("no hotel was opened");
  // There is no session when the time was up on the way from one hotel to the next.
  if (const auto session = game::The<game::HotelsController>().Session) report.Follow(*session);
  report.EndVisit();

  report.SetSpeed(std::move(stepSeconds));
  report.metresWalked = bot.Walked();
  report.errors = engine::CountLoggedErrors();
  report.faults.insert(report.faults.end(), monkey.Faults().begin(), monkey.Faults().end());
  report.unwantedPayments = person.UnwantedPayments();
  report.saveChecksum = fmt::format("{:016x}", run.app.preferences.Checksum());
  report.worldChecksum = fmt::format("{:016x}", sim::WorldChecksum());
  const std::string json = engine::ToJson(report);
  if (!options.isCut) return json;
  fmt::print("{}\n", json);
  std::fflush(stdout);
  std::_Exit(0);
}

}  // namespace

int main(int count, char** words) {
  mallopt(M_ARENA_MAX, 2);  // as in a window: with more heaps, memory would grow slowly and never shrink
  spdlog::set_default_logger(spdlog::stderr_color_mt("log"));  // the standard output is for the report only
  try {
    const auto options = Options::Read(count, words);
    const engine::FolderLock lock(options.saveFolder);
    if (lock.IsTaken()) throw std::runtime_error("another running game uses this save");
    if (options.days > 0) {
      sim::PlayDays(options);
    } else {
      fmt::print("{}\n", Simulate(options));
    }
  } catch (const std::exception& error) {
    fmt::print(stderr, "{}\n", error.what());
    return 1;
  }
}
