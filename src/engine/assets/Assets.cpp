#include "engine/assets/Assets.h"

#include <fmt/core.h>

#include <algorithm>
#include <atomic>
#include <chrono>
#include <deque>
#include <map>
#include <nlohmann/json.hpp>
#include <set>

#include "engine/App.h"
#include "engine/assets/Build.h"
#include "engine/assets/HotelFolders.h"
#include "engine/assets/SpriteAtlas.h"
#include "engine/audio/SoundClip.h"
#include "engine/base/Log.h"
#include "engine/base/LongWork.h"
#include "engine/data/Palette.h"
#include "engine/data/Suggest.h"
#include "engine/model/ModelLibrary.h"
#include "engine/render/PictureFile.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Scene.h"
#include "engine/task/WorkerPool.h"
#include "engine/ui/Canvas.h"

namespace engine {

namespace {

constexpr std::int64_t kPatience = 12;  // frames a load may take; then the main loop waits for it, or does it itself

template <class Result>
std::function<bool()> IsDone(std::shared_future<Result> work) {
  if (!work.valid()) return {};
  return [work = std::move(work)] { return work.wait_for(std::chrono::seconds(0)) == std::future_status::ready; };
}

/// A problem in a prefab that is placed twenty times is logged once.
void LogProblems(const std::vector<ContentProblem>& problems) {
  std::set<std::string> texts;
  for (const ContentProblem& problem : problems) {
    const auto [text, isNew] = texts.insert(problem.ToText());
    if (isNew) LogError(*text);
  }
}

/// A key may come from a remote document; it must not lead out of the content folder.
bool IsValidKey(std::string_view key) {
  return !key.empty() && key.front() != '/' && key.find('\\') == std::string_view::npos &&
         ("/" + std::string(key) + "/").find("/../") == std::string::npos;
}

std::optional<std::filesystem::path> WithAnyEnding(const std::filesystem::path& file) {
  for (const char* ending : {".json", ".png", ".webp", ".ogg", ".wav", ".mp3", ".flac"}) {
    std::filesystem::path found = file;
    found += ending;
    if (std::filesystem::is_regular_file(found)) return found;
  }
  return std::nullopt;
}

}  // namespace

void detail::LoadProgress::End(LoadState end) {
  state = end;
  for (const Handler<>& call : std::exchange(calls, {})) {
    try {
      call();
    } catch (const std::exception& problem) {
      LogError("A load has ended, but its callback failed: {}", problem.what());
    }
  }
}

struct Assets::Data {
  struct Request {
    std::int64_t frame;
    std::function<bool()> isReady;  // none: ready at once
    std::function<void()> deliver;
  };
  using Prepared = std::shared_future<std::shared_ptr<void>>;
  using Nodes = std::vector<std::unique_ptr<Node>>;
  struct ScenePlan {
    std::vector<std::unique_ptr<NodePlan>> nodes;
    std::vector<ContentProblem> problems;
  };
  /// Read once, by whoever needs it first, on any thread; the others wait.
  struct KnownPrefab {
    std::once_flag isRead;
    std::atomic<bool> isHere = false;
    std::shared_ptr<Prefab> prefab;
  };

  std::deque<Request> requests;
  std::map<std::string, std::weak_ptr<void>> held;  // assets that somebody still uses, by folder and key
  std::map<std::string, Prepared> inPreparation;
  std::map<std::string, std::future<Nodes>> scenes;  // being built
  std::mutex mutex;                                  // guards `files` and `prefabs`, not references to their values
  std::map<std::string, std::filesystem::path, std::less<>> files;  // files found so far, by folder and key
  std::map<std::string, KnownPrefab, std::less<>> prefabs;
  SpriteAtlas atlas;
  WorkerPool workers{4};
  WorkerPool builder{1};  // builds nodes; a single thread, so that each hotel reuses the memory of the last

