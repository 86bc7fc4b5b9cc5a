#include "core/CloudPlayerPrefs.h"

#include "engine/App.h"
#include "engine/prefs/Preferences.h"

namespace game {

namespace {

engine::Preferences& Store() { return engine::App::Get().preferences; }

}  // namespace

void CloudPlayerPrefs::SetInt(const std::string& key, int value) {
  SetValue(key, value);
  SaveToCloud(key, value);
}

void CloudPlayerPrefs::SetFloat(const std::string& key, float value) {
  SetValue(key, value);
  SaveToCloud(key, value);
}

void CloudPlayerPrefs::SetString(const std::string& key, std::string value) {
  SetValue(key, value);
  SaveToCloud(key, std::move(value));
}

void CloudPlayerPrefs::DeleteKey(const std::string& key) {
  if (!ModificationEnabled) return;
  Store().Delete(key);
  Mark(key, 0, true);
}

void CloudPlayerPrefs::SaveToCloud(const std::string& key, const PrefsValue& value) {
  if (ModificationEnabled) Mark(key, value, false);
}

void CloudPlayerPrefs::SetValue(const std::string& key, const PrefsValue& value) {
  if (!ModificationEnabled) return;
  if (const int* number = std::get_if<int>(&value)) Store().SetInt(key, *number);
  if (const float* number = std::get_if<float>(&value)) Store().SetFloat(key, *number);
  if (const auto* text = std::get_if<std::string>(&value)) Store().SetText(key, *text);
}

void CloudPlayerPrefs::Mark(const std::string& key, const PrefsValue& value, bool isNeedDelete) {
  if (AddToDirtyForCloud) AddToDirtyForCloud(key, value, isNeedDelete);
}

int CloudPlayerPrefs::GetInt(const std::string& key, int defaultValue) { return Store().GetInt(key, defaultValue); }
float CloudPlayerPrefs::GetFloat(const std::string& key, float defaultValue) {
  return Store().GetFloat(key, defaultValue);
}
std::string CloudPlayerPrefs::GetString(const std::string& key, std::string defaultValue) {
  return Store().GetText(key, std::move(defaultValue));
}
bool CloudPlayerPrefs::HasKey(const std::string& key) { return Store().Has(key); }

void CloudPlayerPrefs::Save() { Store().Flush(); }
void CloudPlayerPrefs::DeleteAll() { Store().DeleteAll(); }

}  // namespace game
