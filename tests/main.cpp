#define DOCTEST_CONFIG_IMPLEMENT
#include <doctest/doctest.h>

#include <string>
#include <vector>

/// CMake cuts the names of tests at semicolons, so any part of a name must be enough to find its test.
int main(int count, char** words) {
  std::vector<std::string> all(words, words + count);
  const std::string option = "--test-case=";
  std::vector<const char*> given;
  for (std::string& word : all) {
    if (word.starts_with(option)) word = option + "*" + word.substr(option.size()) + "*";
    given.push_back(word.c_str());
  }
  return doctest::Context(count, given.data()).run();
}
