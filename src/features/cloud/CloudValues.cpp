/*
 * Translates preferences to and from the JSON records of the cloud, and sorts their keys into
 * those that travel and those that stay. A value goes out through ConvertToJsonString with its
 * type's name beside it, and ToPrefsValue uses that name to restore the same type. Parsing is
 * strict throughout: a text that is only partly a number is refused, not cut short.
 */
#include "features/cloud/CloudValues.h"

#include <fmt/core.h>

#include <algorithm>
#include <array>
#include <charconv>
#include <cstdio>

#include "engine/App.h"
#include "engine/base/Log.h"
#include "engine/data/Records.h"
#include "engine/prefs/Preferences.h"

namespace game::cloud {

namespace {

// ConvertToJsonString picks the name by the variant's index, and ToPrefsValue compares with the
// same entries, so the order must stay int, float, string.
constexpr std::array<const char*, 3> kTypes{"System.Int32", "System.Single", "System.String"};  // in PrefsValue's order

// These are beginnings of keys, not whole keys: "Kit" covers each key that starts with it. A new
// preference whose name happens to begin like one of these stays on the device, too.
constexpr std::array kOfDevice{"IsSoundEnabled",         "IsMusicEnabled", "IsVibrationEnabled",  "Kit",
                               "CharacterButton_",       "SessionNumber",  "comparison_datetime", kDirtyKey,
                               "MultiOfferLastShowTime", kWholeKey};
constexpr std::array kOfTheMoment{"MoneyOn_",        "LastState_",     "State_",
                                  "PendingUpgrade_", "PreviewedLevel", "WasLastUpgradeUnlocked"};

bool StartsWithAny(std::string_view key, const auto& starts) {
  return std::ranges::any_of(starts, [key](const char* start) { return key.starts_with(start); });
}

template <class T>
T Parse(const std::string& text) {
  T number{};
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  // Both checks are needed: from_chars accepts "12a" as 12 and reports no error, and only the end
  // pointer shows that something is left over.
  if (error != std::errc() || end != text.data() + text.size()) throw std::runtime_error("it is no number");
  return number;
}

}  // namespace

void JsonData::Describe(engine::Fields<JsonData>& fields) {
  fields.Add<&JsonData::isNeedDelete>("isNeedDelete").Add<&JsonData::Type>("Type").Add<&JsonData::Value>("Value");
}

// Without a precision, fmt writes the shortest text that reads back as the same float, such as
// 0.1.
std::string ToText(float number) { return fmt::format("{}", number); }

float ToNumber(std::string text) {
  // from_chars expects a point whatever the language of the device, so "1,5" has to become "1.5"
  // first.
  std::ranges::replace(text, ',', '.');
  return Parse<float>(text);
}

std::string ConvertToJsonString(const PrefsValue& value, bool isNeedDelete) {
  JsonData data{isNeedDelete, kTypes[value.index()]};
  if (const int* whole = std::get_if<int>(&value)) data.Value = std::to_string(*whole);
  if (const float* number = std::get_if<float>(&value)) data.Value = ToText(*number);
  if (const auto* text = std::get_if<std::string>(&value)) data.Value = *text;
  return engine::ToJson(data);
}

bool TryConvertToJsonData(const std::string& text, JsonData& data) {
  std::string problem;
  if (engine::FromJson(text, data, &problem)) return true;
  engine::LogError("Could not deserialize jsonString. {}", problem);
  return false;
}

PrefsValue ToPrefsValue(const JsonData& data) {
  if (data.Type == kTypes[0]) return Parse<int>(data.Value.value());
  if (data.Type == kTypes[1]) return ToNumber(data.Value.value());
  if (data.Type == kTypes[2]) return data.Value.value();
  throw std::runtime_error("Unsupported data type: " + data.Type);
}

void LoadCloudDataToPlayerPrefs(const std::string& key, const std::string& valueAsJson) {
  engine::Preferences& preferences = engine::App::Get().preferences;
  try {
    const auto data = engine::ParseJson<JsonData>(valueAsJson);
    if (data.isNeedDelete == 1) {
      preferences.Delete(key);
    } else if (data.Value) {
      preferences.Set(key, ToPrefsValue(data));
    }
  } catch (const std::exception& error) {
    engine::LogError("Cloudsave loading: {}. key = {}, valueAsJson = {:.200}", error.what(), key, valueAsJson);
  }
}

engine::Date GetDateTimeFromString(const std::string& text) {
  // Day and month come first in both forms, as in 05/03/2024 07:08:09. sscanf would also take
  // shorter numbers and ignore trailing text, so the length must be exactly 19 as well. %n isn't
  // included in the count, and length stays 0 if the match ends early.
  for (const char* form : {"%2d/%2d/%4d %2d:%2d:%2d%n", "%2d.%2d.%4d %2d:%2d:%2d%n"}) {
    engine::Date::Civil date;
    int length = 0;
    const int count = std::sscanf(text.c_str(), form, &date.day, &date.month, &date.year, &date.hour, &date.minute,
                                  &date.second, &length);
    if (count == 6 && length == 19 && text.size() == 19) return engine::Date::From(date);
  }
  try {
    // Whatever fits neither form is tried as a plain count of ticks.
    return engine::Date::FromUnixTicks(Parse<std::int64_t>(text));
  } catch (const std::exception&) {
    engine::LogError("Can't parse dateTimeString as long. dateTimeString = {}", text);
    return {};
  }
}

bool IsOfDevice(std::string_view key) {
  // Unlike the listed beginnings, this mark counts anywhere in the key.
  return StartsWithAny(key, kOfDevice) || key.find("_unreadable") != std::string_view::npos;
}

bool Travels(std::string_view key) { return !IsOfDevice(key) && !StartsWithAny(key, kOfTheMoment); }

}  // namespace game::cloud
