#pragma once

#include <cstdint>
#include <filesystem>
#include <map>
#include <string>

#include "engine/assets/AssetHandle.h"

namespace engine {

/// Simulates downloads of the hotels' content (kit/Downloads.h has the real ones). A key is the name of a hotel's
/// folder. All content lies on the disk from the start, and only what `ClearCache` has declared missing must "arrive"
/// again.
class Bundles {
 public:
  explicit Bundles(std::filesystem::path folder) : _folder(std::move(folder)) {}

  /// The size of a missing bundle in bytes; 0 when the bundle is here, and for names without one.
  AssetHandle<std::int64_t> AskSize(const std::string& key);
  /// Gives the number of bytes that came. A second download of the same bundle joins the first.
  AssetHandle<std::int64_t> Download(const std::string& key);
  /// The share of a running download that has arrived; 0 when none runs.
  float Progress(const std::string& key) const;

  bool IsMissing(const std::string& key) const { return _missing.contains(key); }
  void ClearCache();
  void ClearCache(const std::string& key);

  /// The simulated network. While `failure` is set, every download fails with that text.
  double bytesPerSecond = 20e6;
  std::string failure;

  /// Advances the downloads; called by `Assets`.
  void Step(float delta);
  /// Completes a missing bundle at once, for a caller that can't wait. Throws while `failure` is set.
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
