#pragma once

#include <string>
#include <type_traits>

#include "core/CloudPlayerPrefs.h"
#include "core/SavedRecord.h"

namespace game {

/// A value that is kept between runs and goes with the player to other devices:
///   const Saved<int> kLastDay{"DailyGiftDay"};
/// Numbers, texts, and any described record, list or map. Read anew each time; a record that can't be read is kept
/// under a backup key.
template <class T>
class Saved {
 public:
  explicit Saved(std::string key, T byDefault = {}) : _key(std::move(key)), _default(std::move(byDefault)) {}

  T Get() const {
    if constexpr (std::is_same_v<T, bool>) {
      return CloudPlayerPrefs::GetInt(_key, _default) == 1;
    } else if constexpr (std::is_same_v<T, int>) {
      return CloudPlayerPrefs::GetInt(_key, _default);
    } else if constexpr (std::is_same_v<T, float>) {
      return CloudPlayerPrefs::GetFloat(_key, _default);
    } else if constexpr (std::is_same_v<T, std::string>) {
      return CloudPlayerPrefs::GetString(_key, _default);
    } else {
      T value = _default;
      ReadSavedRecord(_key, CloudPlayerPrefs::GetString(_key), value);
      return value;
    }
  }

  void Set(const T& value) const {
    if constexpr (std::is_same_v<T, bool> || std::is_same_v<T, int>) {
      CloudPlayerPrefs::SetInt(_key, value);
    } else if constexpr (std::is_same_v<T, float>) {
      CloudPlayerPrefs::SetFloat(_key, value);
    } else if constexpr (std::is_same_v<T, std::string>) {
      CloudPlayerPrefs::SetString(_key, value);
    } else {
      CloudPlayerPrefs::SetString(_key, engine::ToJson(value));
    }
  }

  bool IsSet() const { return CloudPlayerPrefs::HasKey(_key); }
  void Forget() const { CloudPlayerPrefs::DeleteKey(_key); }

 private:
  std::string _key;
  T _default;
};

}  // namespace game
