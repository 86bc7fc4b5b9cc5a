#pragma once

#include <cstdint>
#include <memory>
#include <mutex>
#include <span>
#include <vector>

namespace engine {

/// Mixes all sounds that play. The game has its own mixer because it changes pitch, and volumes without a click.
class Mixer {
 public:
  struct Frame {
    std::int16_t left, right;
  };
  using Samples = std::vector<Frame>;

  static constexpr int kFramesPerSecond = 44100;

  /// A long sound, too large to be kept decoded as a whole.
  class Stream {
   public:
    virtual ~Stream() = default;
    /// In frames; a looping stream goes on after that.
    virtual std::size_t Length() const = 0;
    /// Appends the next `count` frames; fewer only at the end of the stream.
    virtual void Read(Samples& samples, std::size_t count) = 0;
  };

  struct Sound {
    std::uint64_t number = 0;  // identifies the sound for the caller
    std::shared_ptr<const Samples> samples;
    float left = 1, right = 1;  // volumes
    float pitch = 1;
    bool isLooping = false;
    std::shared_ptr<Stream> stream;  // in place of samples
  };

  /// Starts a sound, or changes the one with this number.
  void Play(const Sound& sound);
  /// Fades out all sounds but these; one that is about to end anyway plays to its end.
  void KeepOnly(std::span<const std::uint64_t> numbers);
  /// Fades all sounds out; on resuming, fades them in again from the same place. A sound that starts during the pause
  /// is only heard if it loops.
  void SetPaused(bool isPaused);

  /// Called by the sound card from a thread of its own.
  void Fill(std::span<Frame> output);

 private:
  struct Voice : Sound {
    double place = 0;
    Samples ahead;  // what has been read of the stream, from frame `aheadFrom` on
    std::size_t aheadFrom = 0;
    float leftNow = 0, rightNow = 0;
    bool isEnding = false;
    bool isOver = false;  // ended, but kept while `KeepOnly` still names it: otherwise `Play` would start it again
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
  float _share = 1;  // factor on all volumes, for fading; 0 once a pause is silent
};

}  // namespace engine
