#pragma once

#include <filesystem>
#include <string>

#include "app/backend/Database.h"
#include "app/backend/Trouble.h"

namespace httplib {
struct Request;
struct Response;
}  // namespace httplib

namespace backend {

class Listener;

/// Answers the game over HTTP. Bodies are JSON; a wrong request changes nothing and gets a status that says why.
///
/// | POST   /api/quenvale/v1/session        | an account's id, with the server key, gives a token that lasts an hour |
/// | DELETE /api/quenvale/v1/session        | ends the session of this token |
/// | POST   /api/quenvale/v1/save/list      | a page of the player's saved game |
/// | POST   /api/quenvale/v1/save/read      | the values with the given keys |
/// | POST   /api/quenvale/v1/save/write     | writes and deletes values, all or none |
/// | POST   /api/quenvale/v1/mails/list     | the player's mails |
/// | PUT    /api/quenvale/v1/mails/claimed  | marks mails as taken |
/// | POST   /api/quenvale/v1/reports        | stores the game's analytics reports |
/// | GET    /api/quenvale/v1/time           | the current time, in seconds since 1970 |
/// | GET    /bundles/...                    | content to download, also in pieces |
class Server {
 public:
  struct Settings {
    std::string key;                // whoever signs in must know it
    std::filesystem::path bundles;  // empty: there is nothing to download
    bool isTested = false;          // allows `PUT /trouble`, which makes the next answers go wrong
  };

  Server(Settings settings, Database& database);
  ~Server();

  /// Port 0 stands for any free port. Returns the port that is used; throws when it is taken.
  int Bind(const std::string& address, int port);
  /// Answers requests until the process ends.
  void Run();

 private:
  using Answer = std::string (Server::*)(const httplib::Request& request);

  void Route();
  void CheckHead(const httplib::Request& request);
  void Serve(const httplib::Request& request, httplib::Response& response, Answer answer);
  std::string PlayerOf(const httplib::Request& request);

  std::string SignIn(const httplib::Request& request);
  std::string SignOut(const httplib::Request& request);
  std::string List(const httplib::Request& request);
  std::string Read(const httplib::Request& request);
  std::string Write(const httplib::Request& request);
  std::string ListMails(const httplib::Request& request);
  std::string ClaimMails(const httplib::Request& request);
  std::string TakeReports(const httplib::Request& request);
  std::string TellTime(const httplib::Request& request);
  std::string PlanTrouble(const httplib::Request& request);
  void SendBundle(const httplib::Request& request, httplib::Response& response);

  Settings _settings;
  Database& _database;
  Trouble _trouble;
  std::unique_ptr<Listener> _http;
};

}  // namespace backend
