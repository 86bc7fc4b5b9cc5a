/*
 * Checks sound on three levels: AudioSource as the game sees it, the reading of clip lengths from
 * file headers, and the Mixer that turns samples or streams into output frames. Mixer tests use
 * samples whose values reveal their position or channel, so the heard numbers tell which voice
 * plays and where it is. A sound is known by its number: Play starts it, KeepOnly ends those not
 * listed, and Hear pulls frames, which is what moves time forward.
 */
#include "engine/audio/AudioSource.h"

#include <doctest/doctest.h>

#include <fstream>

#include "engine/App.h"
#include "engine/audio/AudioDevice.h"
#include "engine/audio/Mixer.h"
#include "engine/camera/Camera.h"
#include "engine/desktop/MusicStream.h"
#include "engine/render/Texture.h"
#include "engine/scene/Scene.h"

using namespace engine;

namespace {

// Has a length but no file, which is enough for a source to keep time.
std::shared_ptr<SoundClip> Silence(float seconds) {
  auto clip = std::make_shared<SoundClip>();
  clip->seconds = seconds;
  return clip;
}

void Run(App& app, double seconds) {
  for (int i = 0; i < std::lround(seconds * 60); ++i) app.Step();
}

std::vector<Mixer::Frame> Hear(Mixer& mixer, std::size_t frames) {
  std::vector<Mixer::Frame> output(frames);
  mixer.Fill(output);
  return output;
}

}  // namespace

TEST_CASE("a source plays for the length of its clip, silent or not") {
  App app;
  AudioSource& source = app.scenes.Create("Test").CreateNode("bell").Add<AudioSource>();
  source.Play();
  // Without a clip there is nothing to play, so Play has no effect.
  CHECK_FALSE(source.IsPlaying());
  source.clip = Silence(0.5f);
  source.volume = 0;
  source.Play();
  CHECK(source.IsPlaying());
  Run(app, 0.4);
  CHECK(source.IsPlaying());
  Run(app, 0.2);
  CHECK_FALSE(source.IsPlaying());

  source.isLooping = true;
  source.Play();
  Run(app, 2);
  CHECK(source.IsPlaying());
  // Deactivating the node stops even a looping sound, and Play does nothing while the node is
  // inactive.
  source.GetNode().SetActive(false);
  CHECK_FALSE(source.IsPlaying());
  source.Play();
  CHECK_FALSE(source.IsPlaying());
}

TEST_CASE("sounds are heard from the player's camera, not from one that draws to a texture") {
  // The using declaration makes LoudnessOf public here, so the test can call it without a real
  // device.
  struct Ear : AudioDevice {
    using AudioDevice::LoudnessOf;
  };
  App app;
  Scene& scene = app.scenes.Create("Test");
  const auto addCamera = [&](vec3 place) -> Camera& {
    Node& node = scene.CreateNode("camera");
    node.SetPosition(place);
    node.SetRotation(FromEuler({90, 0, 0}));
    return node.Add<Camera>();
  };
  addCamera({0, 20, 0});
  AudioSource& bell = scene.CreateNode("bell").Add<AudioSource>();
  bell.isPositional = true;
  CHECK(Ear::LoudnessOf(bell).left == doctest::Approx(1));
  // 500 m away, this camera would make the bell much quieter if it were taken as the listener.
  addCamera({500, 2, 0}).target = std::make_shared<Texture>();
  CHECK(Ear::LoudnessOf(bell).left == doctest::Approx(1));
}

