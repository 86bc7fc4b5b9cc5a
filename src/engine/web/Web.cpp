/*
 * Runs web requests and plain TCP reads side by side on one libcurl multi handle. Send and ReadTcp
 * set up a Transfer and return its completion at once; Poll, which has to be called again and
 * again, moves all transfers on, collects the finished ones and hands out their answers. A TCP
 * read takes two steps: libcurl makes the connection, then later polls read from it until it
 * closes, fails or runs out of time.
 */
#include "engine/web/Web.h"

#include <curl/curl.h>

#include <algorithm>
#include <chrono>

#include "engine/base/Log.h"

namespace engine {

namespace {

using SteadyClock = std::chrono::steady_clock;

// No flag lets libcurl guess a scheme, so "example.com/page" fails to parse and is refused.
bool IsWebAddress(const std::string& url) {
  const std::unique_ptr<CURLU, decltype(&curl_url_cleanup)> parsed(curl_url(), &curl_url_cleanup);
  char* scheme = nullptr;
  if (curl_url_set(parsed.get(), CURLUPART_URL, url.c_str(), 0) ||
      curl_url_get(parsed.get(), CURLUPART_SCHEME, &scheme, 0)) {
    return false;
  }
  const std::string name = scheme;
  curl_free(scheme);
  return name == "http" || name == "https";
}

}  // namespace

// Owns all that libcurl points to during one transfer. It can't be copied, and it lives behind a
// pointer, because libcurl holds its address.
struct Web::Transfer {
  CURL* easy = curl_easy_init();
  curl_slist* headers = nullptr;
  std::string body;
  std::size_t maxSize = 0;
  // Used only while reading TCP, since libcurl's own time-out covers no more than the connecting
  // there.
  SteadyClock::time_point deadline;
  bool isTcp = false;
  bool isConnected = false;
  bool isDone = false;
  WebAnswer answer;
  Completion<WebAnswer> completion;

