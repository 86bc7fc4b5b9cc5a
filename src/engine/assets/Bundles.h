#pragma once

#include <cstdint>
#include <filesystem>
#include <map>
#include <string>

#include "engine/assets/AssetHandle.h"

namespace engine {

/// The downloads of the hotels' content; a key is the name of a hotel's folder. A stand-in for a delivery network: all
/// content lies on the disk from the start, and only what `ClearCache` has declared missing must "arrive" again.
class Bundles {
 public:
  explicit Bundles(std::filesystem::path folder) : _folder(std::move(folder)) {}

  /// Bytes still to download; 0 when the bundle is here, and for names without one.
  AssetHandle<std::int64_t> AskSize(const std::string& key);
  /// Gives the bytes that came. A second download of the same bundle joins the first.
  AssetHandle<std::int64_t> Download(const std::string& key);
  /// The share of a running download that is here; 0 when none runs.
  float Progress(const std::string& key) const;

  bool IsMissing(const std::string& key) const { return _missing.contains(key); }
  void ClearCache();
  void ClearCache(const std::string& key);

  /// What the network is like. With a failure every download ends in it.
  double bytesPerSecond = 20e6;
  std::string failure;

  /// Moves the downloads on; for the asset store.
  void Step(float delta);
  /// Brings a bundle at once, for those who can't wait. Throws when the network fails.
  void Fetch(const std::string& key);

 private:
  using State = AssetHandle<std::int64_t>::State;
  struct Running {
    std::shared_ptr<State> state;
    double arrived = 0;
  };

  std::filesystem::path _folder;
  std::map<std::string, std::int64_t> _missing;  // with their sizes
  std::map<std::string, Running> _downloads;
  std::vector<std::shared_ptr<State>> _questions;
};

}  // namespace engine
