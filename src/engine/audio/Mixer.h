#pragma once

#include <cstdint>
#include <memory>
#include <mutex>
#include <span>
#include <vector>

namespace engine {

/// Adds up what sounds at the moment. Its own, for the sake of pitch and of volumes that change without a click.
class Mixer {
 public:
  struct Frame {
    std::int16_t left, right;
  };
  using Samples = std::vector<Frame>;

  static constexpr int kFramesPerSecond = 44100;

  /// A long sound, too large to keep all of it.
  class Stream {
   public:
    virtual ~Stream() = default;
    /// In frames; one that loops goes on all the same.
    virtual std::size_t Length() const = 0;
    /// Adds the next frames: fewer than that many only at its end.
    virtual void Read(Samples& samples, std::size_t count) = 0;
  };

  struct Sound {
    std::uint64_t number = 0;  // its name from outside
    std::shared_ptr<const Samples> samples;
    float left = 1, right = 1;  // volumes
    float pitch = 1;
    bool isLooping = false;
    std::shared_ptr<Stream> stream;  // in place of samples
  };

  /// Starts a sound, or changes the one with this number.
  void Play(const Sound& sound);
  /// Ends all sounds but these: softly, and not at all where only its last notes are left.
  void KeepOnly(std::span<const std::uint64_t> numbers);
  /// Falls silent, and later goes on from there, softly both times. What began meanwhile is only heard if it loops.
  void SetPaused(bool isPaused);

  /// Called by the sound card from a thread of its own.
  void Fill(std::span<Frame> output);

 private:
  struct Voice : Sound {
    double place = 0;
    Samples ahead;  // of a stream, from `aheadFrom` on
    std::size_t aheadFrom = 0;
    float leftNow = 0, rightNow = 0;
    bool isEnding = false;
    bool isOver = false;  // kept while its source believes in it, else it would start anew
  };

  struct Sum {
    float left = 0, right = 0;
  };

  /// Reads what the next frames of output need.
  static void ReadAhead(Voice& voice, std::size_t frames);
  /// False when the voice has ended.
  static bool AddTo(std::vector<Sum>& sum, Voice& voice);

  std::mutex _lock;
  std::vector<Voice> _voices;
  std::vector<Sum> _sum;
  bool _isPaused = false;
  float _share = 1;  // of all volumes; 0 once it is silent
};

}  // namespace engine
