#include "engine/prefs/Preferences.h"

#include <cfloat>
#include <chrono>
#include <climits>
#include <cmath>
#include <nlohmann/json.hpp>
#include <sstream>
#include <utility>

#include "engine/App.h"
#include "engine/base/Checksum.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/base/SafeFile.h"
#include "engine/data/Records.h"
#include "engine/task/WorkerPool.h"

namespace engine {

namespace {

namespace fs = std::filesystem;

constexpr const char* kCopy = ".last";
// The key of the checksum on the first line, which a file edited by hand may lack. On any other line it is ignored: an
// older release, which knows no checksum, writes it back among the other values.
const std::string kChecksum = "checksum";

fs::path Beside(const fs::path& file, const std::string& ending) { return file.string() + ending; }

/// Anything but a text, a boolean or a number that fits is kept as its JSON text.
std::variant<int, float, std::string> ToValue(const Json& json) {
  if (json.is_string()) return json.get<std::string>();
  if (json.is_boolean()) return json.get<bool>() ? 1 : 0;
  const double number = json.is_number() ? json.get<double>() : NAN;
  if (json.is_number_integer() && number >= INT_MIN && number <= INT_MAX) return static_cast<int>(number);
  if (std::abs(number) <= FLT_MAX) return static_cast<float>(number);
  return json.dump();
}

/// Not an object when the text can't be read.
Json Parse(const std::string& text) { return IsNestedTooDeeply(text) ? Json() : Json::parse(text, nullptr, false); }

/// The key and value of a line of the file; not an object when the line is damaged.
Json ReadLine(const std::string& line) { return Parse("{" + line + "}"); }

/// For a line that isn't valid JSON: its key, with the text up to the character that breaks it; nothing if its value is
/// a number.
Json ReadBrokenLine(const std::string& line) {
  if (IsNestedTooDeeply(line)) return {};
  std::string text = "{" + line;
  text.resize(FindBreak(text));
  text.resize(text.find_last_not_of('\\') + 1);
  for (const char* end : {"\"}", "}"}) {
    const Json json = Parse(text + end);
    if (json.is_object() && !json.empty() && json.front().is_string()) return json;
  }
  return {};
}

std::string ToText(const Preferences::Value& value) {
  return std::visit([](const auto& held) { return ToJson(held); }, value);
}

std::uint64_t SumOf(const Preferences::ValueMap& values) {
  Checksum sum;
  for (const auto& [key, value] : values) {
    sum.Add(key);
    sum.Add(ToText(value));
  }
  return sum.Value();
}

std::string ToText(const Preferences::ValueMap& values) {
  std::string text = "{\n" + ToJson(kChecksum) + ": " + ToJson(std::to_string(SumOf(values)));
  for (const auto& [key, value] : values) text += ",\n" + ToJson(key) + ": " + ToText(value);
  return text += "\n}\n";
}

}  // namespace

/// Writes the file on a thread of its own, one state at a time.
class Preferences::Disk {
 public:
  ~Disk() {
    if (_result.valid()) _result.wait();
  }

  void Write(const fs::path& file, ValueMap values) {
    _result = _thread.Run([file, values = std::move(values)] { WriteFileAtomically(file, ToText(values), kCopy); });
  }
  bool HasResult() const { return _result.valid(); }
  bool IsWriting() const {
    return _result.valid() && _result.wait_for(std::chrono::seconds(0)) != std::future_status::ready;
  }
  /// Waits until the file is written; throws if that failed.
  void Finish() { _result.get(); }

