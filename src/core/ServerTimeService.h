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

/// The clock of everything that is daily or ends at a date. It asks time servers now and then and runs on by itself, so
/// that setting the device's date doesn't move it; without a server it starts from the device's date.
class ServerTimeService : public BaseDisposable {
 public:
  using Request = std::function<engine::Completion<engine::WebAnswer>(const std::string& server, double timeout)>;
  struct Ctx {
    std::shared_ptr<NetworkTimeData> networkTimeData;
    /// How servers are asked; over the network unless set.
    Request askDefaultServer, askLegacyServer;
  };

  explicit ServerTimeService(Ctx ctx);

  /// Local time; the device's until the servers have answered.
  engine::Date CurrentTime() const;
  /// Whether the time comes from a server.
  IReadOnlyReactiveProperty<bool>& IsOnline() { return _isOnline; }
  /// Without any time servers the device's clock has to do.
  bool IsCertain() const { return !_ctx.networkTimeData->enabled || _isOnline.Value(); }

  /// Asks the servers once.
  engine::Task<> Initialize();
  /// Until they have answered; not for long when they don't.
  engine::Task<> WaitForAnswer();
  /// Asks them again every now and then.
  void EnableSync();

 protected:
  void OnDispose() override { _synchronizer.Kill(); }

 private:
  using Reader = engine::Date (*)(int attempt, const std::string& answer);  // universal time

  engine::Task<> Synchronize();
  /// False when all of these servers failed. Counts the attempts on.
  engine::Task<bool> AskServers(std::vector<std::string> servers, Request ask, Reader read, bool areLegacy);
  void SetTime(engine::Date localTime, bool isOnline);

  Ctx _ctx;
  game::ReactiveProperty<bool> _isOnline;
  engine::Date _referenceTime;   // local
  double _referenceAppTime = 0;  // real seconds since start
  double _patienceEnd = 0;       // real time
  bool _wasAsked = false;
  int _attempt = 0;
  engine::Tween _synchronizer;
};

/// The time of live events and other windows of a server, which nobody can set.
engine::Date ServerNow();

}  // namespace game
