#pragma once

#include <filesystem>
#include <string>

namespace bundles {

/// A store of files that speaks the common object-storage protocol.
struct Store {
  std::string url;  // "https://store.example:443"
  std::string accessKey, secretKey;
};

/// Everything in the folder, to be read by everyone, as PREFIX/NAME. Throws at the first file that isn't taken; players
/// go on with what was there, since the index comes last.
void Upload(const Store& store, const std::filesystem::path& folder, const std::string& prefix);

}  // namespace bundles
