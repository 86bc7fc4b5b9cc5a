#pragma once

#include <functional>
#include <memory>
#include <string>

#include "core/Disposable.h"
#include "core/NetworkTimeData.h"
#include "core/ReactiveProperty.h"
#include "engine/base/Date.h"
#include "engine/tween/Tween.h"
#include "engine/web/Web.h"

namespace game {

/// The clock for live events and for most of what comes once a day. It asks time servers now and then and counts the
/// seconds in between by itself, so that setting the device's date doesn't move it; without a server it starts from the
/// game's own clock.
class ServerTimeService : public BaseDisposable {
 public:
  using Request = std::function<engine::Completion<engine::WebAnswer>(const std::string& server, double timeout)>;
  struct Ctx {
    std::shared_ptr<NetworkTimeData> networkTimeData;
    /// How to ask a server; over the network by default.
    Request askDefaultServer, askLegacyServer;
  };

  explicit ServerTimeService(Ctx ctx);

  /// Local time, from a time server or, while none answers, from the game's own clock.
  engine::Date CurrentTime() const;
  /// Whether the time comes from a server.
  IReadOnlyReactiveProperty<bool>& IsOnline() { return _isOnline; }
  /// Whether the time can be relied on: it comes from a server, or the game is set to use none.
  bool IsCertain() const { return !_ctx.networkTimeData->enabled || _isOnline.Value(); }

  /// Asks the servers once.
  engine::Task<> Initialize();
  /// Waits until the servers have answered, but only for a few seconds.
  engine::Task<> WaitForAnswer();
  /// Asks the servers again every `refreshTime` seconds.
  void EnableSync();

 protected:
  void OnDispose() override { _synchronizer.Kill(); }

 private:
  using Reader = engine::Date (*)(int attempt, const std::string& answer);  // returns universal time

  engine::Task<> Synchronize();
  /// False when all of these servers failed, or the attempts for this update are used up.
  engine::Task<bool> AskServers(std::vector<std::string> servers, Request ask, Reader read, bool areLegacy);
  void SetTime(engine::Date localTime, bool isOnline);

  Ctx _ctx;
  game::ReactiveProperty<bool> _isOnline;
  engine::Date _referenceTime;   // local time when the clock was last set
  double _referenceAppTime = 0;  // real seconds from the start of the game to that moment
  double _patienceEnd = 0;       // real time at which `WaitForAnswer` gives up
  bool _wasAsked = false;
  int _attempt = 0;
  engine::Tween _synchronizer;
};

/// The local time for live events and whatever else a server schedules: from a time server while one answers, otherwise
/// from the game's own clock.
engine::Date ServerNow();

}  // namespace game
