/*
 * Holds the texts of one language at a time in a map read from a JSON file. A switch replaces the
 * whole map, so a reference from `Get` must not be kept across `SetLanguage`.
 */
#include "kit/Texts.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/data/Document.h"

namespace kit {

Texts::Texts(std::filesystem::path contentFolder) : _folder(std::move(contentFolder) / "texts") { SetLanguage("en"); }

// A key whose text is empty counts as missing too.
bool Texts::Has(std::string_view key) const { return !Get(key).empty(); }

const std::string& Texts::Get(std::string_view key) const {
  static const std::string none;
  const auto found = _texts.find(key);
  return found == _texts.end() ? none : found->second;
}

std::vector<std::string> Texts::Languages() const {
  std::vector<std::string> languages;
  std::error_code error;
  // With the error code, a missing folder gives an empty list instead of an exception.
  for (const auto& file : std::filesystem::directory_iterator(_folder, error)) {
    if (file.path().extension() == ".json") languages.push_back(file.path().stem().string());
  }
  std::ranges::sort(languages);
  return languages;
}

bool Texts::SetLanguage(const std::string& language) {
  const auto known = Languages();
  if (std::ranges::find(known, language) == known.end()) return false;
  const engine::Document document = engine::Document::Read(_folder / (language + ".json"));
  _texts = document.json->get<decltype(_texts)>();
  _language = language;
  // Raised last, so that listeners already read the new texts.
  onLanguageChanged.Raise();
  return true;
}

}  // namespace kit
