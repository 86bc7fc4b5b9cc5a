/*
 * Stores sessions, saved games, mails and reports in one SQLite file. The methods that read or
 * change data hold the mutex from start to end, so threads take turns on the single connection.
 * Statement wraps one query, and Transaction joins several that must succeed together. Failures of
 * SQLite while preparing or running them come out as exceptions, whereas a refused Write or Claim
 * returns false and leaves the data untouched.
 */
#include "app/backend/Database.h"

#include <sqlite3.h>

#include <stdexcept>

#include "engine/data/Records.h"

namespace backend {

namespace {

constexpr int kPatience = 5000;  // milliseconds to wait while another process writes

// Runs each time the file is opened, so every statement here must do no harm to tables that
// already exist. `versions` gets its single row only while it is empty. WAL lets other processes
// read while one writes.
constexpr const char* kTables = R"(
  PRAGMA journal_mode = WAL;
  CREATE TABLE IF NOT EXISTS sessions (token TEXT PRIMARY KEY, player TEXT NOT NULL, end INTEGER NOT NULL);
  CREATE TABLE IF NOT EXISTS objects (
    player TEXT NOT NULL, collection TEXT NOT NULL, key TEXT NOT NULL, value TEXT NOT NULL, version INTEGER NOT NULL,
    PRIMARY KEY (player, collection, key)) WITHOUT ROWID;
  CREATE TABLE IF NOT EXISTS versions (last INTEGER NOT NULL);
  INSERT INTO versions SELECT 0 WHERE NOT EXISTS (SELECT * FROM versions);
  CREATE TABLE IF NOT EXISTS mails (
    id INTEGER PRIMARY KEY, player TEXT NOT NULL, attachment TEXT NOT NULL, isClaimed INTEGER NOT NULL DEFAULT 0);
  CREATE INDEX IF NOT EXISTS mailsOfPlayer ON mails (player);
  CREATE TABLE IF NOT EXISTS reports (
    id INTEGER PRIMARY KEY, player TEXT NOT NULL, report TEXT NOT NULL, UNIQUE (player, report));
)";

void Run(sqlite3* file, const char* text) {
  if (sqlite3_exec(file, text, nullptr, nullptr, nullptr) != SQLITE_OK) throw std::runtime_error(sqlite3_errmsg(file));
}

}  // namespace

// The constructor only prepares the query and binds the values to the question marks, numbered
// from 1. Nothing is carried out before the first `Next`, so even an INSERT or DELETE needs one
// call.
class Database::Statement {
 public:
  template <class... Values>
  Statement(const Database& database, const char* text, const Values&... values) : _file(database._file.get()) {
    // The destructor doesn't run when a constructor throws, but nothing leaks here: after a failed
    // prepare `_statement` is null.
    if (sqlite3_prepare_v2(_file, text, -1, &_statement, nullptr) != SQLITE_OK) Fail();
    int number = 0;
    (Bind(++number, values), ...);
  }
  ~Statement() { sqlite3_finalize(_statement); }
  Statement(const Statement&) = delete;
  Statement& operator=(const Statement&) = delete;

  /// False after the last row.
  bool Next() {
    const int result = sqlite3_step(_statement);
    if (result != SQLITE_ROW && result != SQLITE_DONE) Fail();
    return result == SQLITE_ROW;
  }
  std::string Text(int column) const {
    const auto* text = reinterpret_cast<const char*>(sqlite3_column_text(_statement, column));
    // The length is asked for after the text, so it counts the bytes of that very form. Meant for
    // columns that are NOT NULL, since a null has no text to point to.
    return {text, static_cast<std::size_t>(sqlite3_column_bytes(_statement, column))};
  }
  std::int64_t Number(int column) const { return sqlite3_column_int64(_statement, column); }

