// Films the game while a bot plays it: a strip of pictures, and what the player hears.
#include <SDL_mixer.h>
#include <fmt/core.h>
#include <spdlog/sinks/stdout_color_sinks.h>
#include <spdlog/spdlog.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <fstream>
#include <set>
#include <span>
#include <sstream>

#include "app/sim/Bot.h"
#include "app/sim/Errands.h"
#include "app/sim/Prizes.h"
#include "app/sim/Traveller.h"
#include "engine/audio/Mixer.h"
#include "engine/desktop/GlRenderer.h"
#include "engine/desktop/SoundCard.h"
#include "engine/render/PictureFile.h"
#include "engine/scene/Scene.h"
#include "hotel/DeveloperOptions.h"
#include "ui/SoundWrapper.h"

namespace {

using engine::Mixer;

constexpr const char* kUsage =
    "Usage: film FILE.png [--at SECOND] [--for SECONDS] [--crop 0.2,0.3,0.8,0.6] [--stand 0,24]\n"
    "            [--press '8 AddStars 50'] [--hotel Hotel_N] [--full 1] [--stay MINUTES] [--seed N] [--save FOLDER]\n"
    "            [--from 2027-02-01] [--remote '{\"NAME\": VALUE}']\n"
    "Films the game from second --at on, with a row of fifteen pictures for each second; the sound is saved beside it\n"
    "as WAV. With a FILE.wav only the sound is saved. --crop cuts each picture at left, top, right and bottom, from 0\n"
    "to 1; --stand sends the player to a place in the hotel in time for the film; --press uses a developer's option\n"
    "at a given second. The options from --hotel on are those of hotel_sim, which has others that film ignores.\n"
    "Lists all sounds since the start: when each began, its name, and the highest sample of its first half second.";

constexpr int kPicturesASecond = 15;
constexpr int kFramesAPicture = 60 / kPicturesASecond;
constexpr int kGap = 4;              // pixels between pictures
constexpr double kLongestWalk = 15;  // seconds that the player gets to reach the place of --stand
constexpr int kFramesToReady = 8;    // drawn before the first picture, since shadows and new textures need a few

struct Order {
  std::filesystem::path file;
  double at = 0, length = 2;
  engine::vec4 crop{0, 0, 1, 1};
  std::optional<engine::vec2> stand;
  std::string press;  // the developer's option to use at second `pressedAt`
  double pressedAt = 0;
  int pressedWith = 0;
  sim::Options game;

  int FirstFrame() const { return static_cast<int>(at * 60); }
  int EndFrame() const { return static_cast<int>((at + length) * 60); }
};

Order ReadOrder(int count, char** words) {
  Order order;
  if (count % 2 != 0 || words[1][0] == '-') throw std::runtime_error(kUsage);
  order.file = words[1];
  std::vector<char*> others{words[0]};
  for (int i = 2; i < count; i += 2) {
    const std::string name = words[i], value = words[i + 1];
    if (name == "--at") {
      order.at = std::atof(value.c_str());
    } else if (name == "--for") {
      order.length = std::atof(value.c_str());
    } else if (name == "--crop") {
      auto& crop = order.crop;
      if (std::sscanf(value.c_str(), "%f,%f,%f,%f", &crop.x, &crop.y, &crop.z, &crop.w) != 4) {
        throw std::runtime_error(kUsage);
      }
    } else if (name == "--stand") {
      engine::vec2& place = order.stand.emplace(0);
      if (std::sscanf(value.c_str(), "%f,%f", &place.x, &place.y) != 2) throw std::runtime_error(kUsage);
    } else if (name == "--press") {
      if (!(std::istringstream(value) >> order.pressedAt >> order.press)) throw std::runtime_error(kUsage);
      order.pressedWith = std::atoi(value.substr(value.rfind(' ')).c_str());
    } else {
      others.insert(others.end(), words + i, words + i + 2);
    }
  }
  order.game = sim::Options::Read(static_cast<int>(others.size()), others.data());
  return order;
}

/// A large picture with a row of small ones for each second of the film.
class Strip {
 public:
  explicit Strip(const Order& order) : _crop(order.crop), _rows(static_cast<int>(std::ceil(order.length))) {}

  void Add(const engine::Picture& picture) {
    const int left = static_cast<int>(_crop.x * picture.width), top = static_cast<int>(_crop.y * picture.height);
    const int width = static_cast<int>(_crop.z * picture.width) - left;
    const int height = static_cast<int>(_crop.w * picture.height) - top;
    if (_all.pixels.empty()) {
      _all = {(width + kGap) * kPicturesASecond, (height + kGap) * _rows, {}};
      _all.pixels.resize(static_cast<std::size_t>(_all.width) * _all.height * 4);
    }
    const int x = _count % kPicturesASecond * (width + kGap), y = _count / kPicturesASecond * (height + kGap);
    ++_count;
    for (int row = 0; row < height; ++row) {
      std::copy_n(&picture.pixels[((top + row) * picture.width + left) * 4], width * 4,
                  &_all.pixels[((y + row) * _all.width + x) * 4]);
    }
  }
  void Write(const std::filesystem::path& file) const { engine::WritePng(_all, file); }

 private:
  engine::vec4 _crop;
  int _rows, _count = 0;
  engine::Picture _all;
};

/// Draws only the frames that the strip needs.
class FilmRenderer : public engine::GlRenderer {
 public:
  FilmRenderer(engine::Window& window, const Order& order, Strip& strip)
      : GlRenderer(window), _order(order), _strip(strip) {}

