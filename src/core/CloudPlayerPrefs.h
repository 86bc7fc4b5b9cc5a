#pragma once

#include <functional>
#include <string>
#include <variant>

namespace game {

using PrefsValue = std::variant<int, float, std::string>;

/// The way to write preferences so that the cloud save sees it: the local write first, then, while the cloud save is
/// switched on, a mark for the key.
class CloudPlayerPrefs {
 public:
  /// While false nothing is written or marked through here. Only ever switched off, before a foreign save is put in
  /// place.
  static inline bool ModificationEnabled = true;
  /// Takes the marks. Set by the cloud save once it exists; marks before that are dropped.
  static inline std::function<void(const std::string& key, const PrefsValue& value, bool isNeedDelete)>
      AddToDirtyForCloud;

  static void SetInt(const std::string& key, int value);
  static void SetFloat(const std::string& key, float value);
  static void SetString(const std::string& key, std::string value);
  static void DeleteKey(const std::string& key);
  /// Marks without writing.
  static void SaveToCloud(const std::string& key, const PrefsValue& value);
  /// Writes without marking.
  static void SetValue(const std::string& key, const PrefsValue& value);

  static int GetInt(const std::string& key, int defaultValue = 0);
  static float GetFloat(const std::string& key, float defaultValue = 0);
  static std::string GetString(const std::string& key, std::string defaultValue = {});
  static bool HasKey(const std::string& key);

  /// Asks the store to write itself to the disk: only right after the game was saved.
  static void Save();
  /// Neither held back by `ModificationEnabled` nor marked.
  static void DeleteAll();

 private:
  static void Mark(const std::string& key, const PrefsValue& value, bool isNeedDelete);
};

}  // namespace game
