/*
 * Plays downloads of content that is already on the disk: clearing the cache deletes nothing, but
 * notes a folder as missing together with its size. Questions and downloads just hand out a handle
 * that is loading; Step ends it later, once enough bytes have been counted or a failure is set.
 */
#include "engine/assets/Bundles.h"

#include <fmt/core.h>

#include <algorithm>

namespace engine {

namespace {

std::int64_t SizeOf(const std::filesystem::path& folder) {
  std::int64_t size = 0;
  for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
    if (entry.is_regular_file()) size += static_cast<std::int64_t>(entry.file_size());
  }
  return size;
}

}  // namespace

void Bundles::ClearCache() {
  // The directory iterator would throw if the folder didn't exist.
  if (!std::filesystem::is_directory(_folder)) return;
  for (const auto& entry : std::filesystem::directory_iterator(_folder)) ClearCache(entry.path().filename().string());
}

void Bundles::ClearCache(const std::string& key) {
  const std::filesystem::path folder = _folder / key;
  // An empty key would name the folder of all bundles. The size is at least 1, because 0 means
  // that a bundle is here and Progress divides by it.
  if (!key.empty() && std::filesystem::is_directory(folder)) _missing[key] = std::max<std::int64_t>(SizeOf(folder), 1);
}

AssetHandle<std::int64_t> Bundles::AskSize(const std::string& key) {
  auto state = std::make_shared<State>();
  state->state = LoadState::Loading;
  const auto missing = _missing.find(key);
  state->asset = std::make_shared<std::int64_t>(missing == _missing.end() ? 0 : missing->second);
  _questions.push_back(state);
  return AssetHandle<std::int64_t>(state);
}

AssetHandle<std::int64_t> Bundles::Download(const std::string& key) {
  Running& running = _downloads[key];
  // No state means that the entry is new; Step erases it at the end, so a later call starts
  // afresh.
  if (!running.state) {
    running.state = std::make_shared<State>();
    running.state->state = LoadState::Loading;
  }
  return AssetHandle<std::int64_t>(running.state);
}

float Bundles::Progress(const std::string& key) const {
  const auto running = _downloads.find(key);
  const auto missing = _missing.find(key);
  if (running == _downloads.end() || missing == _missing.end()) return 0;
  return static_cast<float>(std::min(running->second.arrived / static_cast<double>(missing->second), 1.0));
}

void Bundles::Step(float delta) {
  // The list is emptied first, so that a question asked while these end waits for the next step
  // and doesn't disturb the loop.
  for (const auto& question : std::exchange(_questions, {})) question->End(LoadState::Done);
  std::vector<std::shared_ptr<State>> ended;
  for (auto it = _downloads.begin(); it != _downloads.end();) {
    auto& [key, running] = *it;
    running.arrived += bytesPerSecond * delta;
    const auto missing = _missing.find(key);
    const std::int64_t size = missing == _missing.end() ? 0 : missing->second;
    // At 20e6 bytes per second and steps of 0.5 s, 10e6 bytes arrive each time, so a bundle of
    // 30e6 ends in the third step. One that isn't missing has size 0 and ends in the next step. A
    // failure ends the download at once and leaves the bundle missing.
    if (failure.empty() && running.arrived < static_cast<double>(size)) {
      ++it;
      continue;
    }
    running.state->error = failure;
    if (failure.empty()) {
      running.state->asset = std::make_shared<std::int64_t>(size);
      _missing.erase(key);
    }
    ended.push_back(running.state);
    it = _downloads.erase(it);
  }
  for (const auto& state : ended) state->End(state->asset ? LoadState::Done : LoadState::Failed);
}

void Bundles::Fetch(const std::string& key) {
  if (!IsMissing(key)) return;
  if (!failure.empty()) throw std::runtime_error(fmt::format("the content of \"{}\" isn't here: {}", key, failure));
  _missing.erase(key);
}

}  // namespace engine
