/*
 * Checks content by using it: prefabs and scenes are planned and built, other files are read into
 * objects that are then dropped. Problems with a place gather in one list, while exceptions and
 * log lines go straight to the set of texts. Keys that content refers to are collected on the way
 * and looked up at the end, when the texts of every folder have been read. The set then gives the
 * sorted result.
 */
#include "engine/assets/ContentCheck.h"

#include <fmt/core.h>

#include <algorithm>
#include <map>
#include <nlohmann/json.hpp>
#include <set>

#include "engine/assets/Assets.h"
#include "engine/assets/Build.h"
#include "engine/audio/SoundClip.h"
#include "engine/base/Log.h"
#include "engine/data/ConfigTypes.h"
#include "engine/model/ModelLibrary.h"
#include "engine/model/Recipe.h"
#include "engine/render/PictureFile.h"

namespace engine {

namespace {

namespace fs = std::filesystem;

/// All files below a folder, in the order of their names.
std::vector<fs::path> FilesIn(const fs::path& folder) {
  std::vector<fs::path> files;
  // A missing folder counts as empty, since a hotel need not have each kind of content; the
  // iterator below would throw.
  if (!fs::is_directory(folder)) return files;
  for (const auto& entry : fs::recursive_directory_iterator(folder)) {
    if (entry.is_regular_file()) files.push_back(entry.path());
  }
  std::ranges::sort(files);
  return files;
}

class Checker {
 public:
  explicit Checker(Assets& assets) : _assets(assets) {}

  std::vector<std::string> Check() {
    const fs::path& root = _assets.Folder();
    if (!fs::is_directory(root)) return {fmt::format("{} is missing", root.string())};
    CheckFolder(root, "");
    if (fs::is_directory(root / "hotels")) {
      for (const auto& hotel : fs::directory_iterator(root / "hotels")) {
        const std::string name = hotel.path().filename();
        CheckFolder(hotel.path(), name + "/");
        if (fs::exists(hotel.path() / "Scene.json")) Guard(hotel.path(), [&] { CheckScene(name); });
      }
    }
    BuildModels();
    // Texts aren't files of their own but entries in the language files, so they are looked up in
    // what CheckTexts has read.
    for (const UsedAsset& used : _used) {
      if (used.folder == "texts") {
        CheckTextIsThere(used);
      } else if (!_assets.FindFile(used.folder, used.key)) {
        _problems.push_back(used.Problem(_assets.DescribeMissing(used.folder, used.key)));
      }
    }
    for (const ContentProblem& problem : _problems) _texts.insert(problem.ToText());
    return {_texts.begin(), _texts.end()};  // a problem in a prefab that is placed twice is listed once
  }

 private:
  template <class Work>
  void Guard(const fs::path& file, Work work) {
    // An exception ends the work on one file, and the check goes on with the next. A ContentError
    // is listed as it stands; others get the file's name in front.
    try {
      work();
    } catch (const ContentError& error) {
      _texts.insert(error.what());
    } catch (const std::exception& error) {
      _texts.insert(fmt::format("{}: {}", file.string(), error.what()));
    }
  }

  template <class Work>
  void ForEachKey(const fs::path& folder, const std::string& prefix, Work work) {
    for (const fs::path& file : FilesIn(folder)) {
      // With the prefix "Hotel_2/", the file Vfx/Puff.json below the hotel's prefabs folder gets
      // the key "Hotel_2/Vfx/Puff", the form in which other content names it.
      const std::string key = prefix + fs::relative(file, folder).replace_extension().string();
      Guard(file, [&] { work(key, file); });
    }
  }

  void CheckFolder(const fs::path& folder, const std::string& prefix) {
    for (const fs::path& file : FilesIn(folder)) {
      if (file.extension() == ".json") Guard(file, [&] { CheckDocument(file); });
    }
    ForEachKey(folder / "prefabs", prefix, [&](const std::string& key, const fs::path&) { CheckPrefab(key); });
    ForEachKey(folder / "scenes", prefix, [&](const std::string& key, const fs::path&) { CheckScene(key); });
    ForEachKey(folder / "config", prefix,
               [&](const std::string& key, const fs::path& file) { CheckConfig(key, file); });
    ForEachKey(folder / "models", prefix, [&](const std::string&, const fs::path& file) {
      Recipe recipe;
      CheckValue(file, *TypeOfValue<Recipe>(), &recipe);
    });
    ForEachKey(folder / "models", prefix, [&](const std::string& key, const fs::path& file) { CheckModel(key, file); });
    ForEachKey(folder / "texts", prefix, [&](const std::string&, const fs::path& file) { CheckTexts(file); });
    // Pictures and sounds are read just to see whether that throws; Guard turns the exception into
    // a text.
    ForEachKey(folder / "sprites", prefix, [](const std::string&, const fs::path& file) { ReadPicture(file); });
    ForEachKey(folder / "sounds", prefix, [](const std::string&, const fs::path& file) { ReadSoundClip(file); });
  }

