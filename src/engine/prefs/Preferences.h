#pragma once

#include <cstdint>
#include <filesystem>
#include <map>
#include <string>
#include <string_view>
#include <variant>

namespace engine {

/// Small values by key, kept in memory and in one file. Reading an absent key, or one of another kind, gives the
/// default.
class Preferences {
 public:
  /// Reads the file, or the last good copy beside it when it is broken (the broken one is kept and logged). An empty
  /// path means memory only.
  explicit Preferences(std::filesystem::path file);

  int GetInt(std::string_view key, int otherwise = 0) const;
  float GetFloat(std::string_view key, float otherwise = 0) const;
  std::string GetText(std::string_view key, std::string otherwise = {}) const;
  bool Has(std::string_view key) const;

  void SetInt(std::string_view key, int value);
  void SetFloat(std::string_view key, float value);
  void SetText(std::string_view key, std::string value);
  void Delete(std::string_view key);
  void DeleteAll();

  /// Writes the file whole or not at all. Only right after the game has been saved, so that money and what it bought
  /// never part. Nothing to write, nothing done. False, with a log line, when the disk refuses.
  bool Flush();

  /// The same for the same content, whatever the order of writing.
  std::uint64_t Checksum() const;

 private:
  using Value = std::variant<int, float, std::string>;
  template <class T>
  T Get(std::string_view key, T otherwise) const;
  void Set(std::string_view key, Value value);
  bool Read(const std::filesystem::path& file);

  std::filesystem::path _file;
  std::map<std::string, Value, std::less<>> _values;
  bool _isChanged = false;
  bool _hasFailed = false;
};

}  // namespace engine
