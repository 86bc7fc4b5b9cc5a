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

/// Changes to the saved game that are made all together or not at all.
struct CloudChange {
  std::vector<CloudObject> written;
  std::vector<std::string> deleted;
  /// Nothing is changed unless these objects still have these versions; 0 stands for an object that doesn't exist.
  std::vector<CloudObject> expected;
};

/// Thrown when the backend understood a request and refused it.
struct Refusal : std::runtime_error {
  using std::runtime_error::runtime_error;
};

/// The player's account at the game's backend. Every call ends within a limited time and throws when it got no valid
/// answer, so an empty result always means that there is no data.
class Backend : public engine::Mortal {
 public:
  struct Settings {
    std::string address;  // "https://localhost:443"
    std::string serverKey;
    std::string account;  // its id, which is also its only password: keep it secret
    std::string collection;
  };
  /// Real seconds.
  struct Pace {
    double timeout = 8;     // of one request
    double firstPause = 1;  // before the first repeat; each further pause is twice as long
    int repeats = 2;
  };

  explicit Backend(Settings settings) : _settings(std::move(settings)) {}

  Pace pace;

  /// Opens the account, and creates it when there is none. Returns how many seconds the session lasts; after that, the
  /// next call opens a new one.
  engine::Task<double> SignIn();
  engine::Task<> SignOut();

  /// The whole saved game as it was at one moment.
  engine::Task<std::vector<CloudObject>> ReadAll();
  /// Leaves out keys that don't exist.
  engine::Task<std::vector<CloudObject>> Read(std::vector<std::string> keys);
  /// False, with nothing written, when another device has written meanwhile. If it throws, the change may have been
  /// written all the same.
  engine::Task<bool> Write(CloudChange change);

  /// Sends analytics reports. The backend keeps a repeated report only once.
  engine::Task<> SendReports(std::vector<std::string> reports);

  /// Asks another service of the backend in the player's name. Throws a Refusal when that service says no.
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
