/*
 * Keeps a local time that advances with the game's own seconds counter and is set anew from time
 * servers. Synchronize asks the default servers and then the legacy ones through AskServers, where
 * a reader turns an answer into universal time and SetTime stores it as local time. When no server
 * gives a usable answer, the game's own clock is stored instead. Initialize has to be started
 * before WaitForAnswer, since it sets the deadline for that wait.
 */
#include "core/ServerTimeService.h"

#include <algorithm>
#include <cstdio>

#include "core/ServiceLocator.h"
#include "engine/App.h"
#include "engine/base/Log.h"
#include "engine/data/Records.h"

namespace game {

namespace {

constexpr int kDaytimePort = 13;
constexpr std::int64_t kLastSecond = 4133980799;  // of the year 2100: no server is that far ahead
constexpr std::size_t kLargestAnswer = 512;
constexpr float kShortestTimeout = 1, kLongestTimeout = 5;  // seconds
constexpr double kLongestWait = 5;                          // for all servers together, at the start

struct DefaultServerTimestamp {
  std::int64_t timestamp = -1;  // seconds since 1970: too many for 32 bits from 2038 on
  static void Describe(engine::Fields<DefaultServerTimestamp>& fields) {
    fields.Add<&DefaultServerTimestamp::timestamp>("timestamp");
  }
};

engine::Date ReadTimestamp(int attempt, const std::string& answer) {
  engine::LogInfo("({}) Time request succeeded. Result: {}", attempt, answer);
  DefaultServerTimestamp stamp;
  std::string problem;
  if (!engine::FromJson(answer, stamp, &problem)) throw std::runtime_error(problem);
  // The default of -1 lies outside this range, so a stamp that the answer didn't set is refused
  // too.
  if (stamp.timestamp < 0 || stamp.timestamp > kLastSecond) throw std::runtime_error("no time stamp in the answer");
  return engine::Date::FromUnixTicks(stamp.timestamp * engine::TimeSpan::kTicksPerSecond);
}

/// Reads an answer such as "\n60000 23-02-25 12:34:56 ...".
engine::Date ReadDaytime(int attempt, const std::string& answer) {
  engine::LogInfo("({}) Response received: {}", attempt, answer);
  engine::Date::Civil date;
  int length = 0;
  // The date fills characters 7 to 23, after a line break, five digits and a space, so an answer
  // needs at least 24 characters. A shorter one becomes an empty text and fails the count below.
  const std::string text = answer.size() < 24 ? "" : answer.substr(7, 17);
  const int count = std::sscanf(text.c_str(), "%2d-%2d-%2d %2d:%2d:%2d%n", &date.year, &date.month, &date.day,
                                &date.hour, &date.minute, &date.second, &length);
  date.year += 2000;
  const bool isDate = date.month >= 1 && date.month <= 12 && date.day >= 1 && date.day <= 31 && date.hour < 24 &&
                      date.minute < 60 && date.second < 60;
  // sscanf doesn't count %n, so six numbers are a full match. A length of 17 means that the whole
  // text was used: "23-2-25 12:34:56" would stop at 16.
  if (count != 6 || length != 17 || !isDate) throw std::runtime_error("no date in the answer");
  return engine::Date::From(date);
}

engine::Completion<engine::WebAnswer> AskDefaultServer(const std::string& server, double timeout) {
  return engine::App::Get().web.Send({.url = server, .timeout = timeout, .maxSize = kLargestAnswer});
}

engine::Completion<engine::WebAnswer> AskLegacyServer(const std::string& server, double timeout) {
  return engine::App::Get().web.ReadTcp(
      {.host = server, .port = kDaytimePort, .timeout = timeout, .maxSize = kLargestAnswer});
}

}  // namespace

ServerTimeService::ServerTimeService(Ctx ctx) : _ctx(std::move(ctx)) {
  if (!_ctx.askDefaultServer) _ctx.askDefaultServer = AskDefaultServer;
  if (!_ctx.askLegacyServer) _ctx.askLegacyServer = AskLegacyServer;
  SetTime(engine::App::Get().clock.LocalNow(), false);
}

engine::Date ServerTimeService::CurrentTime() const {
  // Set to 12:00:00 at second 100, the clock reads 12:00:30 at second 130.
  return _referenceTime + engine::TimeSpan::FromSeconds(engine::App::Get().clock.Seconds() - _referenceAppTime);
}

engine::Task<> ServerTimeService::Initialize() {
  _patienceEnd = engine::App::Get().time.realNow + kLongestWait;
  co_await Synchronize();
  // Set after an update without any answer too, so that waiting code goes on with the local time.
  _wasAsked = true;
  engine::LogInfo("Network time initialized. Current: {}; is online {}", _referenceTime.ToText(), _isOnline.Value());
}

engine::Task<> ServerTimeService::WaitForAnswer() {
  if (_wasAsked) co_return;
  // The deadline ends only the wait: the update itself goes on and may still set the time later.
  co_await engine::Until([this] { return _wasAsked || engine::App::Get().time.realNow > _patienceEnd; });
}

void ServerTimeService::EnableSync() {
  const int period = _ctx.networkTimeData->refreshTime;
  if (period <= 0) return;
  // Ends the earlier timer, so that a second call doesn't leave two of them running.
  _synchronizer.Kill();
  _synchronizer = engine::CallEvery(*this, static_cast<float>(period), [this] { Synchronize().Detach(); });
}

engine::Task<> ServerTimeService::Synchronize() {
  engine::LogInfo("Starting network time update");
  // Both groups of servers share this count: attempts spent on the default ones are missing for
  // the legacy ones.
  _attempt = 0;
  const auto settings = _ctx.networkTimeData;
  if (!settings->enabled) {
    engine::LogInfo("Network time is not available. Setting local values");
    SetTime(engine::App::Get().clock.LocalNow(), false);
    co_return;
  }
  engine::LogInfo("Checking default time servers");
  if (co_await AskServers(settings->defaultTimeServers, _ctx.askDefaultServer, ReadTimestamp, false)) co_return;
  engine::LogInfo("Checking legacy time servers");
  auto legacyServers = settings->legacyTimeServers;
  engine::App::Get().effectsRandom.Shuffle(legacyServers);
  if (co_await AskServers(std::move(legacyServers), _ctx.askLegacyServer, ReadDaytime, true)) co_return;
  engine::LogInfo("Could not get network time. Setting local values");
  SetTime(engine::App::Get().clock.LocalNow(), false);
}

// Takes the list by value, because the coroutine is suspended during each request and must own
// what it loops over.
engine::Task<bool> ServerTimeService::AskServers(std::vector<std::string> servers, Request ask, Reader read,
                                                 bool areLegacy) {
  const float timeout = std::clamp(_ctx.networkTimeData->serverTimeout, kShortestTimeout, kLongestTimeout);
  for (const std::string& server : servers) {
    // With a `retryLimit` of 2, attempts 0, 1 and 2 are made: three requests at most.
    if (_attempt > _ctx.networkTimeData->retryLimit) break;
    const int attempt = _attempt++;
    engine::LogInfo("({}) Try to retrieve server time from server: {}", attempt, server);
    const engine::WebAnswer answer = co_await ask(server, timeout);
    try {
      if (answer.isTimeout) throw std::runtime_error("Server timeout");
      if (!answer.error.empty()) throw std::runtime_error(answer.error);
      // A legacy answer comes over plain TCP and has no HTTP status to check.
      if (!areLegacy && !answer.IsOk()) throw std::runtime_error(fmt::format("status {}", answer.status));
      // The reader throws on a bad answer before SetTime is reached, so the time stays as it was
      // and the loop goes on to the next server.
      SetTime(engine::App::Get().clock.ToLocal(read(attempt, answer.text)), true);
      co_return true;
    } catch (const std::exception& error) {
      engine::WriteLog(areLegacy ? engine::LogLevel::Error : engine::LogLevel::Info,
                       fmt::format("({}) Time request failed. Details: {}", attempt, error.what()));
    }
  }
  co_return false;
}

void ServerTimeService::SetTime(engine::Date localTime, bool isOnline) {
  _referenceTime = localTime;
  // Has to be taken together with the time above, since CurrentTime adds the seconds that have
  // passed since this moment.
  _referenceAppTime = engine::App::Get().clock.Seconds();
  _isOnline.SetValue(isOnline);
}

engine::Date ServerNow() { return The<ServerTimeService>().CurrentTime(); }

}  // namespace game
