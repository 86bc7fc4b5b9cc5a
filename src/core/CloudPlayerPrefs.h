#pragma once

#include <functional>
#include <string>
#include <variant>

namespace game {

using PrefsValue = std::variant<int, float, std::string>;

/// Writes preferences so that the cloud save notices: first locally, then, while the cloud save is switched on, the key
/// is marked as changed.
class CloudPlayerPrefs {
 public:
  /// While false, this class neither writes nor marks anything. `LeaveForNextStart` sets it to false for the rest of
  /// the run, so that nothing changes the save that will replace this one.
  static inline bool ModificationEnabled = true;
  /// Receives the marked keys. Set by the cloud save once it exists; keys marked before that are dropped.
  static inline std::function<void(const std::string& key, const PrefsValue& value, bool isNeedDelete)>
      AddToDirtyForCloud;

  static void SetInt(const std::string& key, int value);
  static void SetFloat(const std::string& key, float value);
  static void SetString(const std::string& key, std::string value);
  static void DeleteKey(const std::string& key);
  /// Marks the key for the cloud save, without writing the value.
  static void SaveToCloud(const std::string& key, const PrefsValue& value);
  /// Writes the value locally, without marking the key for the cloud save.
  static void SetValue(const std::string& key, const PrefsValue& value);

  static int GetInt(const std::string& key, int defaultValue = 0);
  static float GetFloat(const std::string& key, float defaultValue = 0);
  static std::string GetString(const std::string& key, std::string defaultValue = {});
  static bool HasKey(const std::string& key);

  /// Writes the preferences to the disk. Call it only right after the game was saved.
  static void Save();
  /// Ignores `ModificationEnabled`, and marks nothing for the cloud save.
  static void DeleteAll();

 private:
  static void Mark(const std::string& key, const PrefsValue& value, bool isNeedDelete);
};

}  // namespace game
