#define DOCTEST_CONFIG_IMPLEMENT
#include <doctest/doctest.h>

#include <string>
#include <vector>

/// CMake cuts the names of tests at semicolons, so any part of a name must be enough to find its test. Tests run in the
/// order of their suites: those without one come first, and the suite "last" is for tests that leave something behind.
int main(int count, char** words) {
  std::vector<std::string> all(words, words + count);
  const std::string option = "--test-case=";
  std::vector<const char*> given;
  for (std::string& word : all) {
    if (word.starts_with(option)) word = option + "*" + word.substr(option.size()) + "*";
    given.push_back(word.c_str());
  }
  given.push_back("--order-by=suite");
  return doctest::Context(static_cast<int>(given.size()), given.data()).run();
}
