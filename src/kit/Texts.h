#pragma once

#include <filesystem>
#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Event.h"

namespace kit {

/// The texts of the game in the player's language, from content/texts/LANGUAGE.json. Placeholders are "{n}" or
/// "{0}", "{1}" ...
class Texts {
 public:
  explicit Texts(std::filesystem::path contentFolder);

  bool Has(std::string_view key) const;
  /// Empty when there is none.
  const std::string& Get(std::string_view key) const;

  const std::string& Language() const { return _language; }
  /// Codes such as "en", in order of the alphabet.
  std::vector<std::string> Languages() const;
  /// False, with nothing changed, when there are no texts in this language.
  bool SetLanguage(const std::string& language);
  engine::Event<> onLanguageChanged;

 private:
  std::filesystem::path _folder;
  std::string _language;
  std::map<std::string, std::string, std::less<>> _texts;
};

}  // namespace kit
