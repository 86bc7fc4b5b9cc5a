#pragma once

#include <string>

#include "engine/data/Records.h"

namespace game {

/// Keeps a text that can't be read under a backup key of its own ("savedGame_unreadable", "savedGame_unreadable2" ...)
/// and logs it, so that nothing the player had is lost when a default is written over it.
void KeepUnreadable(const std::string& key, const std::string& text, const std::string& problem);

/// Reads the JSON record that is stored under a key. An absent or empty one, and one that can't be read (which is
/// kept), leave `record` as it is and give false.
template <class T>
bool ReadSavedRecord(const std::string& key, const std::string& text, T& record) {
  if (text.empty()) return false;
  T read{};
  std::string problem;
  if (!engine::FromJson(text, read, &problem)) {
    KeepUnreadable(key, text, problem);
    return false;
  }
  record = std::move(read);
  return true;
}

}  // namespace game
