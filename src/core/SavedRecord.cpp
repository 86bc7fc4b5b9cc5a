/*
 * Saves a damaged record's text under the first free backup key and logs one error for each
 * problem.
 */
#include "core/SavedRecord.h"

#include "engine/App.h"
#include "engine/base/Log.h"
#include "engine/prefs/Preferences.h"

namespace game {

void KeepUnreadable(const std::string& key, const std::string& text, const std::vector<std::string>& problems) {
  engine::Preferences& store = engine::App::Get().preferences;
  std::string backup = key + "_unreadable";
  for (int number = 2; store.Has(backup); ++number) {
    // Without this, each new read of the same damaged record would add another copy. A different
    // text moves on to "_unreadable2", then "_unreadable3".
    if (store.GetText(backup) == text) return;  // already kept and logged
    backup = key + "_unreadable" + std::to_string(number);
  }
  store.SetText(backup, text);
  for (const std::string& problem : problems) {
    engine::LogError("The record \"{}\" can't be read ({}); it is kept as \"{}\"", key, problem, backup);
  }
}

}  // namespace game
