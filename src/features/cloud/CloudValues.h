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
inline constexpr const char* kWholeKey = "IsWholeInCloud";     // nothing of the game is missing in a copy with this

/// One value. Copies of all releases are written like this.
struct JsonData {
  int isNeedDelete = 0;
  std::string Type;
  std::optional<std::string> Value;
  static void Describe(engine::Fields<JsonData>& fields);
};

std::string ConvertToJsonString(const PrefsValue& value, bool isNeedDelete);
/// False, with a line in the log, when the text is something else.
bool TryConvertToJsonData(const std::string& text, JsonData& data);

/// Throws when it can't be read.
PrefsValue ToPrefsValue(const JsonData& data);
/// Writes a downloaded value to the preferences, or deletes it there. One that can't be read is logged and left out.
void LoadCloudDataToPlayerPrefs(const std::string& key, const std::string& valueAsJson);

/// Numbers come back exactly; older releases wrote them with the comma of their language.
std::string ToText(float number);
float ToNumber(std::string text);

/// A time of saving; the earliest date for what is none.
engine::Date GetDateTimeFromString(const std::string& text);

/// Stays when another game takes this one's place: settings and notes of the device.
bool IsOfDevice(std::string_view key);
/// Goes to the cloud. Neither do settings, nor what the hotel only needs for its next minutes.
bool Travels(std::string_view key);

}  // namespace game::cloud
