#pragma once

#include <string>
#include <vector>

#include "engine/data/Records.h"

namespace game {

/// Keeps a text that can't be read in full under a backup key of its own ("savedGame_unreadable",
/// "savedGame_unreadable2" ...) and logs it, so that nothing the player had is lost when the record is written again.
void KeepUnreadable(const std::string& key, const std::string& text, const std::vector<std::string>& problems);

/// Reads the JSON that is stored under a key into `record`. Fields that can't be read keep their present values, and
/// the whole text is kept under a backup key. False, with `record` unchanged, when there is no text or none of it can
/// be read.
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
