#pragma once

#include <filesystem>
#include <string>

namespace bundles {

/// A store of files that speaks the common object-storage protocol.
struct Store {
  std::string url;  // "https://store.example:443"
  std::string accessKey, secretKey;
};

/// Uploads everything in the folder as PREFIX/NAME, readable by everyone. Throws at the first file that the store
/// refuses. The old index then stays, since it comes last: players can still download every hotel except those already
/// replaced.
void Upload(const Store& store, const std::filesystem::path& folder, const std::string& prefix);

}  // namespace bundles
