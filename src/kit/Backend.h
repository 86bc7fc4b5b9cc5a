#pragma once

#include <cstdint>
#include <stdexcept>
#include <string>
#include <vector>

#include "engine/base/Mortal.h"
#include "engine/task/Task.h"

namespace engine {
struct WebAnswer;
}

namespace kit {

/// One value of the saved game that the backend keeps.
struct CloudObject {
  std::string key;
  std::string value;
  std::int64_t version = 0;  // changes with each write
};

/// All of it is done, or nothing.
struct CloudChange {
  std::vector<CloudObject> written;
  std::vector<std::string> deleted;
  /// Only if these objects still have these versions; 0: there is none.
  std::vector<CloudObject> expected;
};

/// The backend has understood, and says no.
struct Refusal : std::runtime_error {
  using std::runtime_error::runtime_error;
};

/// The player's account at the game's backend. Every call ends in time; it throws when there was no good answer, which
/// never means that there is no data.
class Backend : public engine::Mortal {
 public:
  struct Settings {
    std::string address;  // "https://localhost:443"
    std::string serverKey;
    std::string account;  // its id is its only key: never tell it to anybody else
    std::string collection;
  };
  /// Real seconds.
  struct Pace {
    double timeout = 8;     // of one request
    double firstPause = 1;  // before it is repeated; then twice as long
    int repeats = 2;
  };

  explicit Backend(Settings settings) : _settings(std::move(settings)) {}

  Pace pace;

  /// Opens the account, which is made when there is none. Sessions end after some seconds, which it gives; then each
  /// call opens a new one.
  engine::Task<double> SignIn();
  engine::Task<> SignOut();

  /// The whole saved game as it was at one moment.
  engine::Task<std::vector<CloudObject>> ReadAll();
  /// Those that exist.
  engine::Task<std::vector<CloudObject>> Read(std::vector<std::string> keys);
  /// False, and nothing done, when somebody has written meanwhile. When it throws it may be done all the same.
  engine::Task<bool> Write(CloudChange change);

  /// How the game is played. Those that have come before are not kept twice.
  engine::Task<> SendReports(std::vector<std::string> reports);

  /// Asks another service of the backend in the player's name. Throws a Refusal when that says no.
  engine::Task<std::string> Ask(std::string method, std::string url, std::string body);

 private:
  engine::Task<std::vector<CloudObject>> List();
  engine::Task<engine::WebAnswer> Send(std::string method, std::string url, std::string body, int repeats);
  engine::Task<engine::WebAnswer> SendOnce(std::string method, std::string url, std::string body);
  std::string Url(const char* path) const;

  Settings _settings;
  std::string _token;
  double _tokenEnd = 0;  // real time
};

}  // namespace kit
