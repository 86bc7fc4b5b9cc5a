#include <fmt/core.h>
#include <spdlog/sinks/stdout_color_sinks.h>
#include <spdlog/spdlog.h>

#include <algorithm>
#include <charconv>
#include <ctime>
#include <filesystem>
#include <nlohmann/json.hpp>
#include <string>
#include <string_view>

#include "app/Boot.h"
#include "app/GameTypes.h"
#include "app/sim/Bot.h"
#include "app/sim/Monkey.h"
#include "app/sim/Person.h"
#include "app/sim/Photographer.h"
#include "app/sim/Report.h"
#include "app/sim/Stranger.h"
#include "app/sim/Traveller.h"
#include "core/ServiceLocator.h"
#include "engine/App.h"
#include "engine/base/FolderLock.h"
#include "engine/base/Log.h"
#include "engine/data/Records.h"
#include "engine/prefs/Preferences.h"
#include "hotel/GameSession.h"
#include "hotel/Hotel.h"
#include "hotel/HotelsController.h"
#include "kit/Kit.h"

/// Plays the game without a window, as fast as the processor allows, and prints what happened as JSON.
namespace {

constexpr int kStepsOfHour = 60 * 3600;
constexpr const char* kUsage =
    "Usage: hotel_sim [--minutes N] [--seed N] [--hotel Hotel_N] [--full 1] [--stranger 1] [--person 1] [--save "
    "FOLDER]\n"
    "                 [--stay MINUTES] [--remote '{\"NAME\": VALUE}'] [--shots FOLDER] [--every SECONDS]\n"
    "                 [--monkey 1] [--cut 1]";

struct Options {
  double minutes = 10;
  std::uint64_t seed = 1;
  game::HotelId hotel = game::HotelId::None;  // opened at once; else where the saved game was
  bool isFull = false;                        // everything in the hotel is bought at the start
  bool isStranger = false;                    // the bot knows only what the screen points to
  bool isPerson = false;                      // the bot has the pace of a thumb
  bool hasMonkey = false;                     // somebody breaks in on the bot
  bool isCut = false;                         // ends as hard as a game can end, without its last save
  double stay = 0;     // minutes until the bot goes on to the next hotel; 0: when a new one opens
  std::string remote;  // values over those of the game's own remote document
  std::filesystem::path saveFolder;
  std::filesystem::path shotsFolder;
  double shotsEvery = 30;  // seconds
};

template <class Number>
Number ReadNumber(std::string_view text) {
  Number number{};
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  if (error != std::errc() || end != text.data() + text.size() || !(number >= 0)) throw std::runtime_error(kUsage);
  return number;
}

bool ReadSwitch(std::string_view text) { return ReadNumber<int>(text) != 0; }

game::HotelId ReadHotel(std::string_view text) {
  const auto hotel = engine::FromName<game::HotelId>(text);
  if (!hotel) throw std::runtime_error(kUsage);
  return *hotel;
}

struct OptionReader {
  std::string_view name;
  void (*read)(Options& options, std::string_view value);
};
constexpr OptionReader kReaders[] = {
    {"--minutes", [](Options& options, std::string_view value) { options.minutes = ReadNumber<double>(value); }},
    {"--seed", [](Options& options, std::string_view value) { options.seed = ReadNumber<std::uint64_t>(value); }},
    {"--hotel", [](Options& options, std::string_view value) { options.hotel = ReadHotel(value); }},
    {"--full", [](Options& options, std::string_view value) { options.isFull = ReadSwitch(value); }},
    {"--stranger", [](Options& options, std::string_view value) { options.isStranger = ReadSwitch(value); }},
    {"--person", [](Options& options, std::string_view value) { options.isPerson = ReadSwitch(value); }},
    {"--monkey", [](Options& options, std::string_view value) { options.hasMonkey = ReadSwitch(value); }},
    {"--cut", [](Options& options, std::string_view value) { options.isCut = ReadSwitch(value); }},
    {"--stay", [](Options& options, std::string_view value) { options.stay = ReadNumber<double>(value); }},
    {"--remote", [](Options& options, std::string_view value) { options.remote = value; }},
    {"--save", [](Options& options, std::string_view value) { options.saveFolder = value; }},
    {"--every", [](Options& options, std::string_view value) { options.shotsEvery = ReadNumber<double>(value); }},
    {"--shots", [](Options& options, std::string_view value) { options.shotsFolder = value; }},
};

Options ReadOptions(int count, char** words) {
  Options options;
  for (int i = 1; i < count; i += 2) {
    const auto reader = std::ranges::find(kReaders, std::string_view(words[i]), &OptionReader::name);
    if (reader == std::end(kReaders) || i + 1 == count) throw std::runtime_error(kUsage);
    reader->read(options, words[i + 1]);
  }
  return options;
}

void LayOver(kit::Publisher& publisher, const std::string& values) {
  engine::Json all = engine::Json::parse(publisher.RemoteDocument());
  all.update(engine::Json::parse(values));
  publisher.SetRemoteDocument(all.dump());
}

/// Of this thread: other programs on a busy machine don't count.
double ProcessorSeconds() {
  timespec time{};
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) * 1e-9;
}