 private:
  void Bind(int number, const std::string& text) {
    // SQLITE_TRANSIENT makes SQLite copy the text. Without it, the temporary JSON that `Read`
    // passes would be gone before the first `Next`.
    sqlite3_bind_text(_statement, number, text.data(), static_cast<int>(text.size()), SQLITE_TRANSIENT);
  }
  void Bind(int number, std::int64_t value) { sqlite3_bind_int64(_statement, number, value); }
  [[noreturn]] void Fail() const { throw std::runtime_error(sqlite3_errmsg(_file)); }

  sqlite3* _file;
  sqlite3_stmt* _statement = nullptr;
};

/// Carries out everything between its start and `Commit`, or nothing. Other writers wait meanwhile.
class Database::Transaction {
 public:
  // IMMEDIATE takes the write lock at once, so nothing that `Write` compares can be changed by
  // another process before it stores its own values.
  explicit Transaction(Database& database) : _file(database._file.get()) { Run(_file, "BEGIN IMMEDIATE"); }
  ~Transaction() {
    // Reached after an early return or an exception. The result is ignored, as a destructor must
    // not throw.
    if (_file) sqlite3_exec(_file, "ROLLBACK", nullptr, nullptr, nullptr);
  }
  Transaction(const Transaction&) = delete;
  Transaction& operator=(const Transaction&) = delete;
  void Commit() {
    Run(_file, "COMMIT");
    // Cleared only once the commit has succeeded; if it throws, the destructor still rolls back.
    _file = nullptr;
  }

 private:
  sqlite3* _file;
};

Database::Database(const std::filesystem::path& file) : _file(nullptr, &sqlite3_close) {
  sqlite3* opened = nullptr;
  const int result = sqlite3_open(file.c_str(), &opened);
  // Takes ownership before the result is checked, because SQLite usually hands out a connection
  // even when opening fails, and that one must be closed too.
  _file.reset(opened);
  if (result != SQLITE_OK) throw std::runtime_error(file.string() + ": " + sqlite3_errmsg(opened));
  // Set before the tables are created, since that may already have to wait for another process.
  sqlite3_busy_timeout(opened, kPatience);
  Run(opened, kTables);
}

Database::~Database() = default;

// --- Sessions ---

void Database::OpenSession(const std::string& token, const std::string& player, std::int64_t now, std::int64_t end) {
  const std::lock_guard lock(_mutex);
  // Each new session clears out the expired ones. A session whose end equals `now` counts as
  // expired, here as in `FindPlayer`. A token that is already stored makes the INSERT throw.
  Statement(*this, "DELETE FROM sessions WHERE end <= ?", now).Next();
  Statement(*this, "INSERT INTO sessions VALUES (?, ?, ?)", token, player, end).Next();
}

void Database::CloseSession(const std::string& token) {
  const std::lock_guard lock(_mutex);
  Statement(*this, "DELETE FROM sessions WHERE token = ?", token).Next();
}

std::optional<std::string> Database::FindPlayer(const std::string& token, std::int64_t now) {
  const std::lock_guard lock(_mutex);
  Statement found(*this, "SELECT player FROM sessions WHERE token = ? AND end > ?", token, now);
  if (!found.Next()) return std::nullopt;
  return found.Text(0);
}

// --- Saved games ---

std::vector<Object> Database::List(const std::string& player, const std::string& collection, const std::string& after,
                                   int count) {
  const std::lock_guard lock(_mutex);
  std::vector<Object> objects;
  // `after` itself is left out, so the last key of one page fetches the next: with keys a, b, c
  // and a count of 2, passing b gives only c.
  Statement rows(*this,
                 "SELECT key, value, version FROM objects WHERE player = ? AND collection = ? AND key > ?"
                 " ORDER BY key LIMIT ?",
                 player, collection, after, std::int64_t{count});
  while (rows.Next()) objects.push_back({rows.Text(0), rows.Text(1), rows.Number(2)});
  return objects;
}