  void CheckDocument(const fs::path& file) {
    for (ContentProblem& problem : FindDoubleFields(Document::Read(file))) _problems.push_back(std::move(problem));
  }

  void CheckPrefab(const std::string& key) {
    const Document document = Document::Read(*_assets.FindFile("prefabs", key));
    // A prefab with required parameters is checked where it is placed.
    const auto parameters = document.json->is_object() ? document.json->value("parameters", Json::object()) : Json();
    // A parameter whose value is null counts as required: {"size": 2} lets the prefab be built
    // here, {"size": 2, "picture": null} skips it. A document that isn't an object gives a null
    // value above, over which this loops zero times.
    if (std::ranges::any_of(parameters, &Json::is_null)) return;
    std::vector<std::unique_ptr<NodePlan>> plans;
    plans.push_back(PlanPrefab(_assets, key, _problems));
    // The nodes are dropped at once; what counts are the problems and the keys noted in _used.
    BuildNodes(plans, _problems, &_used);
  }

  void CheckScene(const std::string& name) { BuildNodes(PlanScene(_assets, name, _problems), _problems, &_used); }

  void CheckConfig(const std::string& key, const fs::path& file) {
    const ConfigType* config = FindConfigType(key);
    // Guard, which ForEachKey puts around this call, adds the file's name.
    if (!config) throw std::runtime_error("no code has registered a type for this config");
    // The created object is a temporary that lives until the end of this statement, long enough
    // for reading and checking.
    CheckValue(file, *config->type, config->create().get(), config->check);
  }

  void CheckModel(const std::string& key, const fs::path& file) {
    const std::size_t before = _problems.size();
    Recipe recipe;
    CheckValue(file, *TypeOfValue<Recipe>(), &recipe);
    // A recipe that added problems is kept out of BuildModels, so its mistakes don't show up again
    // as failures of the build.
    if (_problems.size() == before) _models.push_back(key);
  }

  /// Some mistakes only show when the meshes are built.
  void BuildModels() {
    // Mistakes in building arrive as log lines, so the capture must exist before the library
    // starts to work.
    const LogCapture log;
    ModelLibrary library(_assets);
    for (const std::string& key : _models) library.Find(key);
    for (const std::string& key : _models) {
      const auto& parts = library.Find(key).parts;
      // A model without parts has no first part to ask a mesh for.
      if (!parts.empty()) library.MeshOf(key, parts.front().name, {});
    }
    for (const LogCapture::Line& line : log.Lines()) _texts.insert(line.text);
  }

  void CheckTexts(const fs::path& file) {
    // The file's stem is the language, so files of the same name in the common folder and in the
    // hotels' folders are read into one map.
    CheckValue(file, *TypeOfValue<TextsOfLanguage>(), &_textsByLanguage[file.stem()]);
  }

  void CheckTextIsThere(const UsedAsset& used) {
    // A text must be there in each language that was read: with "de" and "en", a key found just in
    // "en" gives one problem, naming "de".
    for (const auto& [language, texts] : _textsByLanguage) {
      if (texts.Contains(used.key)) continue;
      _problems.push_back(used.Problem(fmt::format("there is no text \"{}\" in \"{}\"", used.key, language)));
    }
  }

  void CheckValue(const fs::path& file, const ValueType& type, void* value,
                  void (*check)(const void* value, ReadLog& log) = nullptr) {
    const Document document = Document::Read(file);
    ReadLog log(true);
    ReadValue(*document.json, type, value, log);
    // The extra check runs on a value that was read without errors, so it needn't cope with fields
    // that were left at their defaults.
    if (check && log.errors.empty()) check(value, log);
    for (auto& error : log.errors) _problems.push_back({document.file, std::move(error.place), std::move(error.text)});
    // The keys are looked up long after this function ends, so their place holds a copy of the
    // document that keeps it alive. It points at the top of the file; the place within comes from
    // each key.
    const ContentPlace top{std::make_shared<const Document>(document), document.json.get()};
    for (auto& used : log.keys) _used.emplace_back(std::move(used), top);
  }

  using TextsOfLanguage = OrderedMap<std::string, std::string>;
  std::map<std::string, TextsOfLanguage> _textsByLanguage;
  Assets& _assets;
  std::vector<ContentProblem> _problems;
  std::vector<UsedAsset> _used;
  std::vector<std::string> _models;
  std::set<std::string> _texts;
};

}  // namespace

std::vector<std::string> CheckContent(Assets& assets) { return Checker(assets).Check(); }

}  // namespace engine
