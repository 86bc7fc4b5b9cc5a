#pragma once

#include <cstdint>

#include "engine/base/Date.h"

namespace engine {

/// Where time comes from. Real in the window, virtual in tests and simulations.
class Clock {
 public:
  virtual ~Clock() = default;

  /// Real seconds since start; never goes back, whatever happens to the date of the device.
  virtual double Seconds() = 0;
  /// The device's date, which never goes back either: when it is set back, time goes on from the latest date seen,
  /// until the device has caught up. So a player who sets the date ahead and back gets nothing twice.
  Date UtcNow();
  /// Continues from this date, such as that of the last save.
  void GoOnFrom(Date latest);

  /// The game's own time of day, by which most deadlines are kept. Its offset from universal time stays as it was at
  /// the first start, so that none of these moves when the player travels.
  TimeSpan offset;
  Date ToLocal(Date utc) const { return utc + offset; }
  Date ToUtc(Date local) const { return local - offset; }
  Date LocalNow() { return ToLocal(UtcNow()); }
  /// The time on the clocks around the player. Everything that comes once a day begins its new day by it.
  virtual Date ToDeviceTime(Date utc) const = 0;
  Date DeviceNow() { return ToDeviceTime(UtcNow()); }

  /// Called at the start of each frame.
  virtual void BeginFrame() {}
  /// Whether somebody plays: then frames go on while workers are busy. Otherwise their results come after a fixed
  /// number of frames, so that every run is the same.
  virtual bool IsRealTime() const { return false; }

 protected:
  virtual Date DeviceDate() = 0;

 private:
  Date _latest;
  double _latestSeconds = 0;  // what `Seconds` gave at `_latest`
};

class SystemClock : public Clock {
 public:
  SystemClock();
  double Seconds() override;
  Date ToDeviceTime(Date utc) const override;
  bool IsRealTime() const override { return true; }

 protected:
  Date DeviceDate() override;

 private:
  std::int64_t _start;
};

/// Starts at a fixed date and moves by one step a frame, as fast as frames are made.
class VirtualClock : public Clock {
 public:
  explicit VirtualClock(Date start = Date::From(2026, 1, 5, 12), double step = 1.0 / 60) : _start(start), _step(step) {}

  double Seconds() override { return _seconds; }
  Date ToDeviceTime(Date utc) const override { return utc + zone; }
  void BeginFrame() override { _seconds = ++_frames * _step + _skipped; }

  /// Lets time pass without frames, as while the game is closed.
  void Skip(TimeSpan span) {
    _skipped += span.TotalSeconds();
    _seconds += span.TotalSeconds();
  }
  /// Sets the device's date ahead, or back.
  void SetDate(Date date) { _start = date - TimeSpan::FromSeconds(_seconds); }
  TimeSpan zone;  // from universal time to that of the clocks around the player

 protected:
  Date DeviceDate() override { return _start + TimeSpan::FromSeconds(_seconds); }

 private:
  Date _start;
  double _step;
  double _skipped = 0;
  double _seconds = 0;
  std::int64_t _frames = 0;
};

/// The time of the current frame, the same for everyone in it.
struct FrameTime {
  float delta = 0;              // seconds since the last frame, scaled
  float unscaledDelta = 0;      // the same in real time, at most 0.1 s
  float scale = 1;              // how fast game time passes
  float fixedStep = 1.0f / 60;  // length of a physics step
  double now = 0;               // game seconds since start
  double realNow = 0;           // real seconds since start
  std::int64_t frame = 0;
};

}  // namespace engine
