/*
 * Each value is read from the engine's preferences in its constructor and served from memory after
 * that, so a later write to the same key by other code goes unnoticed. Setters of the simple types
 * drop equal values, then store the new one and call `Save`, which writes the local preferences
 * and, except for floats, hands the value to the cloud save. The list has no such check: its
 * changing methods all end in `Changed`, which saves only with `Autosave`.
 */
#include "core/PrefsValues.h"

#include <algorithm>

#include "core/CloudPlayerPrefs.h"
#include "engine/App.h"
#include "engine/prefs/Preferences.h"

namespace game {

namespace {

engine::Preferences& Store() { return engine::App::Get().preferences; }

// The comma goes before every item but the first, which is recognised by its address, so equal
// strings don't confuse it.
std::string Join(const std::vector<std::string>& items) {
  std::string text;
  for (const std::string& item : items) text += (&item == items.data() ? "" : ",") + item;
  return text;
}

// Gives one item more than there are commas: "a,,b" becomes "a", "" and "b". The result is never
// empty.
std::vector<std::string> Split(const std::string& text) {
  std::vector<std::string> items;
  std::size_t start = 0;
  for (auto comma = text.find(','); comma != std::string::npos; comma = text.find(',', start)) {
    items.push_back(text.substr(start, comma - start));
    start = comma + 1;
  }
  items.push_back(text.substr(start));
  return items;
}

}  // namespace

// Stored as a number, where anything above 0 is true. `_name` is declared before `_value` and so
// is already filled when the lookup uses it; the parameter has been moved from by then.
PrefsBool::PrefsBool(std::string name, bool defaultValue)
    : _name(std::move(name)), _value(Store().GetInt(_name, defaultValue) > 0) {}

void PrefsBool::SetValue(bool value) {
  if (value == _value) return;
  _value = value;
  Save();
}

void PrefsBool::Save() const {
  Store().SetInt(_name, _value);
  CloudPlayerPrefs::SaveToCloud(_name, static_cast<int>(_value));
}

PrefsFloat::PrefsFloat(std::string name, float defaultValue)
    : _name(std::move(name)), _value(Store().GetFloat(_name, defaultValue)) {}

void PrefsFloat::SetValue(float value) {
  if (value == _value) return;
  _value = value;
  Save();
}

void PrefsFloat::Save() const { Store().SetFloat(_name, _value); }

PrefsInt::PrefsInt(std::string name, int defaultValue)
    : _name(std::move(name)), _value(Store().GetInt(_name, defaultValue)) {}

void PrefsInt::SetValue(int value) {
  if (value == _value) return;
  _value = value;
  Save();
}

void PrefsInt::Save() const {
  Store().SetInt(_name, _value);
  CloudPlayerPrefs::SaveToCloud(_name, _value);
}

PrefsString::PrefsString(std::string name, const std::string& defaultValue)
    : _name(std::move(name)), _value(Store().GetText(_name, defaultValue)) {}

void PrefsString::SetValue(std::string value) {
  if (value == _value) return;
  _value = std::move(value);
  Save();
}

// Virtual, so `SetValue` ends in the override of a derived class.
void PrefsString::Save() {
  Store().SetText(_name, _value);
  CloudPlayerPrefs::SaveToCloud(_name, _value);
}

// The default is joined and split like stored text, so its items obey the same rule about commas.
PrefsStringList::PrefsStringList(std::string name, const std::vector<std::string>& defaultValue)
    : _name(std::move(name)), _value(Split(Store().GetText(_name, Join(defaultValue)))) {}

bool PrefsStringList::Contains(const std::string& item) const {
  return std::ranges::find(_value, item) != _value.end();
}

// A bad index throws before anything is changed or saved.
void PrefsStringList::Set(int index, std::string item) {
  _value.at(index) = std::move(item);
  Changed();
}

void PrefsStringList::Add(std::string item) {
  _value.push_back(std::move(item));
  Changed();
}

void PrefsStringList::AddRange(const std::vector<std::string>& items) {
  _value.insert(_value.end(), items.begin(), items.end());
  Changed();
}

// Takes out only the first equal item. `Changed` runs even when nothing was found.
bool PrefsStringList::Remove(const std::string& item) {
  const auto found = std::ranges::find(_value, item);
  const bool isFound = found != _value.end();
  if (isFound) _value.erase(found);
  Changed();
  return isFound;
}

int PrefsStringList::RemoveAll(const std::function<bool(const std::string&)>& predicate) {
  const auto count = std::erase_if(_value, predicate);
  Changed();
  return static_cast<int>(count);
}

void PrefsStringList::RemoveRange(int index, int count) {
  // Checked first, because erasing outside the vector is undefined. With 5 items, index 3 and
  // count 2 pass, while count 3 throws.
  if (index < 0 || count < 0 || index + count > Count()) throw std::out_of_range("index or count is outside the list");
  _value.erase(_value.begin() + index, _value.begin() + index + count);
  Changed();
}

void PrefsStringList::Save() const {
  const std::string text = Join(_value);
  Store().SetText(_name, text);
  CloudPlayerPrefs::SaveToCloud(_name, text);
}

void PrefsStringList::Changed() const {
  if (Autosave) Save();
}

}  // namespace game
