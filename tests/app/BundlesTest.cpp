/*
 * Runs the bundles program as a process of its own against a small object store on this machine,
 * and checks what arrives, in which order, and what is logged. The program gets its settings
 * through the environment and its version as an argument. Store keeps each accepted file and the
 * order of arrival, and refuses a request that IsSigned rejects.
 */
#include <doctest/doctest.h>
#include <fmt/core.h>
#include <httplib.h>
#include <sys/wait.h>

#include <map>
#include <mutex>
#include <sstream>
#include <thread>

#include "kit/Sha256.h"
#include "tests/support/TemporaryFolder.h"

namespace {

/// Every header that the signature covers must be there: a store can't check it otherwise.
bool IsSigned(const httplib::Request& request) {
  const std::string signature = request.get_header_value("Authorization");
  if (!signature.starts_with("AWS4-HMAC-SHA256 Credential=THEKEY/")) return false;
  // Moves past "SignedHeaders=" and reads up to the comma: "SignedHeaders=host;x-amz-date, " gives
  // host and x-amz-date.
  const auto start = signature.find("SignedHeaders=") + std::string_view("SignedHeaders=").size();
  std::istringstream names(signature.substr(start, signature.find(',', start) - start));
  for (std::string name; std::getline(names, name, ';');) {
    if (!request.has_header(name.c_str())) return false;
  }
  return request.get_header_value("x-amz-content-sha256") == kit::Sha256Of(request.body);
}

/// Accepts files as an object store does, except the one at the path `refused`.
struct Store {
  httplib::Server server;
  // Members are set up in the order in which they stand, so the server must come first. The port
  // is bound here, before the thread listens, so a test knows it at once.
  int port = server.bind_to_any_port("127.0.0.1");
  std::thread thread;
  std::mutex mutex;
  std::map<std::string, std::string> files;
  std::vector<std::string> order;
  std::string refused;

  Store() {
    server.Put("/.*", [this](const httplib::Request& request, httplib::Response& response) {
      // The server handles requests on its own threads, and they share the two records below.
      const std::lock_guard lock(mutex);
      if (!IsSigned(request) || request.get_header_value("x-amz-acl") != "public-read" || request.path == refused) {
        response.status = 403;
        return;
      }
      files[request.path] = request.body;
      order.push_back(request.path);
    });
    thread = std::thread([this] { server.listen_after_bind(); });
  }
  ~Store() {
    // Stopping makes listen_after_bind return. Without it the join would wait for ever, and
    // without the join the thread's destructor would end the program.
    server.stop();
    thread.join();
  }
};

int Run(const std::string& arguments, const std::filesystem::path& log) {
  // The program is expected beside the test's own executable, whatever the working directory is.
  const auto program = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "bundles";
  // A single > empties the log first, so it holds the output of the latest run alone.
  const std::string command = fmt::format("\"{}\" {} >\"{}\" 2>&1", program.string(), arguments, log.string());
  return WEXITSTATUS(std::system(command.c_str()));
}

}  // namespace

TEST_CASE("built bundles are uploaded to the object store under their version, the index last") {
  const tests::TemporaryFolder workspace;
  // The length is given because the content starts with a zero byte, where a plain literal would
  // end. With 0xFF it shows that bundles arrive byte for byte.
  workspace.Write("project/ServerData/Android/Hotel_2.bundle", std::string("\0two\xFF", 5));
  workspace.Write("project/ServerData/Android/index.json", "{}");
  workspace.Write("project/ServerData/Android/more/Hotel_3.bundle", "");
  Store store;
  // The child process inherits these variables, so they must be set before Run.
  setenv("WORKSPACE", workspace.path.c_str(), true);
  setenv("QUENVALE_STORE_URL", ("http://127.0.0.1:" + std::to_string(store.port)).c_str(), true);
  setenv("QUENVALE_STORE_ACCESS_KEY", "THEKEY", true);
  setenv("QUENVALE_STORE_SECRET_KEY", "the secret", true);

  // The version is given twice, first without a value; the paths below show that 1.2.3 is the one
  // used.
  CHECK(Run("upload version= version=1.2.3", workspace.path / "log") == 0);
  CHECK(store.files == std::map<std::string, std::string>{{"/quenvale/1.2.3/Android/Hotel_2.bundle", {"\0two\xFF", 5}},
                                                          {"/quenvale/1.2.3/Android/index.json", "{}"},
                                                          {"/quenvale/1.2.3/Android/more/Hotel_3.bundle", ""}});
  // By name, index.json would come before more/Hotel_3.bundle. It has to come last, as an index
  // that arrived earlier could name bundles that aren't there yet.
  CHECK(store.order.back() == "/quenvale/1.2.3/Android/index.json");
  CHECK(workspace.Read("log").find("Directory uploaded to S3.") != std::string::npos);
  CHECK(workspace.Read("log").find("secret") == std::string::npos);

  store.order.clear();
  store.refused = "/quenvale/2/Android/Hotel_2.bundle";
  CHECK(Run("upload version=2", workspace.path / "log") == 1);
  // After one refused bundle nothing else may arrive, least of all the index.
  CHECK(store.order.empty());
  CHECK(workspace.Read("log").find("uploaded") == std::string::npos);

  CHECK(Run("upload version=", workspace.path / "log") == 1);
  unsetenv("WORKSPACE");
  CHECK(Run("upload version=2", workspace.path / "log") == 1);
  CHECK(workspace.Read("log") == "workSpacePath is empty\n");
}
