#include "kit/Texts.h"

#include <algorithm>

#include "engine/data/Fields.h"
#include "kit/Files.h"

namespace kit {

Texts::Texts(std::filesystem::path contentFolder) : _folder(std::move(contentFolder) / "texts") { SetLanguage("en"); }

bool Texts::Has(std::string_view key) const { return !Get(key).empty(); }

const std::string& Texts::Get(std::string_view key) const {
  static const std::string none;
  const auto found = _texts.find(std::string(key));
  return found == _texts.end() ? none : found->second;
}

std::vector<std::string> Texts::Languages() const {
  std::vector<std::string> languages;
  std::error_code error;
  for (const auto& file : std::filesystem::directory_iterator(_folder, error)) {
    if (file.path().extension() == ".json") languages.push_back(file.path().stem().string());
  }
  std::ranges::sort(languages);
  return languages;
}

bool Texts::SetLanguage(const std::string& language) {
  const auto known = Languages();
  if (std::ranges::find(known, language) == known.end()) return false;
  engine::OrderedMap<std::string, std::string> texts;
  ReadRecord(_folder / (language + ".json"), texts);
  _texts.clear();
  for (auto& [key, text] : texts) _texts.emplace(key, std::move(text));
  _language = language;
  onLanguageChanged.Raise();
  return true;
}

}  // namespace kit