TEST_CASE("the length of a sound file is read without decoding it") {
  const auto file = std::filesystem::temp_directory_path() / "quenvale_sound_test";
  // The temporary stream closes at the end of the statement, so the bytes are in the file before
  // it is read.
  const auto write = [&](std::string_view bytes) { std::ofstream(file, std::ios::binary) << bytes; };
  // Gives the raw bytes of a value; its type sets the width, which is why some header fields are
  // written as short.
  const auto number = [](auto value) { return std::string(reinterpret_cast<const char*>(&value), sizeof(value)); };

  // The header promises 11025 bytes at 44100 bytes per second, thus 0.25 s, though no samples
  // follow.
  write("RIFF....WAVEfmt " + number(16) + number(short{1}) + number(short{1}) + number(22050) + number(44100) +
        number(short{2}) + number(short{16}) + "data" + number(11025));
  CHECK(ReadSoundClip(file)->seconds == 0.25f);

  // The rate comes from the first page and the final position from the last one: 66150 / 44100 =
  // 1.5 s.
  write("OggS" + std::string(24, '\0') + "\x01vorbis" + std::string(4, '\0') + "\x02" + number(44100) + "....OggS" +
        std::string(2, '\0') + number(std::int64_t{66150}) + "....");
  CHECK(ReadSoundClip(file)->seconds == 1.5f);

  for (const char* broken : {"", "RIFF", "some text", "OggS"}) {
    write(broken);
    CHECK_THROWS(ReadSoundClip(file));
  }
  std::filesystem::remove(file);
  CHECK_THROWS(ReadSoundClip(file));
}

TEST_CASE("the mixer adds voices, bends pitch, and ends sounds softly") {
  Mixer mixer;
  const auto ramp = std::make_shared<Mixer::Samples>();
  // The left value grows by one every ten frames and so tells the position, while the right stays
  // constant and tells the loudness.
  for (int i = 0; i < 44100; ++i) ramp->push_back({static_cast<std::int16_t>(i / 10), 1000});

  mixer.Play({1, ramp, 1, 0.5f});
  // Silent on the left, full on the right, at double pitch. So frame 50 has 50 / 10 = 5 on the
  // left and 500 + 1000 on the right.
  mixer.Play({2, ramp, 0, 1, 2});
  auto heard = Hear(mixer, 100);
  CHECK(heard[50].left == 5);
  CHECK(heard[50].right == 1500);

  mixer.KeepOnly(std::vector<std::uint64_t>{2});
  heard = Hear(mixer, 2000);
  CHECK(heard[1].right > 1400);  // no click
  CHECK(heard[1999].right == 1000);

  // At double pitch the 44100 samples last 22050 frames, so sound 2 is over after this.
  Hear(mixer, 44100);
  mixer.Play({2, ramp, 0, 1, 2});
  CHECK(Hear(mixer, 10)[5].right == 0);  // has run out and isn't started again
}

TEST_CASE("after a pause the music goes on, and bells that rang meanwhile stay silent") {
  Mixer mixer;
  const auto music = std::make_shared<Mixer::Samples>(44100, Mixer::Frame{2000, 0});
  const auto bell = std::make_shared<Mixer::Samples>(44100, Mixer::Frame{0, 20000});
  mixer.Play({.number = 1, .samples = music, .isLooping = true});
  mixer.Play({.number = 2, .samples = bell});
  Mixer::Frame last = Hear(mixer, 1000).back();
  // Compares each frame with the one before, also across calls through last, so pausing and
  // resuming must fade: the bell's 20000 may not drop in fewer than 200 frames.
  const auto hear = [&] {
    for (const Mixer::Frame& frame : Hear(mixer, 1000)) {
      REQUIRE(std::abs(frame.left - last.left) < 100);  // no click
      REQUIRE(std::abs(frame.right - last.right) < 100);
      last = frame;
    }
    return last;
  };
  mixer.SetPaused(true);
  mixer.KeepOnly(std::vector<std::uint64_t>{1, 2});
  CHECK(hear().right == 0);
  CHECK(last.left == 0);
  // Seventeen bells start during the pause; none of them may be heard after it.
  for (std::uint64_t number = 3; number < 20; ++number) mixer.Play({.number = number, .samples = bell});
  mixer.KeepOnly(std::vector<std::uint64_t>{1, 18, 19});  // the game still counts the last two as playing
  hear();
  mixer.SetPaused(false);
  // Playing number 19 again must not start it late, since it began during the pause.
  mixer.Play({.number = 19, .samples = bell});
  CHECK(hear().left == 2000);
  CHECK(last.right == 0);
}

