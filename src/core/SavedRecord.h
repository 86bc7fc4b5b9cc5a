#pragma once

#include <string>
#include <vector>

#include "engine/data/Records.h"

namespace game {

/// Keeps a text that can't be read, or not all of it, under a backup key of its own ("savedGame_unreadable",
/// "savedGame_unreadable2" ...) and logs it, so that nothing the player had is lost when another one is written over it.
void KeepUnreadable(const std::string& key, const std::string& text, const std::vector<std::string>& problems);

/// Reads the JSON record that is stored under a key, over what `record` holds. Fields that can't be read keep that, and
/// the text is kept aside. False when there is none, or nothing of it could be read: then `record` is as it was.
template <class T>
bool ReadSavedRecord(const std::string& key, const std::string& text, T& record) {
  if (text.empty()) return false;
  T read = record;
  std::vector<std::string> problems;
  const bool isRead = engine::FromSaved(text, read, problems);
  if (!problems.empty()) KeepUnreadable(key, text, problems);
  if (isRead) record = std::move(read);
  return isRead;
}

}  // namespace game
