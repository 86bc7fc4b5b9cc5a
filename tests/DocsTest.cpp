/*
 * Compares the sample in the docs with the compiled feature letter for letter, so a change to its
 * code or its prefab has to be copied into the docs as well.
 */
#include <doctest/doctest.h>

#include <fstream>
#include <sstream>

namespace {

std::string Read(const char* path) {
  std::stringstream text;
  text << std::ifstream(path).rdbuf();
  return text.str();
}

}  // namespace

TEST_CASE("the example feature in the docs is the one that the tests compile") {
  const std::string source = Read("tests/features/daily_gift/DailyGift.cpp");
  // What stands above this doc comment, such as the includes, isn't expected in the docs.
  const std::string shown = source.substr(source.find("/// A few gems"));
  const std::string prefab = Read("tests/features/daily_gift/DailyGift.json"), paper = Read("docs/ARCHITECTURE.md");
  CHECK(paper.find("```cpp\n" + shown + "```\n") != std::string::npos);
  CHECK(paper.find(prefab + "```\n") != std::string::npos);
}
