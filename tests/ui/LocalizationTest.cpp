#include <doctest/doctest.h>

#include "engine/App.h"
#include "kit/Kit.h"
#include "ui/LocalizationKeys.h"

namespace {

int CountPlaceholders(const std::string& text) {
  int count = 0;
  for (std::size_t at = text.find("{n}"); at != std::string::npos; at = text.find("{n}", at + 1)) ++count;
  return count;
}

}  // namespace

TEST_CASE("every text exists in every language, with the same placeholders") {
  engine::App app;
  kit::Kit kit;
  kit::Texts& texts = kit.texts;
  CHECK(texts.Languages() == std::vector<std::string>{"de", "en"});
  for (const auto& [key, number] : TableOf(ui::LocalizationKeys{}).Entries()) {
    if (number == 0) continue;
    CAPTURE(key);
    REQUIRE(texts.SetLanguage("en"));
    const std::string english = texts.Get(key);
    REQUIRE(texts.SetLanguage("de"));
    const std::string& german = texts.Get(key);
    CHECK(!english.empty());
    CHECK(!german.empty());
    CHECK(CountPlaceholders(english) == CountPlaceholders(german));
  }
}

TEST_CASE("a language without texts changes nothing") {
  engine::App app;
  kit::Kit kit;
  int changes = 0;
  kit.texts.onLanguageChanged.Add([&changes] { ++changes; });
  CHECK(!kit.texts.SetLanguage("../config/Store"));
  CHECK(kit.texts.Language() == "en");
  CHECK(kit.texts.SetLanguage("de"));
  CHECK(changes == 1);
}
