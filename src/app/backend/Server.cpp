/*
 * Answers the game's HTTP requests by turning them into calls on the database. CheckHead looks at
 * the headers before a body is read; then Serve runs the method chosen by Route, which returns
 * JSON text or throws a Refusal that becomes the status and reason. Methods that touch a player's
 * data first ask PlayerOf whose session token the request carries. Downloads bypass Serve and are
 * streamed from disk in pieces. Requests run on many threads, so changing state is kept behind the
 * locks of Database and Trouble. Bind must succeed before Run.
 */
#include "app/backend/Server.h"

#include <openssl/crypto.h>

#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <fstream>
#include <map>
#include <nlohmann/json.hpp>
#include <thread>

#include "app/backend/Listener.h"
#include "engine/data/Records.h"
#include "kit/Sha256.h"

namespace backend {

namespace {

using httplib::Request;
using httplib::Response;

constexpr int kPage = 100;  // saved objects in one answer
constexpr std::size_t kLargestBody = 4 << 20;
constexpr std::size_t kLargestOfStrangers = 16 << 10;
constexpr int kMostFields = 16;
constexpr std::int64_t kSessionLength = 3600;  // seconds
constexpr std::size_t kShownDigits = 8;        // digits of a player's hashed id in his reports, as in his game's log
constexpr std::chrono::seconds kPatience{10};  // for a client to send a whole request; the game gives up after eight
constexpr std::chrono::seconds kPatienceInTests{3};
constexpr auto kLate = std::chrono::milliseconds(1500);

// Thrown anywhere below to end a request with this status and reason. It doesn't derive from
// std::exception, so code that may meet one needs a catch of its own for it.
struct Refusal {
  int status;
  std::string reason;
};

// Wall clock time, not a steady clock, since the ends of sessions are stored and must mean the
// same after a restart and to other backends on the same file.
std::int64_t Now() {
  return std::chrono::duration_cast<std::chrono::seconds>(std::chrono::system_clock::now().time_since_epoch()).count();
}

// --- What is asked, and answered ---

struct SignInBody {
  std::string account;
  static void Describe(engine::Fields<SignInBody>& fields) { fields.Add<&SignInBody::account>("account").Required(); }
};

struct ListBody {
  std::string collection, after;
  static void Describe(engine::Fields<ListBody>& fields) {
    fields.Add<&ListBody::collection>("collection").Required();
    fields.Add<&ListBody::after>("after");
  }
};

struct ReadBody {
  std::string collection;
  std::vector<std::string> keys;
  static void Describe(engine::Fields<ReadBody>& fields) {
    fields.Add<&ReadBody::collection>("collection").Required();
    fields.Add<&ReadBody::keys>("keys").Required();
  }
};

struct WrittenObject {
  std::string key, value;
  static void Describe(engine::Fields<WrittenObject>& fields) {
    fields.Add<&WrittenObject::key>("key").Required();
    fields.Add<&WrittenObject::value>("value").Required();
  }
};

struct ExpectedObject {
  std::string key;
  std::int64_t version = 0;
  static void Describe(engine::Fields<ExpectedObject>& fields) {
    fields.Add<&ExpectedObject::key>("key").Required();
    fields.Add<&ExpectedObject::version>("version").Required();
  }
};

struct WriteBody {
  std::string collection;
  std::vector<WrittenObject> written;
  std::vector<std::string> deleted;
  std::vector<ExpectedObject> expected;
  static void Describe(engine::Fields<WriteBody>& fields) {
    fields.Add<&WriteBody::collection>("collection").Required();
    fields.Add<&WriteBody::written>("written");
    fields.Add<&WriteBody::deleted>("deleted");
    fields.Add<&WriteBody::expected>("expected");
  }
};

// No method reads `version`, but BodyOf refuses unknown fields, so a request that sends it needs
// it declared here.
struct MailsBody {
  std::string version;
  static void Describe(engine::Fields<MailsBody>& fields) { fields.Add<&MailsBody::version>("version"); }
};

struct ClaimBody {
  std::vector<std::string> ids;
  static void Describe(engine::Fields<ClaimBody>& fields) { fields.Add<&ClaimBody::ids>("ids").Required(); }
};

struct ReportsBody {
  std::vector<std::string> reports;
  static void Describe(engine::Fields<ReportsBody>& fields) { fields.Add<&ReportsBody::reports>("reports").Required(); }
};

/// Returns a discarded value when the text isn't JSON. Refuses objects with many fields: the game sends none, and
/// thousands of fields would take long to read.
engine::Json ParseBody(const std::string& text) {
  std::map<int, int> fields;  // how many fields the open object at each depth has so far
  const auto count = [&fields](int depth, engine::Json::parse_event_t event, const engine::Json&) {
    // An object's start comes with the depth around it and its keys with the depth inside: the
    // outermost object starts at 0, its keys come at 1. Setting the count back to 0 here gives
    // each object of a list its own 16 fields; the 17th is refused.
    if (event == engine::Json::parse_event_t::object_start) fields[depth + 1] = 0;
    if (event == engine::Json::parse_event_t::key && ++fields[depth] > kMostFields)
      throw Refusal{400, "too many fields"};
    return true;
  };
  // `false` silences only the parser's own exceptions; a Refusal thrown by `count` still gets
  // through.
  return engine::Json::parse(text, count, false);
}

/// Strict: a request with unknown or wrong fields is refused before anything is done.
template <class T>
T BodyOf(const Request& request) {
  const engine::Json json = ParseBody(request.body);
  if (json.is_discarded()) throw Refusal{400, "the body is no JSON"};
  T body;
  engine::ReadLog log(true);
  engine::ReadValue(json, *engine::TypeOfValue<T>(), &body, log);
  if (!log.errors.empty()) throw Refusal{400, log.errors.front().place + ": " + log.errors.front().text};
  return body;
}

std::string ToText(const std::vector<Object>& objects, const std::string& next = "") {
  engine::Json list = engine::Json::array();
  for (const Object& object : objects) {
    list.push_back({{"key", object.key}, {"value", object.value}, {"version", object.version}});
  }
  return engine::Json{{"objects", list}, {"next", next}}.dump();
}

// Gives the token's hash, the form in which SignIn stores it: for "Bearer abc" the hash of "abc".
std::string TokenOf(const Request& request) {
  const std::string text = request.get_header_value("Authorization");
  const std::string_view start = "Bearer ";
  return text.starts_with(start) ? kit::Sha256Of(text.substr(start.size())) : "";
}

void Refuse(Response& response, const Refusal& refusal) {
  response.status = refusal.status;
  response.set_content(engine::Json{{"error", refusal.reason}}.dump(), "application/json");
}

/// Delays the answer, cuts it in half or drops it, if a test has planned that.
void Spoil(Response& response, TroubleKind trouble) {
  if (trouble == TroubleKind::Late) std::this_thread::sleep_for(kLate);
  if (trouble != TroubleKind::Cut && trouble != TroubleKind::Lost) return;
  const std::string body = trouble == TroubleKind::Cut ? response.body.substr(0, response.body.size() / 2) : "";
  // The full length is announced but less is sent: of 100 bytes, Cut sends 50 and Lost none, so
  // the client can tell that the answer is incomplete. At least 1 is announced, since an empty
  // answer of length 0 would look complete.
  const std::size_t size = std::max<std::size_t>(response.body.size(), 1);
  response.body.clear();
  response.set_content_provider(size, "application/json", [body](std::size_t, std::size_t, httplib::DataSink& sink) {
    sink.write(body.data(), body.size());
    return false;
  });
}

}  // namespace

// Members are initialized in the order of their declaration, so `_settings` is filled before
// `isTested` is read from it for `_http`.
Server::Server(Settings settings, Database& database)
    : _settings(std::move(settings)),
      _database(database),
      _http(std::make_unique<Listener>(_settings.isTested ? kPatienceInTests : kPatience)) {
  _http->set_payload_max_length(kLargestBody);
  _http->set_logger([](const Request& request, const Response& response) {
    fmt::print("{} {} {}\n", request.method, request.path, response.status);
    std::fflush(stdout);
  });
  Route();
}

Server::~Server() = default;

int Server::Bind(const std::string& address, int port) {
  const int bound = port ? (_http->bind_to_port(address, port) ? port : -1) : _http->bind_to_any_port(address);
  if (bound < 0) throw std::runtime_error(fmt::format("can't listen on {}:{}; is the port in use?", address, port));
  // Works only on a socket that is already bound. From here on clients can connect and wait, even
  // before Run.
  _http->LetManyWait();
  return bound;
}

void Server::Run() { _http->listen_after_bind(); }

void Server::Route() {
  // Runs for every path, bundles too, and outside Serve, so it must answer a Refusal itself.
  // `Handled` ends the request before the library reads its body.
  _http->set_pre_routing_handler([this](const Request& request, Response& response) {
    try {
      CheckHead(request);
      return httplib::Server::HandlerResponse::Unhandled;
    } catch (const Refusal& refusal) {
      Refuse(response, refusal);
      return httplib::Server::HandlerResponse::Handled;
    }
  });
  const auto with = [this](Answer answer) {
    return [this, answer](const Request& request, Response& response) { Serve(request, response, answer); };
  };
  const std::string root = "/api/quenvale/v1/";
  _http->Post(root + "session", with(&Server::SignIn));
  _http->Delete(root + "session", with(&Server::SignOut));
  _http->Post(root + "save/list", with(&Server::List));
  _http->Post(root + "save/read", with(&Server::Read));
  _http->Post(root + "save/write", with(&Server::Write));
  _http->Post(root + "mails/list", with(&Server::ListMails));
  _http->Put(root + "mails/claimed", with(&Server::ClaimMails));
  _http->Post(root + "reports", with(&Server::TakeReports));
  _http->Get(root + "time", with(&Server::TellTime));
  if (_settings.isTested) _http->Put("/trouble", with(&Server::PlanTrouble));
  _http->Get("/bundles/.*", [this](const Request& request, Response& response) { SendBundle(request, response); });
}

/// Called before the body is read, since the whole body is then kept in memory.
void Server::CheckHead(const Request& request) {
  const bool hasBody = request.method != "GET" && request.method != "HEAD" && request.method != "DELETE";
  // The limit for strangers below relies on the announced length, so a body must have one.
  if (request.has_header("Transfer-Encoding") || (hasBody && !request.has_header("Content-Length"))) {
    throw Refusal{411, "the request needs a Content-Length"};
  }
  if (request.has_header("Content-Encoding")) throw Refusal{415, "compressed bodies aren't accepted"};
  const std::string length = request.get_header_value("Content-Length");
  // Called only for the Refusal it throws when there is no session. A body of 16384 bytes passes
  // without one, 16385 doesn't. Signing in sends the server key instead of a token, so its body
  // must stay within the limit.
  if (std::strtoull(length.c_str(), nullptr, 10) > kLargestOfStrangers) PlayerOf(request);
}

void Server::Serve(const Request& request, Response& response, Answer answer) {
  // Planning uses up no trouble itself, so a new plan can be set while an old one is still
  // waiting.
  const TroubleKind trouble = answer == &Server::PlanTrouble ? TroubleKind::None : _trouble.Next();
  try {
    // Thrown before the method is called, so nothing is done; the other kinds spoil the answer
    // only after the work.
    if (trouble == TroubleKind::Refused) throw Refusal{503, "not now"};
    response.set_content((this->*answer)(request), "application/json");
  } catch (const Refusal& refusal) {
    Refuse(response, refusal);
  } catch (const std::exception& error) {
    fmt::print(stderr, "{}: {}\n", request.path, error.what());
    response.status = 500;
  }
  Spoil(response, trouble);
}

// --- Accounts ---

std::string Server::SignIn(const Request& request) {
  const std::string given = request.get_header_value("Authorization"), wanted = "Key " + _settings.key;
  // The lengths must match first, because the comparison reads that many bytes from both. It takes
  // equally long wherever they differ, so its duration doesn't tell how much of a key was right.
  if (given.size() != wanted.size() || CRYPTO_memcmp(given.data(), wanted.data(), wanted.size()) != 0) {
    throw Refusal{401, "wrong server key"};
  }
  const std::string account = BodyOf<SignInBody>(request).account;
  // Every empty account would have the same hash and so share one saved game.
  if (account.empty()) throw Refusal{400, "/account: is empty"};
  const std::string token = kit::MakeRandomKey() + kit::MakeRandomKey(), player = kit::Sha256Of(account);
  _database.OpenSession(kit::Sha256Of(token), player, Now(), Now() + kSessionLength);
  return engine::Json{{"token", token}, {"seconds", kSessionLength}}.dump();
}

std::string Server::SignOut(const Request& request) {
  PlayerOf(request);
  _database.CloseSession(TokenOf(request));
  return "{}";
}

std::string Server::PlayerOf(const Request& request) {
  const auto player = _database.FindPlayer(TokenOf(request), Now());
  if (!player) throw Refusal{401, "no session"};
  return *player;
}

// --- Saved games ---

std::string Server::List(const Request& request) {
  const std::string player = PlayerOf(request);
  const auto body = BodyOf<ListBody>(request);
  const auto objects = _database.List(player, body.collection, body.after, kPage);
  // A full page may not be the last: 250 objects come as 100, 100 and 50, and only the last has an
  // empty `next`. Exactly 100 lead to a second, empty page.
  return ToText(objects, objects.size() == kPage ? objects.back().key : "");
}

std::string Server::Read(const Request& request) {
  const std::string player = PlayerOf(request);
  const auto body = BodyOf<ReadBody>(request);
  return ToText(_database.Read(player, body.collection, body.keys));
}

std::string Server::Write(const Request& request) {
  const std::string player = PlayerOf(request);
  WriteBody body = BodyOf<WriteBody>(request);
  Change change;
  // These bindings go by the order of the members, so swapping `key` and `value` in WrittenObject
  // would compile and mix them up.
  for (const auto& [key, value] : body.written) change.written.push_back({key, value});
  for (const auto& [key, version] : body.expected) change.expected.push_back({key, "", version});
  change.deleted = std::move(body.deleted);
  if (!_database.Write(player, body.collection, change)) throw Refusal{409, "the data has changed since it was read"};
  return "{}";
}

// --- Mails ---

std::string Server::ListMails(const Request& request) {
  const std::string player = PlayerOf(request);
  BodyOf<MailsBody>(request);
  engine::Json list = engine::Json::array();
  for (const Mail& mail : _database.Mails(player)) {
    const engine::Json attachment = engine::Json::parse(mail.attachment, nullptr, false);
    if (attachment.is_discarded()) continue;  // the other mails are still listed
    list.push_back(
        {{"id", std::to_string(mail.id)}, {"attachment", attachment}, {"claimed", mail.isClaimed ? "true" : "false"}});
  }
  return list.dump();
}

std::string Server::ClaimMails(const Request& request) {
  const std::string player = PlayerOf(request);
  std::vector<std::int64_t> ids;
  for (const std::string& id : BodyOf<ClaimBody>(request).ids) ids.push_back(std::atoll(id.c_str()));
  if (!_database.Claim(player, ids)) throw Refusal{404, "no such mail"};
  return "{}";
}

// --- Reports ---

/// Reports need no full id: a few digits tell one player from another.
std::string Server::TakeReports(const Request& request) {
  const std::string player = PlayerOf(request).substr(0, kShownDigits);
  _database.AddReports(player, BodyOf<ReportsBody>(request).reports);
  return "{}";
}

// --- The rest ---

std::string Server::TellTime(const Request&) { return engine::Json{{"timestamp", Now()}}.dump(); }

// The body is a bare list and replaces what is left of an earlier plan. After Late and Lost, the
// third request is answered normally.
std::string Server::PlanTrouble(const Request& request) {
  _trouble.Plan(BodyOf<std::vector<TroubleKind>>(request));
  return "{}";
}

void Server::SendBundle(const Request& request, Response& response) {
  const std::filesystem::path name = request.path.substr(std::string_view("/bundles/").size());
  // Looks at whole parts of the path: `a/../b` is refused, `a..b` isn't. An absolute path must be
  // refused too, because joining it to the folder would drop the folder.
  const bool isInside = name.is_relative() && std::ranges::find(name, "..") == name.end();
  // Shared because the library needs a provider that can be copied, which a stream can't, and
  // calls it after this method has returned.
  const auto file = std::make_shared<std::ifstream>();
  std::error_code error;
  if (!_settings.bundles.empty() && isInside && std::filesystem::is_regular_file(_settings.bundles / name, error)) {
    file->open(_settings.bundles / name, std::ios::binary | std::ios::ate);
  }
  if (!file->is_open() || file->tellg() <= 0) {
    response.status = 404;
    return;
  }
  const auto size = static_cast<std::size_t>(file->tellg());
  // Asked only once a file is found, so a 404 uses up no planned trouble. Kinds other than Cut are
  // used up without effect.
  const bool isCut = _trouble.Next() == TroubleKind::Cut;
  const auto send = [file, isCut](std::size_t offset, std::size_t length, httplib::DataSink& sink) {
    // The library calls this again with a higher offset until all is sent: 40000 bytes go as
    // 16384, 16384 and 7232. A cut file of 1000 bytes sends 500 and stops; a larger one stops
    // after at most 16384.
    std::string piece(std::min<std::size_t>(isCut ? (length + 1) / 2 : length, 16 << 10), '\0');
    file->seekg(static_cast<std::streamoff>(offset));
    file->read(piece.data(), static_cast<std::streamsize>(piece.size()));
    return sink.write(piece.data(), piece.size()) && !isCut;
  };
  response.set_content_provider(size, "application/octet-stream", send);
}

}  // namespace backend