std::vector<Object> Database::Read(const std::string& player, const std::string& collection,
                                   const std::vector<std::string>& keys) {
  const std::lock_guard lock(_mutex);
  std::vector<Object> objects;
  // The keys travel as one JSON array, so the query stays the same for any number of them. Keys
  // that don't exist are missing from the result, repeated ones give one row, and the order isn't
  // fixed.
  Statement rows(*this,
                 "SELECT key, value, version FROM objects WHERE player = ? AND collection = ?"
                 " AND key IN (SELECT value FROM json_each(?))",
                 player, collection, engine::ToJson(keys));
  while (rows.Next()) objects.push_back({rows.Text(0), rows.Text(1), rows.Number(2)});
  return objects;
}

bool Database::Write(const std::string& player, const std::string& collection, const Change& change) {
  const std::lock_guard lock(_mutex);
  Transaction allOrNothing(*this);
  for (const Object& seen : change.expected) {
    Statement row(*this, "SELECT version FROM objects WHERE player = ? AND collection = ? AND key = ?", player,
                  collection, seen.key);
    // Version 0 stands for an object that doesn't exist, as the counter is raised before its first
    // use. An object seen at version 7 and since stored with 9 makes the whole change fail.
    if ((row.Next() ? row.Number(0) : 0) != seen.version) return false;
  }
  // One counter serves all players and only grows, so an object that is deleted and written again
  // never gets back a version that somebody has seen.
  Statement counter(*this, "UPDATE versions SET last = last + 1 RETURNING last");
  counter.Next();
  const std::int64_t version = counter.Number(0);
  // Steps the UPDATE to its end. `counter` still exists at the commit, which SQLite refuses while
  // a writing statement is unfinished.
  counter.Next();
  // Deletes before it writes, so a key in both lists ends up stored.
  for (const std::string& key : change.deleted) {
    Statement(*this, "DELETE FROM objects WHERE player = ? AND collection = ? AND key = ?", player, collection, key)
        .Next();
  }
  for (const Object& object : change.written) {
    Statement(*this, "INSERT OR REPLACE INTO objects VALUES (?, ?, ?, ?, ?)", player, collection, object.key,
              object.value, version)
        .Next();
  }
  allOrNothing.Commit();
  return true;
}

// --- Reports ---

void Database::AddReports(const std::string& player, const std::vector<std::string>& reports) {
  const std::lock_guard lock(_mutex);
  Transaction allOrNothing(*this);
  for (const std::string& report : reports) {
    // A report that this player already has is skipped, so sending a list again adds nothing.
    Statement(*this, "INSERT OR IGNORE INTO reports (player, report) VALUES (?, ?)", player, report).Next();
  }
  allOrNothing.Commit();
}

// --- Mails ---

void Database::AddMail(const std::string& player, const std::string& attachment) {
  const std::lock_guard lock(_mutex);
  Statement(*this, "INSERT INTO mails (player, attachment) VALUES (?, ?)", player, attachment).Next();
}

std::vector<Mail> Database::Mails(const std::string& player) {
  const std::lock_guard lock(_mutex);
  std::vector<Mail> mails;
  Statement rows(*this, "SELECT id, attachment, isClaimed FROM mails WHERE player = ? ORDER BY id", player);
  while (rows.Next()) mails.push_back({rows.Number(0), rows.Text(1), rows.Number(2) != 0});
  return mails;
}

bool Database::Claim(const std::string& player, const std::vector<std::int64_t>& mails) {
  const std::lock_guard lock(_mutex);
  Transaction allOrNothing(*this);
  for (const std::int64_t id : mails) {
    // The player is part of the condition, so nobody claims the mail of another. Mails that were
    // claimed before match as well and count as changed.
    Statement(*this, "UPDATE mails SET isClaimed = 1 WHERE id = ? AND player = ?", id, player).Next();
    // Must directly follow the UPDATE, as SQLite reports the count of the latest change. One id
    // without a match undoes the claims made before it in the list.
    if (sqlite3_changes(_file.get()) == 0) return false;
  }
  allOrNothing.Commit();
  return true;
}

}  // namespace backend
