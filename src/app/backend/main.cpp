/*
 * Starts the backend, or with --mail puts one mail into the file of a running one and ends.
 * ReadOptions turns the command line into Options, and Run picks between the two jobs by whether
 * an account was given. Starting goes in a fixed order: folder, database, server key, port, then
 * requests until the process ends. Failures travel as exceptions to main, which prints their text
 * and returns 1.
 */
#include <fmt/core.h>
#include <malloc.h>
#include <sys/prctl.h>

#include <algorithm>
#include <csignal>
#include <cstdlib>
#include <optional>

#include "app/backend/Server.h"
#include "engine/base/SafeFile.h"
#include "engine/data/Records.h"
#include "kit/Sha256.h"

namespace {

constexpr const char* kUsage = R"(The game's backend: saved games, mail, time and content to download.

backend [--folder data] [--address 127.0.0.1] [--port 7350] [--bundles FOLDER]
backend [--folder data] --mail ACCOUNT '{"Gem": 5}'

The server key is taken from QUENVALE_SERVER_KEY, or else made at the first start and kept in FOLDER/server.key.
)";

struct Options {
  std::filesystem::path folder = "data";
  std::string address = "127.0.0.1";
  int port = 7350;
  std::filesystem::path bundles;
  std::optional<std::string> account;
  std::string attachment;
  bool isTested = false;  // --tested: PUT /trouble spoils the next answers
};

Options ReadOptions(int count, char** words) {
  Options options;
  int next = 1;
  // Used for options and their values alike, so an option whose value is missing ends with the
  // usage text.
  const auto word = [&] {
    if (next >= count) throw std::invalid_argument(kUsage);
    return std::string(words[next++]);
  };
  while (next < count) {
    const std::string option = word();
    if (option == "--tested") {
      options.isTested = true;
    } else if (option == "--folder") {
      options.folder = word();
    } else if (option == "--address") {
      options.address = word();
    } else if (option == "--port") {
      options.port = std::atoi(word().c_str());
    } else if (option == "--bundles") {
      options.bundles = word();
    } else if (option == "--mail") {
      options.account = word();
      options.attachment = word();
    } else {
      throw std::invalid_argument(kUsage);
    }
  }
  return options;
}

std::string ServerKey(const std::filesystem::path& folder) {
  // An empty variable counts as none.
  if (const char* key = std::getenv("QUENVALE_SERVER_KEY"); key && *key) return key;
  const std::filesystem::path file = folder / "server.key";
  if (const auto key = engine::ReadWholeFile(file)) return *key;
  const std::string key = kit::MakeRandomKey();
  engine::WriteFileAtomically(file, key);
  std::filesystem::permissions(file, std::filesystem::perms::owner_read | std::filesystem::perms::owner_write);
  fmt::print("A new server key was written to {}\n", file.string());
  return key;
}

void SendMail(const std::filesystem::path& file, const std::string& account, const std::string& attachment) {
  engine::OrderedMap<std::string, float> rewards;  // the type that the game reads them into
  const auto isAmount = [](const auto& reward) { return reward.second > 0; };
  // One amount of 0 is enough to refuse the whole mail, as in {"Gem": 5, "Gold": 0}.
  if (!engine::FromJson(attachment, rewards) || rewards.IsEmpty() || !std::ranges::all_of(rewards, isAmount)) {
    throw std::invalid_argument("A mail needs rewards with amounts above 0, such as '{\"Gem\": 5}'");
  }
  // Opening a file that isn't there would make a new database, as at the first start, and the mail
  // would wait where no backend reads it.
  if (!std::filesystem::exists(file)) {
    throw std::invalid_argument(
        fmt::format("There is no {}; --folder must be that of the running backend", file.string()));
  }
  // The account must be hashed as in Server::SignIn, or the mail would belong to a player who
  // never signs in.
  backend::Database(file).AddMail(kit::Sha256Of(account), attachment);
  fmt::print("Sent {} to the player {}\n", attachment, kit::ShortHash(account));
}

void Run(const Options& options) {
  const std::filesystem::path file = options.folder / "backend.db";
  if (options.account) return SendMail(file, *options.account, options.attachment);
  std::filesystem::create_directories(options.folder);
  // Declared before the server, which keeps a reference to it, and so destroyed after it.
  backend::Database database(file);
  if (options.isTested) prctl(PR_SET_PDEATHSIG, SIGKILL);  // ends with the test that started it, even if that crashes
  backend::Server server({ServerKey(options.folder), options.bundles, options.isTested}, database);
  // Bind runs before the line is printed, so whoever reads it can already connect, and for port 0
  // it shows the port that was found.
  fmt::print("Listening on {}:{}\n", options.address, server.Bind(options.address, options.port));
  std::fflush(stdout);
  server.Run();
}

}  // namespace

int main(int count, char** words) {
  mallopt(M_ARENA_MAX, 1);  // otherwise each thread would keep as much memory as its largest request took
  try {
    Run(ReadOptions(count, words));
  } catch (const std::exception& error) {
    fmt::print(stderr, "{}\n", error.what());
    return 1;
  }
}