  Transfer(double timeout, std::size_t maxSize)
      : maxSize(maxSize),
        deadline(SteadyClock::now() +
                 std::chrono::duration_cast<SteadyClock::duration>(std::chrono::duration<double>(timeout))) {
    curl_easy_setopt(easy, CURLOPT_PRIVATE, this);
    curl_easy_setopt(easy, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(easy, CURLOPT_QUICK_EXIT, 1L);  // otherwise giving up would still wait for the name lookup
    // To libcurl 0 means no limit, so a timeout of 0.0004 seconds, which is cut to 0, becomes 1
    // ms.
    curl_easy_setopt(easy, CURLOPT_TIMEOUT_MS, std::max(1L, static_cast<long>(timeout * 1000)));
    curl_easy_setopt(easy, CURLOPT_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(easy, CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(easy, CURLOPT_WRITEFUNCTION, &Transfer::Receive);
    curl_easy_setopt(easy, CURLOPT_WRITEDATA, this);
  }
  ~Transfer() {
    curl_easy_cleanup(easy);
    curl_slist_free_all(headers);
  }
  Transfer(const Transfer&) = delete;
  Transfer& operator=(const Transfer&) = delete;

  // Returning another number than `count` makes libcurl break off the transfer with a write error.
  static std::size_t Receive(const char* bytes, std::size_t, std::size_t count, void* transfer) {
    return static_cast<Transfer*>(transfer)->Keep(bytes, count) ? count : 0;
  }
  bool Keep(const char* bytes, std::size_t count) {
    // An answer of exactly `maxSize` bytes still fits; a piece that would go beyond it is dropped
    // whole.
    if (answer.text.size() + count > maxSize) {
      answer.error = "the answer is too long";
      return false;
    }
    answer.text.append(bytes, count);
    return true;
  }
  void OnDone(CURLcode code) {
    long status = 0;
    curl_easy_getinfo(easy, CURLINFO_RESPONSE_CODE, &status);
    answer.status = static_cast<int>(status);
    if (code != CURLE_OK) Fail(code);
    // For TCP, success here only means that the connection stands, so the transfer stays in
    // `running` for ReadTcp.
    isConnected = isTcp && code == CURLE_OK;
    isDone = !isConnected;
  }
  void Fail(CURLcode code) {
    answer.isTimeout = code == CURLE_OPERATION_TIMEDOUT;
    // A reason set by Keep says more than the write error that libcurl reports after it.
    if (answer.error.empty()) answer.error = curl_easy_strerror(code);
  }
  /// True when the other side has closed, or something went wrong.
  bool ReadTcp() {
    char buffer[4096];
    std::size_t count = 0;
    CURLcode code = CURLE_OK;
    // The call doesn't wait: CURLE_AGAIN means that nothing has arrived yet, and success with 0
    // bytes means that the other side has closed.
    while ((code = curl_easy_recv(easy, buffer, sizeof buffer, &count)) == CURLE_OK && count > 0) {
      if (!Keep(buffer, count)) return true;
    }
    if (code == CURLE_AGAIN && SteadyClock::now() < deadline) return false;
    if (code != CURLE_OK) Fail(code == CURLE_AGAIN ? CURLE_OPERATION_TIMEDOUT : code);
    return true;
  }
};

struct Web::Data {
  CURLM* multi = curl_multi_init();
  std::vector<std::unique_ptr<Transfer>> running;

  ~Data() {
    // libcurl wants each easy handle taken out of the multi handle before it is cleaned up, and
    // the multi handle cleaned up last.
    for (const auto& transfer : running) curl_multi_remove_handle(multi, transfer->easy);
    running.clear();
    curl_multi_cleanup(multi);
  }

  Completion<WebAnswer> Start(std::unique_ptr<Transfer> transfer) {
    curl_multi_add_handle(multi, transfer->easy);
    running.push_back(std::move(transfer));
    return running.back()->completion;
  }
};

Web::Web() = default;
Web::~Web() = default;

Completion<WebAnswer> Web::Send(WebRequest request) {
  if (!_data) _data = std::make_unique<Data>();
  auto transfer = std::make_unique<Transfer>(request.timeout, request.maxSize);
  CURL* easy = transfer->easy;
  // CURLOPT_POSTFIELDS doesn't copy the bytes, so the body has to live in the transfer until the
  // end.
  transfer->body = std::move(request.body);
  for (const std::string& header : request.headers) {
    transfer->headers = curl_slist_append(transfer->headers, header.c_str());
  }
  curl_easy_setopt(easy, CURLOPT_URL, request.url.c_str());
  curl_easy_setopt(easy, CURLOPT_HTTPHEADER, transfer->headers);
  curl_easy_setopt(easy, CURLOPT_ACCEPT_ENCODING, "");
  if (request.method == "GET") {
    curl_easy_setopt(easy, CURLOPT_FOLLOWLOCATION, 1L);
    curl_easy_setopt(easy, CURLOPT_MAXREDIRS, 5L);
  } else {
    curl_easy_setopt(easy, CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(transfer->body.size()));
    curl_easy_setopt(easy, CURLOPT_POSTFIELDS, transfer->body.c_str());
    // POSTFIELDS alone would send a POST; this puts the requested method in its place.
    curl_easy_setopt(easy, CURLOPT_CUSTOMREQUEST, request.method.c_str());
  }
  return _data->Start(std::move(transfer));
}

Completion<WebAnswer> Web::ReadTcp(TcpRequest request) {
  if (!_data) _data = std::make_unique<Data>();
  auto transfer = std::make_unique<Transfer>(request.timeout, request.maxSize);
  const std::string address = fmt::format("http://{}:{}", request.host, request.port);
  curl_easy_setopt(transfer->easy, CURLOPT_URL, address.c_str());
  curl_easy_setopt(transfer->easy, CURLOPT_CONNECT_ONLY, 1L);
  transfer->isTcp = true;
  curl_easy_setopt(transfer->easy, CURLOPT_PROXY, "");
  return _data->Start(std::move(transfer));
}

void Web::Poll() {
  if (!_data || _data->running.empty()) return;
  int count = 0;
  // Does what can be done now and returns without waiting for the network.
  curl_multi_perform(_data->multi, &count);
  while (const CURLMsg* message = curl_multi_info_read(_data->multi, &count)) {
    Transfer* transfer = nullptr;
    curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &transfer);
    transfer->OnDone(message->data.result);
  }
  // A connection that was made in the loop above is read in this same poll already.
  for (const auto& transfer : _data->running) {
    if (transfer->isConnected && !transfer->isDone) transfer->isDone = transfer->ReadTcp();
  }

  std::vector<std::unique_ptr<Transfer>> done;
  for (auto& transfer : _data->running) {
    if (!transfer->isDone) continue;
    curl_multi_remove_handle(_data->multi, transfer->easy);
    done.push_back(std::move(transfer));
  }
  // The finished transfers were moved out and left null pointers behind.
  std::erase(_data->running, nullptr);
  // Last, because whoever gets an answer may send another request at once.
  for (const auto& transfer : done) transfer->completion.Set(std::move(transfer->answer));
}

bool Web::OpenLink(const std::string& url) {
  if (!IsWebAddress(url)) {
    LogError("Not a web address, so not opened: {}", url);
    return false;
  }
  if (linkOpener) linkOpener(url);
  return true;
}

}  // namespace engine