/// Not on the way from one to another.
bool IsHotelOpen() {
  const auto& session = game::The<game::HotelsController>().Session;
  return session && session->Hotel && session->Hotel->IsInitialized();
}

/// What the options ask for once: to be in a certain hotel, and to own all of it.
class Errands {
 public:
  explicit Errands(const Options& options)
      : _wanted(options.hotel), _travelsTo(options.hotel), _mustBuyAll(options.isFull) {}

  /// Between two steps of a running game. False while there is no hotel to play in.
  bool Run(sim::Report& report) {
    auto& hotels = game::The<game::HotelsController>();
    if (_travelsTo != game::HotelId::None) {
      hotels.LoadHotel(std::exchange(_travelsTo, game::HotelId::None)).Detach();
      return false;
    }
    if (!IsHotelOpen()) return false;
    game::GameSession& session = *hotels.Session;
    report.Follow(session);
    const bool hasArrived = _wanted == game::HotelId::None || session.hotel == _wanted;
    if (hasArrived && std::exchange(_mustBuyAll, false)) session.Hotel->UnlockAll();
    return true;
  }

 private:
  game::HotelId _wanted, _travelsTo;
  bool _mustBuyAll;
};

/// Plays for as long as the options say, and gives the seconds that each step took.
std::vector<float> Play(engine::App& app, const game::Boot& boot, const Options& options, sim::Bot& bot,
                        sim::Monkey& monkey, sim::Report& report) {
  Errands errands(options);
  const auto steps = static_cast<std::size_t>(options.minutes * 3600);
  std::vector<float> stepSeconds(steps);  // filled at once, so that it doesn't look like growing memory
  stepSeconds.clear();
  double start = ProcessorSeconds();
  while (stepSeconds.size() < steps && !app.WantsToQuit()) {
    const bool isHotelReady = boot.IsRunning() && errands.Run(report);
    if (isHotelReady && !options.hasMonkey) bot.Play();
    if (options.hasMonkey && boot.IsRunning()) monkey.Play(bot);
    app.Step();
    if (options.hasMonkey) monkey.CountMoney();
    const double end = ProcessorSeconds();
    stepSeconds.push_back(static_cast<float>(end - start));
    start = end;
    if (stepSeconds.size() % kStepsOfHour != 0) continue;
    report.NoteHour({stepSeconds.end() - kStepsOfHour, stepSeconds.end()});
    start = ProcessorSeconds();
  }
  return stepSeconds;
}

/// The report as JSON, written before the game closes: closing pays out what lies on the floor.
std::string Simulate(const Options& options) {
  const engine::FolderLock lock(options.saveFolder);
  if (lock.IsTaken()) throw std::runtime_error("another game plays on this save");
  game::RegisterGameTypes();
  const auto camera = options.shotsFolder.empty()
                          ? nullptr
                          : std::make_unique<sim::Photographer>(options.shotsFolder, options.shotsEvery);
  engine::AppSetup setup;
  if (camera) setup.renderer = camera->MakeRenderer();
  setup.seed = options.seed;
  setup.saveFolder = options.saveFolder;
  sim::Report report;  // hears the game to its end, as the monkey does
  sim::Monkey monkey(options.seed);
  engine::App app(std::move(setup));
  kit::Kit kit(options.saveFolder);
  if (!options.remote.empty()) LayOver(kit.publisher, options.remote);
  const game::Boot boot;
  sim::Stranger stranger;
  sim::Traveller traveller(options.stay);
  sim::Person person(options.seed);
  const sim::Mind mind = options.isStranger ? stranger.MakeMind() : sim::Mind();
  sim::Bot bot(traveller.Guide(options.isPerson ? person.MakeMind(mind) : mind));
  std::vector<float> stepSeconds = Play(app, boot, options, bot, monkey, report);
  app.SetPaused(!options.isCut);  // as when the player leaves: the game saves itself
  app.Step();
  if (!boot.IsRunning()) throw std::runtime_error("no hotel was opened");
  report.Follow(*game::The<game::HotelsController>().Session);
  report.EndVisit();

  report.SetSpeed(std::move(stepSeconds));
  report.metresWalked = bot.Walked();
  report.errors = engine::CountLoggedErrors();
  report.faults = monkey.Faults();
  report.unwantedPayments = person.UnwantedPayments();
  report.saveChecksum = fmt::format("{:016x}", app.preferences.Checksum());
  report.worldChecksum = fmt::format("{:016x}", sim::WorldChecksum());
  const std::string json = engine::ToJson(report);
  if (!options.isCut) return json;
  fmt::print("{}\n", json);
  std::fflush(stdout);
  std::_Exit(0);
}

}  // namespace

int main(int count, char** words) {
  spdlog::set_default_logger(spdlog::stderr_color_mt("log"));  // the report has the output to itself
  try {
    fmt::print("{}\n", Simulate(ReadOptions(count, words)));
  } catch (const std::exception& error) {
    fmt::print(stderr, "{}\n", error.what());
    return 1;
  }
}
