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

/// What shall change in a saved game, all of it or nothing.
struct Change {
  std::vector<Object> written;
  std::vector<std::string> deleted;
  /// Only if these objects still have these versions; 0: there is none. So nobody writes over what he hasn't seen.
  std::vector<Object> expected;
};

struct Mail {
  std::int64_t id = 0;
  std::string attachment;  // JSON: rewards with their amounts
  bool isClaimed = false;
};

/// All that the backend remembers, in one file that several of them may share. Players are known by a hash of their
/// account's id, sessions by one of their token: whoever reads the file can't sign in with it.
class Database {
 public:
  explicit Database(const std::filesystem::path& file);
  ~Database();
  Database(const Database&) = delete;
  Database& operator=(const Database&) = delete;

  void OpenSession(const std::string& token, const std::string& player, std::int64_t now, std::int64_t end);
  void CloseSession(const std::string& token);
  /// Whose session this is at that time; nobody's when it is over or never was.
  std::optional<std::string> FindPlayer(const std::string& token, std::int64_t now);

  /// In the order of their keys, those behind `after`.
  std::vector<Object> List(const std::string& player, const std::string& collection, const std::string& after,
                           int count);
  std::vector<Object> Read(const std::string& player, const std::string& collection,
                           const std::vector<std::string>& keys);
  /// False, and nothing changed, when something was written since.
  bool Write(const std::string& player, const std::string& collection, const Change& change);

  /// Each once, however often it comes.
  void AddReports(const std::string& player, const std::vector<std::string>& reports);

  void AddMail(const std::string& player, const std::string& attachment);
  std::vector<Mail> Mails(const std::string& player);
  /// False, and nothing changed, when one of them isn't this player's.
  bool Claim(const std::string& player, const std::vector<std::int64_t>& mails);

 private:
  class Statement;
  class Transaction;

  std::mutex _mutex;  // one call at a time
  std::unique_ptr<sqlite3, int (*)(sqlite3*)> _file;
};

}  // namespace backend
