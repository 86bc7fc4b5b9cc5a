#include "core/SavedRecord.h"

#include "engine/App.h"
#include "engine/base/Log.h"
#include "engine/prefs/Preferences.h"

namespace game {

void KeepUnreadable(const std::string& key, const std::string& text, const std::string& problem) {
  engine::Preferences& store = engine::App::Get().preferences;
  std::string backup = key + "_unreadable";
  for (int number = 2; store.Has(backup) && store.GetText(backup) != text; ++number) {
    backup = key + "_unreadable" + std::to_string(number);
  }
  store.SetText(backup, text);
  engine::LogError("The record \"{}\" can't be read ({}); it is kept as \"{}\"", key, problem, backup);
}

}  // namespace game