TEST_CASE("many loud voices together stay in range") {
  Mixer mixer;
  const auto loud = std::make_shared<Mixer::Samples>(100, Mixer::Frame{30000, -30000});
  // The sum of 120000 doesn't fit into 16 bits; it has to be limited, as wrapping round would turn
  // it into -11072.
  for (std::uint64_t number = 1; number <= 4; ++number) mixer.Play({number, loud});
  const auto heard = Hear(mixer, 10);
  CHECK(heard[5].left > 30000);
  CHECK(heard[5].right < -30000);
}

namespace {

/// A stream of a thousand frames that count up.
struct CountingStream : Mixer::Stream {
  explicit CountingStream(bool loops) : isLooping(loops) {}
  std::size_t Length() const override { return 1000; }
  // Appends up to count frames, and fewer at the end if it doesn't loop; the short read marks the
  // end.
  void Read(Mixer::Samples& samples, std::size_t count) override {
    for (; count > 0 && (isLooping || next < 1000); --count) {
      samples.push_back({static_cast<std::int16_t>(next++ % 1000), 0});
    }
  }
  bool isLooping;
  int next = 0;
};

}  // namespace

TEST_CASE("a stream plays without gaps, whatever pieces it is read in, and to its end") {
  Mixer mixer;
  const Mixer::Sound round{.number = 1, .isLooping = true, .stream = std::make_shared<CountingStream>(true)};
  mixer.Play(round);
  int at = 0;
  // The sizes add up to 2208 frames, so the loop point is passed twice, both times within a larger
  // piece.
  for (const std::size_t piece : {1, 300, 7, 1900}) {
    for (const Mixer::Frame& frame : Hear(mixer, piece)) REQUIRE(frame.left == at++ % 1000);
  }
  mixer.KeepOnly({});
  // Lets the ended stream fade out, so it can't mix into the next one.
  Hear(mixer, 2000);

  mixer.Play({.number = 2, .pitch = 1.5f, .stream = std::make_shared<CountingStream>(false)});
  CHECK(Hear(mixer, 100)[50].left == 75);
  const auto rest = Hear(mixer, 1000);
  // Frame 600 in all, and 600 * 1.5 = 900; rest[700] would be position 1200, past the 1000 frames.
  CHECK(rest[500].left == 900);
  CHECK(rest[700].left == 0);  // over
}

TEST_CASE("music read piece by piece equals music read at once, and repeats without a gap") {
  // The path is relative, so the tests must run from the folder that holds content.
  const auto clip = ReadSoundClip("content/sounds/bg_music.ogg");
  MusicStream once(clip, false), round(clip, true);
  Mixer::Samples whole, more;
  // Asks for 44100 frames more than the stated length, to be sure of reaching the end.
  once.Read(whole, once.Length() + 44100);
  CHECK(whole.size() == doctest::Approx(once.Length()).epsilon(0.001));
  while (more.size() < whole.size() + 1000) round.Read(more, 4096);
  const auto isSame = [](const Mixer::Frame& a, const Mixer::Frame& b) {
    return a.left == b.left && a.right == b.right;
  };
  CHECK(std::equal(whole.begin(), whole.end(), more.begin(), isSame));
  // What follows the first round must equal the beginning again, for at least 1000 frames.
  CHECK(std::equal(more.begin() + static_cast<std::ptrdiff_t>(whole.size()), more.end(), whole.begin(), isSame));
  auto broken = std::make_shared<SoundClip>(*clip);
  broken->file.resize(100);
  CHECK_THROWS(MusicStream(broken, false));
}
