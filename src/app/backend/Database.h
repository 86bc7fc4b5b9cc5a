#pragma once

#include <cstdint>
#include <filesystem>
#include <memory>
#include <mutex>
#include <optional>
#include <string>
#include <vector>

struct sqlite3;

namespace backend {

/// One value of a player's saved game.
struct Object {
  std::string key;
  std::string value;
  std::int64_t version = 0;  // changes with each write
};

/// Changes to a saved game that are made all together or not at all.
struct Change {
  std::vector<Object> written;
  std::vector<std::string> deleted;
  /// Nothing is changed unless these objects still have these versions (0: there is no such object), so that no device
  /// overwrites what it hasn't seen.
  std::vector<Object> expected;
};

struct Mail {
  std::int64_t id = 0;
  std::string attachment;  // JSON: rewards with their amounts
  bool isClaimed = false;
};

/// All data of the players, in one file that several backends may share. Accounts' ids and session tokens are stored
/// only as hashes, so nobody who reads the file can sign in with them.
class Database {
 public:
  explicit Database(const std::filesystem::path& file);
  ~Database();
  Database(const Database&) = delete;
  Database& operator=(const Database&) = delete;

  void OpenSession(const std::string& token, const std::string& player, std::int64_t now, std::int64_t end);
  void CloseSession(const std::string& token);
  /// The player to whom this session token belongs; none when the session is over or never existed.
  std::optional<std::string> FindPlayer(const std::string& token, std::int64_t now);

  /// The next `count` objects whose keys come after `after`, in the order of their keys.
  std::vector<Object> List(const std::string& player, const std::string& collection, const std::string& after,
                           int count);
  std::vector<Object> Read(const std::string& player, const std::string& collection,
                           const std::vector<std::string>& keys);
  /// False, and nothing changed, when an expected version is no longer the current one.
  bool Write(const std::string& player, const std::string& collection, const Change& change);

  /// Stores each report once, however often it is sent.
  void AddReports(const std::string& player, const std::vector<std::string>& reports);

  void AddMail(const std::string& player, const std::string& attachment);
  std::vector<Mail> Mails(const std::string& player);
  /// False, and nothing changed, when one of the mails isn't this player's.
  bool Claim(const std::string& player, const std::vector<std::int64_t>& mails);

 private:
  class Statement;
  class Transaction;

  std::mutex _mutex;  // one call at a time
  std::unique_ptr<sqlite3, int (*)(sqlite3*)> _file;
};

}  // namespace backend
