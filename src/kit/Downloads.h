#pragma once

#include <cstdint>
#include <filesystem>
#include <stdexcept>
#include <string>

#include "engine/base/Mortal.h"
#include "engine/data/Fields.h"
#include "engine/task/Task.h"

namespace kit {

/// What can be downloaded, with sizes and checksums: "index.json" beside the bundles.
struct BundleIndex {
  struct Entry {
    std::int64_t size = 0;
    std::string sha256;
    static void Describe(engine::Fields<Entry>& fields);
  };
  engine::OrderedMap<std::string, Entry> bundles;
  static void Describe(engine::Fields<BundleIndex>& fields);
};

struct NoConnection : std::runtime_error {
  using std::runtime_error::runtime_error;
};

/// Downloads bundles of content, one archive each. An interrupted download resumes where it stopped; only an archive
/// with the right checksum is unpacked, and a bundle appears whole or not at all.
class Downloads : public engine::Mortal {
 public:
  /// `url` is the folder with the index; the bundles land below `folder`.
  Downloads(std::string url, std::filesystem::path folder) : _url(std::move(url)), _folder(std::move(folder)) {}

  double timeout = 20;  // real seconds, for a piece

  const std::filesystem::path& Folder() const { return _folder; }
  /// Whether the bundle is on this device, ready to be used.
  bool IsHere(const std::string& key) const;
  /// Reads the index if necessary, so that `SizeOf` knows this bundle; throws like `Fetch`.
  engine::Task<> LearnSize(std::string key);
  /// Downloads and unpacks a bundle, unless it is there already. Throws when that fails: NoConnection when the network
  /// is at fault. Fetch one bundle at a time.
  engine::Task<> Fetch(std::string key);
  /// In bytes; 0 until the index has been read.
  std::int64_t SizeOf(const std::string& key) const;
  std::int64_t ArrivedOf(const std::string& key) const;
  void Clear();

 private:
  std::filesystem::path PartOf(const std::string& key) const { return _folder / (key + ".part"); }
  engine::Task<> ReadIndex();
  engine::Task<> FetchPiece(std::string key);
  void Install(const std::string& key);

  std::string _url;
  std::filesystem::path _folder;
  BundleIndex _index;
};

}  // namespace kit
