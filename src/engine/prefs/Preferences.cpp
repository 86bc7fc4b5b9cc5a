#include "engine/prefs/Preferences.h"

#include <fstream>
#include <iterator>
#include <nlohmann/json.hpp>

#include "engine/base/AtomicFile.h"
#include "engine/base/Checksum.h"
#include "engine/base/Log.h"
#include "engine/data/Records.h"

namespace engine {

namespace {

namespace fs = std::filesystem;

fs::path Beside(const fs::path& file, const std::string& ending) { return file.string() + ending; }

bool Exists(const fs::path& file) {
  std::error_code unreadable;
  return fs::exists(file, unreadable);
}

/// Moves a file that can't be read to a name of its own, so that nothing is lost for good.
void PutAside(const fs::path& file) {
  fs::path aside = Beside(file, ".broken");
  for (int i = 2; Exists(aside); ++i) aside = Beside(file, ".broken" + std::to_string(i));
  std::error_code error;
  fs::rename(file, aside, error);
  if (error) return LogError("{} can't be put aside: {}", file.string(), error.message());
  LogError("{} can't be read; it is kept as {}", file.string(), aside.string());
}

/// The file that is about to be replaced stays as the last good copy.
void KeepCopy(const fs::path& file) {
  if (!Exists(file)) return;
  const fs::path copy = Beside(file, ".last");
  std::error_code error;
  fs::remove(copy, error);
  fs::create_hard_link(file, copy, error);
  if (error) fs::copy_file(file, copy, fs::copy_options::overwrite_existing, error);
}

}  // namespace

Preferences::Preferences(fs::path file) : _file(std::move(file)) {
  if (_file.empty() || Read(_file)) return;
  const bool isBroken = Exists(_file);
  if (isBroken) PutAside(_file);
  const fs::path copy = Beside(_file, ".last");
  if (Read(copy)) {
    LogWarning("Preferences are read from the last good copy, {}", copy.string());
  } else if (Exists(copy)) {
    PutAside(copy);
  }
  _isChanged = isBroken;
}

bool Preferences::Read(const fs::path& file) {
  std::ifstream stream(file, std::ios::binary);
  const Json json = Json::parse(std::string(std::istreambuf_iterator<char>(stream), {}), nullptr, false);
  if (!json.is_object()) return false;
  for (const auto& [key, value] : json.items()) {
    if (value.is_number_integer()) {
      _values[key] = value.get<int>();
    } else if (value.is_number()) {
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

bool Preferences::Flush() {
  if (!_isChanged || _file.empty()) return true;
  std::string text = "{";
  for (const auto& [key, value] : _values) {
    text += text.size() > 1 ? ",\n" : "\n";
    text += ToJson(key) + ": " + std::visit([](const auto& held) { return ToJson(held); }, value);
  }
  text += "\n}\n";
  try {
    if (_file.has_parent_path()) fs::create_directories(_file.parent_path());
    KeepCopy(_file);
    WriteFileAtomically(_file, text);
  } catch (const std::exception& error) {
    // Saving is tried again every few seconds: one line tells enough.
    if (!std::exchange(_hasFailed, true)) LogError("Preferences can't be written: {}", error.what());
    return false;
  }
  _isChanged = _hasFailed = false;
  return true;
}

std::uint64_t Preferences::Checksum() const {
  engine::Checksum sum;
  for (const auto& [key, value] : _values) {
    sum.Add(key);
    sum.Add(std::visit([](const auto& held) { return ToJson(held); }, value));
  }
  return sum.Value();
}

}  // namespace engine
