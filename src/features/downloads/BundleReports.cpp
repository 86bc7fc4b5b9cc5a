/*
 * Sends the publisher an event when a download starts, fails or completes, with the bundle's
 * number, the seconds it took and a JSON text about the device and the file. The number comes from
 * a saved list that LoadQueued extends, so a bundle should be queued before it is tracked. A
 * second saved list remembers completed bundles, which lets LoadQueued notice that one is being
 * asked for again.
 */
#include "features/downloads/BundleReports.h"

#include <algorithm>

#include "core/Collections.h"
#include "core/Saved.h"
#include "engine/App.h"
#include "kit/Kit.h"

namespace game::downloads {

namespace {

const Saved<std::vector<std::string>> kQueuedBundles{"QueuedBundles"};
const Saved<std::vector<std::string>> kDownloadedBundles{"DownloadedBundles"};

struct LoadingInfo {
  std::string connection_type;
  int available_ram = 0, ram = 0, file_size = 0;  // megabytes
  std::string bundle_name;

  static void Describe(engine::Fields<LoadingInfo>& fields) {
    using T = LoadingInfo;
    // These names become the keys of the JSON text that is sent.
    fields.Add<&T::connection_type>("connection_type").Add<&T::available_ram>("available_ram").Add<&T::ram>("ram");
    fields.Add<&T::file_size>("file_size").Add<&T::bundle_name>("bundle_name");
  }
};

struct LoadingInfoWithError : LoadingInfo {
  std::string error_reason;

  static void Describe(engine::Fields<LoadingInfoWithError>& fields) {
    fields.Inherit<LoadingInfo>().Add<&LoadingInfoWithError::error_reason>("error_reason");
  }
};

void Track(const char* event, const std::string& key, std::int64_t seconds, std::int64_t size, bool isOffline,
           const std::string& error = "") {
  const std::vector<std::string> queued = kQueuedBundles.Get();
  const auto place = std::ranges::find(queued, key);
  // Counted from one: the third queued bundle gets 3, and 0 means that it was never queued.
  const std::int64_t number = place == queued.end() ? 0 : place - queued.begin() + 1;
  const kit::Publisher::Memory memory = kit::Kit::Get().publisher.MemoryNow();
  const LoadingInfo info{.connection_type = isOffline ? "off" : "wifi",
                         .available_ram = memory.freeMegabytes,
                         .ram = memory.totalMegabytes,
                         .file_size = static_cast<int>(std::lrint(static_cast<double>(size) / (1 << 20))),
                         .bundle_name = key};
  // The key error_reason appears only in reports of a failure.
  const std::string text = error.empty() ? engine::ToJson(info) : engine::ToJson(LoadingInfoWithError{info, error});
  kit::Kit::Get().publisher.TrackAlone(event, {number, seconds}, {text});
}

}  // namespace

void BundleReports::LoadQueued(const std::string& key) const {
  std::vector<std::string> queued = kQueuedBundles.Get();
  if (Contains(kDownloadedBundles.Get(), key)) {  // the downloads were deleted, so the numbering starts over
    queued.clear();
    kDownloadedBundles.Set({});
  }
  // A bundle that is already listed keeps its place, so trying again doesn't change its number.
  // After the lists were emptied it becomes number 1.
  AddOnce(queued, key);
  kQueuedBundles.Set(queued);
}

void BundleReports::TrackLoadStart(const std::string& key, std::int64_t size, bool isOffline) {
  Track("level_bundle_loading_started", key, 0, size, isOffline);
  // A new attempt overwrites the old time, so the seconds count from the latest start.
  _startTimes[key] = engine::App::Get().time.realNow;
}

void BundleReports::TrackLoadCompleted(const std::string& key, std::int64_t size, const std::string& error) {
  const bool isOffline = error == kNoInternet;
  // This gives each result a start event before it, and makes sure that extract below finds an
  // entry to read.
  if (!_startTimes.contains(key)) TrackLoadStart(key, size, isOffline);  // it failed before its size was known
  // Taking the entry out lets the next attempt begin with a time of its own.
  const auto start = _startTimes.extract(key);
  const auto seconds = static_cast<std::int64_t>(std::lrint(engine::App::Get().time.realNow - start.mapped()));
  if (!error.empty()) return Track("level_bundle_loading_failed", key, seconds, size, isOffline, error);
  Track("level_bundle_loading_completed", key, seconds, size, false);
  std::vector<std::string> downloaded = kDownloadedBundles.Get();
  downloaded.push_back(key);
  kDownloadedBundles.Set(downloaded);
}

}  // namespace game::downloads
