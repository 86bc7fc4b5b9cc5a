/*
 * Looks for mistakes in content by comparing the text files of all languages with each other, then
 * scanning the sources for keys in string literals. The scan works line by line with regular
 * expressions, so a call split over two lines, or a key held in a variable, goes unnoticed. Each
 * finding becomes one line of text in a shared list, which is sorted at the end if sources were
 * scanned.
 */
#include "app/CheckCode.h"

#include <fmt/core.h>

#include <algorithm>
#include <fstream>
#include <map>
#include <regex>

#include "engine/assets/Assets.h"
#include "engine/data/Document.h"
#include "engine/data/Records.h"

namespace game {

namespace {

namespace fs = std::filesystem;
using Texts = engine::OrderedMap<std::string, std::string>;

std::map<std::string, Texts> ReadTexts(const fs::path& folder) {
  std::map<std::string, Texts> languages;
  for (const auto& file : fs::directory_iterator(folder)) {
    const engine::Document document = engine::Document::Read(file.path());
    engine::ReadLog log(true);
    engine::ReadValue(*document.json, *engine::TypeOfValue<Texts>(), &languages[file.path().stem()], log);
  }
  return languages;
}

int CountPlaceholders(const std::string& text) {
  int count = 0;
  // Counts "{n} of {n}" as 2. Going on one character later is enough, as two placeholders can't
  // overlap.
  for (std::size_t at = text.find("{n}"); at != std::string::npos; at = text.find("{n}", at + 1)) ++count;
  return count;
}

/// Calls `found(name, place)` for the first group of each match in a source file, except in lines with a `///` comment;
/// `place` is "FILE:LINE".
template <class Found>
void Search(const fs::path& file, const std::regex& pattern, Found found) {
  std::ifstream stream(file);
  std::string line;
  for (int number = 1; std::getline(stream, line); ++number) {
    for (std::sregex_iterator match(line.begin(), line.end(), pattern), end; match != end; ++match) {
      if (line.find("///") != std::string::npos) continue;
      found((*match)[1].str(), fmt::format("{}:{}", file.string(), number));
    }
  }
}

}  // namespace

std::vector<std::string> CheckCode(const fs::path& sources, engine::Assets& assets) {
  std::vector<std::string> problems;
  const auto languages = ReadTexts(assets.Folder() / "texts");
  for (const auto& [language, texts] : languages) {
    for (const auto& [other, otherTexts] : languages) {
      // Each pair is compared in both directions, because a key is looked up only from the
      // language that has it. Different placeholders are therefore reported twice, once for each
      // side. A language also meets itself, which finds its own empty texts.
      for (const auto& [key, text] : texts) {
        const std::string* same = otherTexts.Find(key);
        if (same && !same->empty() && CountPlaceholders(*same) == CountPlaceholders(text)) continue;
        problems.push_back(fmt::format("texts/{}.json: \"{}\" is missing or has other placeholders than in \"{}\"",
                                       other, key, language));
      }
    }
  }

  static const std::regex textKey(R"re("(\w+)"_text)re");
  // Takes "Ui/Root" from ReadPrefab("Ui/Root"), and the second string from RegisterPopup. The
  // repeated ">" admits nested template arguments such as A<B>.
  static const std::regex prefabKey(R"re((?:ReadPrefab\(|RegisterPopup<[^>]+>+\("\w+", )"([^"]+)")re");
  if (!fs::is_directory(sources)) return problems;
  for (const auto& file : fs::recursive_directory_iterator(sources)) {
    if (file.path().extension() != ".cpp" && file.path().extension() != ".h") continue;
    Search(file, textKey, [&](const std::string& key, const std::string& place) {
      if (std::ranges::all_of(languages, [&](const auto& texts) { return texts.second.Contains(key); })) return;
      problems.push_back(fmt::format("{}: there is no text \"{}\"", place, key));
    });
    Search(file, prefabKey, [&](const std::string& key, const std::string& place) {
      if (!assets.FindFile("prefabs", key)) problems.push_back(place + ": " + assets.DescribeMissing("prefabs", key));
    });
  }
  // Directories are listed in no fixed order, so sorting keeps the output the same between runs.
  // Line numbers sort as text: 10 comes before 9.
  std::ranges::sort(problems);
  return problems;
}

}  // namespace game
