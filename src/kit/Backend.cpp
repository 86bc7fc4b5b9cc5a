/*
 * Talks to the game's backend in JSON, in the name of one account. Requests other than the sign-in
 * go through Send to SendOnce, which opens a session first when the token is missing or nearly
 * over. Send adds the repeats, and Check turns a bad answer into an exception. The token and its
 * end are the state that the calls share. Reading goes through Ask and is repeated after passing
 * failures, while Write and SendReports use Send without such repeats.
 */
#include "kit/Backend.h"

#include <fmt/core.h>

#include <algorithm>

#include "engine/App.h"
#include "engine/base/Log.h"
#include "engine/data/Records.h"
#include "engine/web/Web.h"

namespace kit {

namespace {

constexpr double kReserve = 60;  // a session is replaced this many seconds before it ends
// Readings after the first one, so ReadAll lists the saved game at most six times.
constexpr int kReadAllAttempts = 5;
constexpr std::size_t kLargestAnswer = 32 << 20;

// --- What is sent, and answered ---

struct SignInBody {
  std::string account;
  static void Describe(engine::Fields<SignInBody>& fields) { fields.Add<&SignInBody::account>("account"); }
};

struct Session {
  std::string token;
  double seconds = 0;
  static void Describe(engine::Fields<Session>& fields) {
    fields.Add<&Session::token>("token").Add<&Session::seconds>("seconds");
  }
};

struct ListBody {
  std::string collection, after;
  static void Describe(engine::Fields<ListBody>& fields) {
    fields.Add<&ListBody::collection>("collection").Add<&ListBody::after>("after");
  }
};

struct ReadBody {
  std::string collection;
  std::vector<std::string> keys;
  static void Describe(engine::Fields<ReadBody>& fields) {
    fields.Add<&ReadBody::collection>("collection").Add<&ReadBody::keys>("keys");
  }
};

struct WrittenObject {
  std::string key, value;
  static void Describe(engine::Fields<WrittenObject>& fields) {
    fields.Add<&WrittenObject::key>("key").Add<&WrittenObject::value>("value");
  }
};

// Carries no value, since only the version is compared.
struct ExpectedObject {
  std::string key;
  std::int64_t version = 0;
  static void Describe(engine::Fields<ExpectedObject>& fields) {
    fields.Add<&ExpectedObject::key>("key").Add<&ExpectedObject::version>("version");
  }
};

struct WriteBody {
  std::string collection;
  std::vector<WrittenObject> written;
  std::vector<std::string> deleted;
  std::vector<ExpectedObject> expected;
  static void Describe(engine::Fields<WriteBody>& fields) {
    fields.Add<&WriteBody::collection>("collection").Add<&WriteBody::written>("written");
    fields.Add<&WriteBody::deleted>("deleted").Add<&WriteBody::expected>("expected");
  }
};

struct ReportsBody {
  std::vector<std::string> reports;
  static void Describe(engine::Fields<ReportsBody>& fields) { fields.Add<&ReportsBody::reports>("reports"); }
};

// Adds a description for the JSON to CloudObject and no data of its own, so copying it into a
// plain CloudObject loses nothing.
struct AnsweredObject : CloudObject {
  static void Describe(engine::Fields<AnsweredObject>& fields) {
    fields.Add<&AnsweredObject::key>("key").Add<&AnsweredObject::value>("value").Add<&AnsweredObject::version>(
        "version");
  }
};

struct Objects {
  std::vector<AnsweredObject> objects;
  std::string next;  // the key after which the next page begins; empty: there is none
  static void Describe(engine::Fields<Objects>& fields) {
    fields.Add<&Objects::objects>("objects").Add<&Objects::next>("next");
  }
};

double Now() { return engine::App::Get().time.realNow; }

// Separates a refusal from a failure: 404 throws a Refusal, while 503 or a broken connection
// throws a plain runtime_error. An error comes first, whatever the status says.
void Check(const engine::WebAnswer& answer) {
  if (!answer.error.empty()) throw std::runtime_error(answer.error);
  if (answer.IsOk()) return;
  const std::string status = fmt::format("status {}", answer.status);
  if (answer.status >= 400 && answer.status < 500) throw Refusal(status);
  throw std::runtime_error(status);
}

/// Whether the same request may succeed later.
bool IsWorthRepeating(const engine::WebAnswer& answer) { return !answer.error.empty() || answer.status >= 500; }

}  // namespace

std::string Backend::Url(const char* path) const { return _settings.address + "/api/quenvale/v1/" + path; }

// --- Requests ---

engine::Task<engine::WebAnswer> Backend::SendOnce(std::string method, std::string url, std::string body) {
  // The end was set a reserve early, so a token accepted here still has about a minute left. If
  // the sign-in throws, the request isn't sent, and Send doesn't repeat it.
  if (_token.empty() || Now() > _tokenEnd) co_await SignIn();
  // Must be built after the sign-in, which may have changed the token.
  engine::WebRequest request{url, method, {"Content-Type: application/json", "Authorization: Bearer " + _token}, body};
  request.timeout = pace.timeout;
  request.maxSize = kLargestAnswer;
  const engine::WebAnswer answer = co_await engine::App::Get().web.Send(std::move(request));
  // Makes the next SendOnce sign in again; Send counts on this when it tries a second time.
  if (answer.status == 401) _token.clear();
  co_return answer;
}

engine::Task<engine::WebAnswer> Backend::Send(std::string method, std::string url, std::string body, int repeats) {
  engine::WebAnswer answer = co_await SendOnce(method, url, body);
  // Done once only: a second 401 isn't worth repeating and is left to the caller.
  if (answer.status == 401) answer = co_await SendOnce(method, url, body);  // the session was over
  double pause = pace.firstPause;
  // With the default pace the pauses are 1 and 2 seconds, which makes three attempts. With no
  // repeats, the first answer stands, apart from the 401 above.
  for (int i = 0; i < repeats && IsWorthRepeating(answer); ++i, pause *= 2) {
    co_await engine::RealSeconds(pause);
    answer = co_await SendOnce(method, url, body);
  }
  co_return answer;
}

engine::Task<std::string> Backend::Ask(std::string method, std::string url, std::string body) {
  const engine::WebAnswer answer = co_await Send(method, url, body, pace.repeats);
  Check(answer);
  co_return answer.text;
}

// --- The account ---

engine::Task<double> Backend::SignIn() {
  // Goes to the web directly, because SendOnce itself calls SignIn when there is no token, and the
  // two would call each other without end.
  engine::WebRequest request{Url("session"), "POST"};
  request.headers = {"Content-Type: application/json", "Authorization: Key " + _settings.serverKey};
  request.body = engine::ToJson(SignInBody{_settings.account});
  request.timeout = pace.timeout;
  // Not moved, unlike in SendOnce, because the loop below may send the same request again.
  engine::WebAnswer answer = co_await engine::App::Get().web.Send(request);
  double pause = pace.firstPause;
  // The start of the game waits for this, so a server that doesn't answer in time isn't asked again.
  for (int i = 0; i < pace.repeats && IsWorthRepeating(answer) && !answer.isTimeout; ++i, pause *= 2) {
    co_await engine::RealSeconds(pause);
    answer = co_await engine::App::Get().web.Send(request);
  }
  Check(answer);
  const auto session = engine::ParseJson<Session>(answer.text);
  // An empty token means "no session" to SendOnce, which would then sign in before each request.
  if (session.token.empty()) throw std::runtime_error("the answer contains no session token");
  _token = session.token;
  // A session of 3600 seconds opened at 100 counts until 3640. One shorter than the reserve is
  // over at once, so the next request opens another.
  _tokenEnd = Now() + session.seconds - kReserve;
  co_return session.seconds;
}

engine::Task<> Backend::SignOut() {
  // Without this, SendOnce would open a session only to close it.
  if (_token.empty()) co_return;
  co_await Ask("DELETE", Url("session"), "");
  // Skipped when the request throws, so after a status 500, for example, the token is kept and
  // SignOut can be called again.
  _token.clear();
}

// --- Reports ---

engine::Task<> Backend::SendReports(std::vector<std::string> reports) {
  const std::string body = engine::ToJson(ReportsBody{std::move(reports)});
  // A failure goes straight to the caller, who may send the same reports again, since the backend
  // keeps them once.
  Check(co_await Send("POST", Url("reports"), body, 0));
}

// --- The saved game ---

engine::Task<std::vector<CloudObject>> Backend::List() {
  // The pages are read at different moments, so the result may mix two states of the saved game;
  // ReadAll deals with that.
  std::vector<CloudObject> all;
  ListBody page{_settings.collection};
  do {
    const auto answer = engine::ParseJson<Objects>(co_await Ask("POST", Url("save/list"), engine::ToJson(page)));
    all.insert(all.end(), answer.objects.begin(), answer.objects.end());
    page.after = answer.next;
  } while (!page.after.empty());
  co_return all;
}

engine::Task<std::vector<CloudObject>> Backend::ReadAll() {
  // The highest version among the objects, or 0 when there are none.
  const auto newest = [](const std::vector<CloudObject>& objects) {
    const auto last = std::ranges::max_element(objects, {}, &CloudObject::version);
    return last == objects.end() ? 0 : last->version;
  };
  std::vector<CloudObject> objects = co_await List();
  for (int i = 0; i < kReadAllAttempts; ++i) {
    // Another device may have written between two pages.
    std::vector<CloudObject> again = co_await List();
    // Two readings in a row must agree in count and highest version. Ten objects up to version 57,
    // then ten up to 58, lead to another round, in which the newer reading is the one to compare
    // with.
    if (again.size() == objects.size() && newest(again) == newest(objects)) co_return again;
    objects = std::move(again);
  }
  throw std::runtime_error("the saved game kept changing while it was read");
}

engine::Task<std::vector<CloudObject>> Backend::Read(std::vector<std::string> keys) {
  const ReadBody body{_settings.collection, std::move(keys)};
  const auto answer = engine::ParseJson<Objects>(co_await Ask("POST", Url("save/read"), engine::ToJson(body)));
  co_return std::vector<CloudObject>(answer.objects.begin(), answer.objects.end());
}

engine::Task<bool> Backend::Write(CloudChange change) {
  // Not repeated: if the first attempt did get through, the second would be refused, as if another device had written.
  WriteBody body{_settings.collection};
  // The version of a written object isn't sent; conditions on versions belong in `expected`.
  for (const CloudObject& object : change.written) body.written.push_back({object.key, object.value});
  for (const CloudObject& object : change.expected) body.expected.push_back({object.key, object.version});
  body.deleted = std::move(change.deleted);
  const engine::WebAnswer answer = co_await Send("POST", Url("save/write"), engine::ToJson(body), 0);
  // Must come before Check, which would turn this status into a Refusal.
  if (answer.status == 409) co_return false;
  Check(answer);
  co_return true;
}

}  // namespace kit
