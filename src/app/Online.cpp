/*
 * Changes settings in the shared Kit. GoOnline merges a backend's address into the remote
 * document; UseDownloads builds its address from the CdnEndpoint in the remote values, so where
 * both are used, GoOnline has to come first.
 */
#include "app/Online.h"

#include <cstdlib>
#include <nlohmann/json.hpp>
#include <regex>

#include "core/Version.h"
#include "economy/balance/TessomGameConfig.h"
#include "engine/App.h"
#include "engine/base/SafeFile.h"
#include "engine/data/Fields.h"
#include "engine/prefs/Preferences.h"
#include "kit/Kit.h"
#include "kit/Sha256.h"

namespace game {

namespace {

constexpr const char* kAccountKey = "KitAccount";
constexpr const char* kKeyFile = "data/server.key";  // written by a backend that runs in the same folder

/// Whoever knows the id owns the account, so it must be impossible to guess.
std::string OwnAccount() {
  engine::Preferences& store = engine::App::Get().preferences;
  // The key is made only once and then read back, so later starts keep the same player.
  if (!store.Has(kAccountKey)) store.SetText(kAccountKey, kit::MakeRandomKey());
  return store.GetText(kAccountKey);
}

std::string ServerKey() {
  // The environment variable wins over the file, even when it is set but empty. With neither, the
  // key is empty.
  if (const char* key = std::getenv("QUENVALE_SERVER_KEY")) return key;
  return engine::ReadWholeFile(kKeyFile).value_or("");
}

}  // namespace

void GoOnline(const std::string& url, const std::string& account) {
  std::smatch parts;
  // The whole text must match, so an address with a path is refused. At most five digits for the
  // port keep std::stoi below in range.
  if (!std::regex_match(url, parts, std::regex("(https?)://([^/:]+)(?::([0-9]{1,5}))?/?"))) {
    throw std::runtime_error("--online needs an address such as http://localhost:7350");
  }
  const std::string scheme = parts[1], host = parts[2];
  const int port = parts[3].matched ? std::stoi(parts[3]) : scheme == "https" ? 443 : 80;
  const std::string address = fmt::format("{}://{}:{}", scheme, host, port);
  const engine::Json time = {{"DefaultServers", {address + "/api/quenvale/v1/time"}},
                             {"LegacyServers", engine::Json::array()}};

  kit::Kit& kit = kit::Kit::Get();
  engine::Json values = engine::Json::parse(kit.publisher.RemoteDocument());
  // Replaces only these keys; other remote values stay as they were. NetworkTimeSettings is a
  // document within the document, stored as text.
  values.update({{"IsCloudSaveEnabled", 1},
                 {"CloudSaveScheme", scheme},
                 {"CloudSaveHost", host},
                 {"CloudSavePort", port},
                 {"CloudSaveServerKey", ServerKey()},
                 {"IsMailEnabled", 1},
                 {"MailServerUrl", address},
                 {"CdnEndpoint", address + "/bundles"},
                 {"NetworkTimeEnabled", 1},
                 {"NetworkTimeSettings", time.dump()}});
  kit.publisher.SetRemoteDocument(values.dump());
  kit.reportPost = std::make_unique<kit::ReportPost>(kit.publisher, kit.backend);
  const std::string id = account.empty() ? OwnAccount() : account;
  kit.signIn.desktopPlayer = {id, account};
}

void UseDownloads(const std::filesystem::path& folder) {
  const std::string url = fmt::format("{}/{}/Android", Remote().CdnEndpoint, kVersion);
  // The version is in both the address and the folder, which keeps the bundles of different
  // versions apart.
  kit::Kit::Get().downloads = std::make_unique<kit::Downloads>(url, folder / kVersion);
}

}  // namespace game
