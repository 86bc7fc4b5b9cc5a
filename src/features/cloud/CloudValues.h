#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "core/CloudPlayerPrefs.h"
#include "engine/base/Date.h"
#include "engine/data/Fields.h"

/// How preferences are written in the cloud.
namespace game::cloud {

inline constexpr const char* kDirtyKey = "saveDirtyForCloud";  // what the cloud doesn't have yet
inline constexpr const char* kWholeKey = "IsWholeInCloud";     // marks a copy that contains the whole game

/// A preference as all releases write it in the cloud.
struct JsonData {
  int isNeedDelete = 0;
  std::string Type;
  std::optional<std::string> Value;
  static void Describe(engine::Fields<JsonData>& fields);
};

std::string ConvertToJsonString(const PrefsValue& value, bool isNeedDelete);
/// False, with a line in the log, when the text can't be read.
bool TryConvertToJsonData(const std::string& text, JsonData& data);

/// Throws when it can't be read.
PrefsValue ToPrefsValue(const JsonData& data);
/// Writes a downloaded value to the preferences, or deletes it there. A value that can't be read is logged and left
/// out.
void LoadCloudDataToPlayerPrefs(const std::string& key, const std::string& valueAsJson);

/// Numbers come back exactly. Older releases wrote them with the decimal comma of some languages.
std::string ToText(float number);
float ToNumber(std::string text);

/// When a game was saved; the earliest date when the text is no date.
engine::Date GetDateTimeFromString(const std::string& text);

/// Whether the preference stays as it is when a copy from the cloud replaces the game: settings and notes of the device
/// do.
bool IsOfDevice(std::string_view key);
/// Whether the preference is uploaded. All are, except those of the device and what the hotel only needs for its next
/// minutes.
bool Travels(std::string_view key);

}  // namespace game::cloud