  void DrawFrame() override {
    const int frame = static_cast<int>(engine::App::Get().time.frame) - _order.FirstFrame();
    const bool isDue = frame >= 0 && frame % kFramesAPicture == 0;
    if (isDue || (frame < 0 && frame >= -kFramesToReady)) GlRenderer::DrawFrame();
    if (isDue) _strip.Add(Capture());
  }
  bool IsPreparing() const override { return false; }  // otherwise loading would wait for frames that are never drawn

 private:
  const Order& _order;
  Strip& _strip;
};

/// Records everything that the player hears from the start of the game on.
class Recording {
 public:
  Recording() {
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    card = std::make_unique<engine::SoundCard>();
    _mixer = static_cast<Mixer*>(Mix_GetMusicHookData());
    Mix_HookMusic(nullptr, nullptr);  // `Hear` takes the samples instead
  }

  /// To be called after each frame of the game.
  void Hear() {
    for (const auto& root : engine::App::Get().scenes.Kept().Roots()) {
      for (const auto* sound : root->GetAllBelow<game::SoundWrapper>()) {
        if (_known.insert(sound->Id()).second) _sounds.push_back({sound->Type(), _samples.size()});
      }
    }
    _samples.resize(_samples.size() + kSamplesAFrame);
    _mixer->Fill(std::span(_samples).last(kSamplesAFrame));
  }

  void List() const {
    for (const Sound& sound : _sounds) {
      int peak = 0;
      for (std::size_t i = sound.sample; i < std::min(sound.sample + kSamplesAFrame * 30, _samples.size()); ++i) {
        peak = std::max({peak, std::abs(int{_samples[i].left}), std::abs(int{_samples[i].right})});
      }
      const double second = static_cast<double>(sound.sample) / Mixer::kFramesPerSecond;
      fmt::print("{:8.2f} {:28} {:5}\n", second, engine::ToName(sound.type), peak);
    }
  }

  void Write(const std::filesystem::path& file, int firstFrame) const {
    const std::span samples = std::span(_samples).subspan(std::min(firstFrame * kSamplesAFrame, _samples.size()));
    const auto size = static_cast<std::uint32_t>(samples.size_bytes());
    constexpr std::uint32_t kPlain = 1, kChannels = 2, kFrame = sizeof(Mixer::Frame), kBits = 16;
    const std::uint32_t head[] = {size + 36};
    const std::uint32_t format[] = {16, kPlain | kChannels << 16, Mixer::kFramesPerSecond,
                                    Mixer::kFramesPerSecond * kFrame, kFrame | kBits << 16};
    std::ofstream stream(file, std::ios::binary);
    const auto put = [&stream](const char* name, const auto& data) {
      stream << name;
      stream.write(reinterpret_cast<const char*>(std::data(data)),
                   static_cast<std::streamsize>(std::size(data) * sizeof(data[0])));
    };
    put("RIFF", head);
    put("WAVEfmt ", format);
    put("data", std::array{size});
    put("", samples);
    if (!stream) throw std::runtime_error("can't write " + file.string());
  }

  std::unique_ptr<engine::SoundCard> card;  // handed to the game, which plays its sounds on it

 private:
  struct Sound {
    game::SoundType type;
    std::size_t sample;  // index of its first sample
  };
  static constexpr std::size_t kSamplesAFrame = Mixer::kFramesPerSecond / 60;

  Mixer* _mixer;
  Mixer::Samples _samples;
  std::vector<Sound> _sounds;
  std::set<std::uint64_t> _known;
};

void Film(const Order& order) {
  setenv("SDL_VIDEODRIVER", "offscreen", 1);
  std::optional<engine::Window> window;
  Strip strip(order);
  Recording sound;
  engine::AppSetup setup;
  const bool hasPictures = order.file.extension() != ".wav";
  if (hasPictures) {
    window.emplace("film", 585, 1266);
    setup.renderer = std::make_unique<FilmRenderer>(*window, order, strip);
  }
  setup.audio = std::move(sound.card);
  setup.clock = std::make_unique<engine::VirtualClock>(order.game.from + engine::TimeSpan::FromHours(12));
  sim::GameRun run(order.game, std::move(setup));
  sim::Errands errands(order.game);
  sim::Traveller traveller(order.game.stay);
  sim::Mind mind = sim::TakingPrizes(traveller.Guide({}));
  if (order.stand) {
    const sim::Chore stay{.place = {order.stand->x, 0, order.stand->y}, .isOpen = [] { return true; }};
    mind.chooseChore = [stay, leave = order.at - kLongestWalk, work = mind.chooseChore](const auto&... where) {
      return engine::App::Get().time.now < leave ? work(where...) : std::optional(stay);
    };
  }
  sim::Bot bot(std::move(mind));
  for (int frame = 1; frame < order.EndFrame(); ++frame) {
    if (errands.Travel(run) && !errands.BuyAll()) bot.Play();
    if (!order.press.empty() && frame == static_cast<int>(order.pressedAt * 60)) {
      game::FindDeveloperOption(order.press).Press(order.pressedWith);
    }
    run.app.Step();
    sound.Hear();
  }
  if (hasPictures) strip.Write(order.file);
  sound.Write(std::filesystem::path(order.file).replace_extension(".wav"), order.FirstFrame());
  sound.List();
}

}  // namespace

int main(int count, char** words) {
  spdlog::set_default_logger(spdlog::stderr_color_mt("log"));
  try {
    Film(ReadOrder(count, words));
  } catch (const std::exception& error) {
    fmt::print(stderr, "{}\n", error.what());
    return 1;
  }
}
