#include "engine/prefs/Preferences.h"

#include <fcntl.h>
#include <unistd.h>

#include <cmath>
#include <fstream>
#include <iterator>
#include <limits>
#include <nlohmann/json.hpp>

#include "engine/base/Log.h"
#include "engine/data/Records.h"

namespace engine {

namespace {

namespace fs = std::filesystem;

fs::path With(fs::path file, const char* ending) { return file += ending; }

/// Written to the disk itself before it returns, not only to the system's memory.
bool WriteThrough(const fs::path& file, std::string_view text) {
  const int handle = ::open(file.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0600);
  if (handle < 0) return false;
  bool isWritten = true;
  while (isWritten && !text.empty()) {
    const ssize_t count = ::write(handle, text.data(), text.size());
    isWritten = count > 0;
    if (isWritten) text.remove_prefix(static_cast<std::size_t>(count));
  }
  isWritten = isWritten && ::fsync(handle) == 0;
  return ::close(handle) == 0 && isWritten;
}

void SyncFolder(const fs::path& folder) {
  const int handle = ::open(folder.empty() ? "." : folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
  if (handle < 0) return;
  ::fsync(handle);
  ::close(handle);
}

/// JSON knows neither infinity nor "not a number".
float Finite(float value) {
  if (std::isnan(value)) return 0;
  return std::clamp(value, std::numeric_limits<float>::lowest(), std::numeric_limits<float>::max());
}

}  // namespace

Preferences::Preferences(std::filesystem::path file) : _file(std::move(file)) {
  if (_file.empty() || Read(_file)) return;
  std::error_code error;
  if (fs::exists(_file, error)) {
    const fs::path kept = With(_file, ".broken");
    fs::rename(_file, kept, error);
    LogError("{} is broken and was kept as {}", _file.string(), kept.string());
  }
  if (Read(With(_file, ".old"))) LogWarning("The last good copy of {} is used", _file.string());
}

bool Preferences::Read(const fs::path& file) {
  std::ifstream stream(file, std::ios::binary);
  const std::string text(std::istreambuf_iterator<char>(stream), {});
  const auto json = Json::parse(text, nullptr, false);
  if (!json.is_object()) return false;
  for (const auto& [key, value] : json.items()) {
    if (value.is_number_integer()) {
      _values[key] = value.get<int>();
    } else if (value.is_number_float()) {
      _values[key] = value.get<float>();
    } else if (value.is_string()) {
      _values[key] = value.get<std::string>();
    }
  }
  return true;
}

template <class T>
T Preferences::Get(std::string_view key, T otherwise) const {
  const auto found = _values.find(key);
  const T* value = found == _values.end() ? nullptr : std::get_if<T>(&found->second);
  return value ? *value : std::move(otherwise);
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

void Preferences::Set(std::string_view key, Value value) {
  const auto found = _values.find(key);
  if (found == _values.end()) {
    _values.emplace(key, std::move(value));
  } else if (found->second != value) {
    found->second = std::move(value);
  } else {
    return;
  }
  _isChanged = true;
}

void Preferences::Delete(std::string_view key) {
  const auto found = _values.find(key);
  if (found == _values.end()) return;
  _values.erase(found);
  _isChanged = true;
}

void Preferences::DeleteAll() {
  _isChanged = _isChanged || !_values.empty();
  _values.clear();
}

std::string Preferences::ToText() const {
  std::string text = "{";
  for (const auto& [key, value] : _values) {
    text += text.size() > 1 ? ",\n" : "\n";
    text += Json(key).dump(-1, ' ', false, Json::error_handler_t::replace) + ": ";
    if (const int* number = std::get_if<int>(&value)) text += std::to_string(*number);
    if (const float* number = std::get_if<float>(&value)) text += ToJson(Finite(*number));
    if (const auto* words = std::get_if<std::string>(&value)) {
      text += Json(*words).dump(-1, ' ', false, Json::error_handler_t::replace);
    }
  }
  return text + "\n}\n";
}

bool Preferences::Flush() {
  if (!_isChanged || _file.empty()) return true;
  const fs::path fresh = With(_file, ".new");
  std::error_code error;
  fs::create_directories(_file.parent_path(), error);
  if (!WriteThrough(fresh, ToText())) {
    LogError("{} can't be written", fresh.string());
    return false;
  }
  fs::rename(_file, With(_file, ".old"), error);  // fails the first time: there is none yet
  fs::rename(fresh, _file, error);
  if (error) {
    LogError("{} can't be written: {}", _file.string(), error.message());
    return false;
  }
  SyncFolder(_file.parent_path());
  _isChanged = false;
  return true;
}

std::uint64_t Preferences::Checksum() const {
  std::uint64_t sum = 14695981039346656037ULL;
  for (const char letter : ToText()) sum = (sum ^ static_cast<unsigned char>(letter)) * 1099511628211ULL;
  return sum;
}

}  // namespace engine