  KnownPrefab& PrefabOf(std::string_view key) {
    const std::lock_guard lock(mutex);
    return prefabs[std::string(key)];
  }
  /// Starts reading a prefab on a worker thread, for use in the next frame; when the clock runs in real time, also the
  /// prefabs and models that it leads to. Returns a function that tells whether it is done, or none when there is
  /// nothing to wait for.
  std::function<bool()> ReadSoon(Assets& assets, const std::string& key) {
    {
      const std::lock_guard lock(mutex);
      const auto known = prefabs.find(key);
      if (known != prefabs.end() && known->second.isHere) return {};
    }
    if (!assets.FindFile(AssetFolder<Prefab>::kName, key)) return {};
    if (App::Get().clock.IsRealTime()) assets.Preload(key);
    return IsDone(builder.Run([&assets, key] { assets.ReadPrefab(key); }).share());
  }
  void Add(std::function<bool()> isReady, std::function<void()> deliver) {
    requests.push_back({App::Get().time.frame, std::move(isReady), std::move(deliver)});
  }
};

namespace {

struct DownloadedHotels {
  std::filesystem::path folder;  // empty: all hotels are part of the game
  std::vector<std::string> builtIn;
};
DownloadedHotels downloaded;

std::filesystem::path FolderOfHotel(const std::filesystem::path& content, std::string_view folder,
                                    std::string_view hotel) {
  const auto& [downloads, builtIn] = downloaded;
  const bool isOfGame = downloads.empty() || folder == "config" || std::ranges::find(builtIn, hotel) != builtIn.end();
  return (isOfGame ? content / "hotels" : downloads) / hotel;
}

}  // namespace

void UseDownloadedHotels(std::filesystem::path folder, std::vector<std::string> builtIn) {
  downloaded = {std::move(folder), std::move(builtIn)};
}

Assets::Assets(std::filesystem::path contentFolder)
    : bundles(contentFolder / "hotels"), _folder(std::move(contentFolder)), _data(std::make_unique<Data>()) {
  downloaded = {};  // reset here and not in the destructor, where workers still read it
  if (!FindFile("config", "Palette")) return;
  try {
    OrderedMap<std::string, Color> palette;
    Read("Palette", palette);
    SetPalette(std::move(palette));
  } catch (const ContentError& error) {
    LogError(error.what());
  }
}

Assets::~Assets() = default;

std::optional<std::filesystem::path> Assets::FindFile(std::string_view folder, std::string_view key) const {
  if (!IsValidKey(key)) return std::nullopt;
  const std::string id = fmt::format("{}/{}", folder, key);
  {
    const std::lock_guard lock(_data->mutex);
    if (const auto known = _data->files.find(id); known != _data->files.end()) return known->second;
  }
  const auto found = SearchFile(folder, key);
  const std::lock_guard lock(_data->mutex);
  if (found) _data->files.emplace(id, *found);
  return found;
}

std::optional<std::filesystem::path> Assets::SearchFile(std::string_view folder, std::string_view key) const {
  if (auto found = WithAnyEnding(_folder / folder / key)) return found;
  const std::size_t slash = key.find('/');
  const std::filesystem::path hotel = FolderOfHotel(_folder, folder, key.substr(0, slash));
  if (slash != std::string_view::npos) return WithAnyEnding(hotel / folder / key.substr(slash + 1));
  return folder == "scenes" ? WithAnyEnding(hotel / "Scene") : std::nullopt;
}

std::string Assets::DescribeMissing(std::string_view folder, std::string_view key) const {
  const std::filesystem::path root = _folder / folder;
  std::vector<std::string> keys;
  std::error_code unreadable;
  for (const auto& entry : std::filesystem::recursive_directory_iterator(root, unreadable)) {
    if (entry.is_regular_file()) keys.push_back(entry.path().lexically_relative(root).replace_extension().string());
  }
  std::ranges::sort(keys);
  return fmt::format("there is no \"{}\" in {}{}", key, root.string(), Suggest(key, {keys.begin(), keys.end()}));
}

// --- Loads ---

template <>
const AssetReader& Assets::ReaderOf<Sprite>() {
  static const AssetReader reader{
      "sprites",
      [](const std::filesystem::path& file) -> std::shared_ptr<void> {
        const bool isSmallScreen = App::Get().renderer.LargestHeight() <= Canvas::kReference.y / 2;
        return std::make_shared<AtlasPicture>(ReadPicture(file), isSmallScreen);
      },
      [](Assets& assets, const std::string&, std::shared_ptr<void> prepared) -> std::shared_ptr<void> {
        return assets._data->atlas.Add(*std::static_pointer_cast<AtlasPicture>(prepared));
      }};
  return reader;
}

template <>
const AssetReader& Assets::ReaderOf<SoundClip>() {
  static const AssetReader reader{
      "sounds", [](const std::filesystem::path& file) -> std::shared_ptr<void> { return ReadSoundClip(file); },
      [](Assets&, const std::string&, std::shared_ptr<void> prepared) { return prepared; }};
  return reader;
}

template <>
const AssetReader& Assets::ReaderOf<Prefab>() {
  static const AssetReader reader{
      "prefabs", nullptr, [](Assets& assets, const std::string& key, std::shared_ptr<void>) -> std::shared_ptr<void> {
        return assets.ReadPrefab(key);
      }};
  return reader;
}

void Assets::Start(const AssetReader& reader, std::string key, Finished finished) {
  const std::string id = std::string(reader.folder) + "/" + key;
  const auto file = FindFile(reader.folder, key);
  Data::Prepared prepared;
  if (file && reader.prepare && _data->held[id].expired()) {
    Data::Prepared& running = _data->inPreparation[id];
    if (!running.valid())
      running = _data->workers.Run([prepare = reader.prepare, path = *file] { return prepare(path); });
    prepared = running;
  }
  _data->Add(IsDone(prepared), [this, &reader, id, key = std::move(key), prepared, finished = std::move(finished)] {
    std::shared_ptr<void> asset = _data->held[id].lock();
    std::string error;
    try {
      if (!asset) {
        const auto source = FindFile(reader.folder, key);
        if (!source) throw ContentError(DescribeMissing(reader.folder, key));
        std::shared_ptr<void> raw;
        if (prepared.valid()) {
          raw = prepared.get();
        } else if (reader.prepare) {
          // The asset was still held when the load began, so nothing prepared it; it has been released since.
          raw = reader.prepare(*source);
        }
        asset = reader.finish(*this, key, std::move(raw));
      }
      _data->held[id] = asset;
    } catch (const std::exception& problem) {
      error = problem.what();
    }
    _data->inPreparation.erase(id);
    if (!asset) Report(key, error);
    finished(std::move(asset), std::move(error));
  });
}

void Assets::Report(const std::string& key, const std::string& reason) {
  if (onFailed.IsEmpty()) return LogError("\"{}\" can't be loaded: {}", key, reason);
  onFailed.Raise(key, reason);
}

void Assets::DeliverFinished() {
  bundles.Step(App::Get().time.unscaledDelta);
  // Requests that are made meanwhile wait for the next frame.
  const std::int64_t frame = App::Get().time.frame;
  while (!_data->requests.empty() && _data->requests.front().frame < frame) {
    const Data::Request& next = _data->requests.front();
    const bool mayWait = App::Get().clock.IsRealTime() && frame - next.frame < kPatience;
    if (mayWait && next.isReady && !next.isReady()) return;
    const auto deliver = std::move(_data->requests.front().deliver);
    _data->requests.pop_front();
    try {
      deliver();
    } catch (const std::exception& error) {
      LogError("A loaded asset couldn't be handed over: {}", error.what());
    }
  }
}

void Assets::ReadConfig(std::string_view key, const ValueType& type, void* into) {
  const auto file = FindFile("config", key);
  if (!file) throw ContentError(DescribeMissing("config", key));
  ReadContentFile(*file, type, into);
}

// --- Nodes ---

std::shared_ptr<Prefab> Assets::ReadPrefab(std::string_view key) { return ReadPrefab(key, nullptr); }

std::shared_ptr<Prefab> Assets::ReadPrefab(std::string_view key, std::vector<UsedAsset>* used) {
  Data::KnownPrefab& known = _data->PrefabOf(key);
  std::call_once(known.isRead, [&] {
    LongWork work("prefab read:");
    work.Tell([&] { return std::string(key); });
    std::vector<ContentProblem> problems;
    std::vector<std::unique_ptr<NodePlan>> plans;
    plans.push_back(PlanPrefab(*this, key, problems));
    known.prefab = std::make_shared<Prefab>(std::move(BuildNodes(plans, problems, used).front()));
    LogProblems(problems);
    known.isHere = true;
  });
  return known.prefab;
}

void Assets::PrepareScene(const std::string& name) {
  if (_data->scenes.contains(name)) return;
  // Planned by another thread: the memory that the plans free would otherwise lie scattered among the nodes, and never
  // be given back.
  auto planned = _data->workers.Run([this, name] {
    Data::ScenePlan plan;
    plan.nodes = PlanScene(*this, name, plan.problems);
    return plan;
  });
  auto build = [this, planned = std::move(planned), &models = App::Get().models]() mutable {
    Data::ScenePlan plan = planned.get();
    std::vector<UsedAsset> used;
    auto nodes = BuildNodes(plan.nodes, plan.problems, &used);
    LogProblems(plan.problems);
    for (const UsedAsset& asset : used) {  // the nodes need their models as soon as they wake
      if (FindFile(asset.folder, asset.key) && asset.folder == "models") models.Find(asset.key);
    }
    // Nobody waits for the rest: destroying the plans takes as long as reading them.
    _data->builder.Run([this, &models, used = std::move(used), done = std::move(plan.nodes)]() mutable {
      done.clear();
      Preload(std::move(used), models);
    });
    return nodes;
  };
  _data->scenes[name] = _data->builder.Run(std::move(build));
}

bool Assets::IsSceneReady(const std::string& name) {
  PrepareScene(name);
  return _data->scenes[name].wait_for(std::chrono::seconds(0)) == std::future_status::ready;
}

std::vector<std::unique_ptr<Node>> Assets::BuildScene(const std::string& name) {
  bundles.Fetch(name);
  PrepareScene(name);
  return _data->scenes.extract(name).mapped().get();
}

void Assets::Preload(const std::string& prefab) {
  if (!FindFile(AssetFolder<Prefab>::kName, prefab)) return;
  _data->builder.Run([this, prefab, &models = App::Get().models] {
    std::vector<UsedAsset> used;
    ReadPrefab(prefab, &used);
    Preload(std::move(used), models);
  });
}

/// Reads all prefabs and models that these assets lead to, so that their shapes are built before they are seen. A
/// missing file is reported by whoever needs it later.
void Assets::Preload(std::vector<UsedAsset> used, ModelLibrary& models) {
  while (!used.empty()) {
    const UsedAsset asset = std::move(used.back());
    used.pop_back();
    if (!FindFile(asset.folder, asset.key)) continue;
    if (asset.folder == AssetFolder<Prefab>::kName) ReadPrefab(asset.key, &used);
    if (asset.folder == "models") models.Find(asset.key);
  }
}

Node& Assets::Clone(const Node& original, Node& parent) { return parent.Add(CopyNodes(original)); }

Node* Assets::CreateInstance(const std::string& key, const Ref<Node>& parent) {
  LongWork work("prefab made:");
  work.Tell([&] { return key; });
  // No error: the parent was destroyed in this frame, and usually the caller with it.
  if (parent && parent->IsDestroyed()) return nullptr;
  try {
    if (parent.IsDestroyed()) throw MissingObject(true);
    const auto prefab = ReadPrefab(key);
    if (parent) return &Clone(*prefab, *parent);
    const auto& scenes = App::Get().scenes.All();
    return &(scenes.empty() ? App::Get().scenes.Kept() : *scenes.front()).Add(CopyNodes(prefab->Root()));
  } catch (const std::exception& error) {
    Report(key, error.what());
    return nullptr;
  }
}

void Assets::Instantiate(std::string key, Ref<Node> parent, Handler<Node*> done) {
  _data->Add(_data->ReadSoon(*this, key), [this, key, parent = std::move(parent), done = std::move(done)] {
    if (!done.IsOwnerGone()) done(CreateInstance(key, parent));
  });
}

Task<Ref<Node>> Assets::Instantiate(std::string key, Ref<Node> parent) {
  const TaskPointer self = co_await ThisTask{};
  const Completion<bool> turn;
  _data->Add(_data->ReadSoon(*this, key), [turn] { turn.Set(true); });
  co_await turn;
  if (self->HasLostItsCaller()) co_return Ref<Node>();
  co_return Ref<Node>(CreateInstance(key, parent));
}

}  // namespace engine