 private:
  WorkerPool _thread{1};
  std::future<void> _result;
};

Preferences::Preferences(fs::path file) : _file(std::move(file)), _disk(std::make_shared<Disk>()) {
  if (_file.empty() || Read(_file)) return;
  const fs::path copy = Beside(_file, kCopy);
  const bool hasCopy = Read(copy);
  if (hasCopy) {
    LogWarning("Preferences are read from the last good copy, {}", copy.string());
  } else {
    ReadWhatIsLeft(copy);
    ReadWhatIsLeft(_file);
  }
  _isChanged = FileExists(_file);
  _isDamaged = !hasCopy && (_isChanged || FileExists(copy));
  // Without a good copy the broken files are copied, not moved: this run may end before it writes anything.
  if (_isChanged) PutFileAside(_file, !hasCopy);
  if (!hasCopy && FileExists(copy)) PutFileAside(copy, true);
}

bool Preferences::Read(const fs::path& file) {
  const auto text = ReadWholeFile(file);
  if (!text) return false;
  const Json json = Parse(*text);
  if (!json.is_object()) return false;
  ValueMap values;
  for (const auto& [key, value] : json.items()) values[key] = ToValue(value);
  const auto sum = values.extract(kChecksum);
  const bool hasChecksum = sum && json.begin().key() == kChecksum;
  if (hasChecksum && sum.mapped() != Value(std::to_string(SumOf(values)))) return false;
  _values = std::move(values);
  _vouchedFor.clear();
  for (const auto& [key, value] : _values) {
    if (hasChecksum) _vouchedFor.insert(key);
  }
  return true;
}

void Preferences::ReadWhatIsLeft(const fs::path& file) {
  const std::string text = ReadWholeFile(file).value_or("");
  if (const Json json = Parse(text); json.is_object()) {
    for (const auto& [key, value] : json.items()) _values[key] = ToValue(value);
  } else {
    ReadLines(text);
  }
  _values.erase(kChecksum);
}

void Preferences::ReadLines(const std::string& text) {
  std::istringstream lines(text);
  for (std::string line; std::getline(lines, line);) {
    const auto start = line.find('"'), end = line.find_last_not_of(", \r");
    if (start == std::string::npos) continue;
    line = line.substr(start, end + 1 - start);
    if (const Json whole = ReadLine(line); whole.is_object()) {
      for (const auto& [key, value] : whole.items()) _values[key] = ToValue(value);
    } else if (const Json rest = ReadBrokenLine(line); rest.is_object()) {
      for (const auto& [key, value] : rest.items()) _values.try_emplace(key, ToValue(value));
    }
  }
}

template <class T>
T Preferences::Get(std::string_view key, T otherwise) const {
  const auto found = _values.find(key);
  if (found == _values.end()) return otherwise;
  if (const T* value = std::get_if<T>(&found->second)) return *value;
  if constexpr (std::is_same_v<T, float>) {
    if (const int* whole = std::get_if<int>(&found->second)) return static_cast<float>(*whole);
  }
  if (_misread.emplace(key).second) LogError("The preference \"{}\" is of another kind than expected", key);
  return otherwise;
}

int Preferences::GetInt(std::string_view key, int otherwise) const { return Get(key, otherwise); }
float Preferences::GetFloat(std::string_view key, float otherwise) const { return Get(key, otherwise); }
std::string Preferences::GetText(std::string_view key, std::string otherwise) const {
  return Get(key, std::move(otherwise));
}
bool Preferences::Has(std::string_view key) const { return _values.contains(key); }

void Preferences::SetInt(std::string_view key, int value) { Set(key, value); }
void Preferences::SetFloat(std::string_view key, float value) { Set(key, value); }
void Preferences::SetText(std::string_view key, std::string value) { Set(key, std::move(value)); }

void Preferences::SetMinorText(std::string_view key, std::string value) {
  const bool wasChanged = std::exchange(_isChanged, false);
  SetText(key, std::move(value));
  _hasMinorChange |= std::exchange(_isChanged, wasChanged);
}

void Preferences::Set(std::string_view key, Value value) {
  if (key == kChecksum) return;  // it may come with the saved game of another device
  const auto found = _values.find(key);
  if (found == _values.end()) {
    _values.emplace(key, std::move(value));
  } else if (found->second != value) {
    if (_misread.erase(std::string(key))) _values[std::string(key) + "_unreadable"] = found->second;
    found->second = std::move(value);
  } else {
    return;
  }
  _vouchedFor.erase(std::string(key));
  _isChanged = true;
}

void Preferences::Delete(std::string_view key) {
  const auto found = _values.find(key);
  if (found == _values.end()) return;
  _values.erase(found);
  _isChanged = true;
}

void Preferences::DeleteAll() {
  if (_values.empty()) return;
  _values.clear();
  _isChanged = true;
}

bool Preferences::Flush() {
  TakeResult();
  _isChanged |= _hasMinorChange;
  StartWriting();
  TakeResult();
  return !_isChanged;
}

void Preferences::FlushInBackground() {
  // A slow disk must not hold up a frame: the next call writes everything.
  if (App::Exists() && App::Get().clock.IsRealTime() && _disk->IsWriting()) return;
  TakeResult();
  StartWriting();
}

void Preferences::StartWriting() {
  if (!std::exchange(_isChanged, false)) return;
  _hasMinorChange = false;
  if (!_file.empty()) _disk->Write(_file, _values);
}

void Preferences::TakeResult() {
  if (!_disk->HasResult()) return;
  try {
    _disk->Finish();
    _hasFailed = false;
  } catch (const std::exception& error) {
    // Saving is tried again every few seconds: one line tells enough.
    if (!std::exchange(_hasFailed, true)) LogError("Preferences can't be written: {}", error.what());
    _isChanged = true;
  }
}

bool Preferences::KeepCopyAs(const std::string& ending) const {
  const fs::path copy = Beside(_file, ending);
  if (!FileExists(_file) || FileExists(copy)) return false;
  std::error_code error;
  fs::copy_file(_file, copy, error);
  if (error) LogError("{} can't be copied: {}", _file.string(), error.message());
  return !error;
}

bool Preferences::LeaveForNextStart(ValueMap values) {
  const bool isEmpty = values.empty();
  std::swap(_values, values);
  _isChanged = true;
  const bool isWritten = Flush();
  std::swap(_values, values);
  if (!isWritten) return false;
  std::error_code ignored;
  if (isEmpty && !_file.empty()) fs::remove(Beside(_file, kCopy), ignored);
  _file.clear();
  return true;
}

bool Preferences::UseLastCopy(const std::function<bool()>& isBetter) {
  const auto values = std::exchange(_values, {});
  const auto vouchedFor = _vouchedFor;
  if (!_file.empty() && Read(Beside(_file, kCopy)) && isBetter()) {
    PutFileAside(_file);
    return _isChanged = true;
  }
  _values = values;
  _vouchedFor = vouchedFor;
  return false;
}

std::uint64_t Preferences::Checksum() const { return SumOf(_values); }

}  // namespace engine
