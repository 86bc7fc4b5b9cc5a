#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "core/SavedRecord.h"

/// Values that are each bound to one preference and read once, when they are created. Simple ones are written on each
/// change, lists and records by `Save`.
namespace game {

class PrefsBool {
 public:
  PrefsBool(std::string name, bool defaultValue);
  bool Value() const { return _value; }
  void SetValue(bool value);
  void Save() const;

 private:
  std::string _name;
  bool _value;
};

/// Unlike the other types in this file, never marked for the cloud save.
class PrefsFloat {
 public:
  PrefsFloat(std::string name, float defaultValue);
  float Value() const { return _value; }
  void SetValue(float value);
  void Save() const;

 private:
  std::string _name;
  float _value;
};

class PrefsInt {
 public:
  PrefsInt(std::string name, int defaultValue);
  int Value() const { return _value; }
  void SetValue(int value);
  void Save() const;

 private:
  std::string _name;
  int _value;
};

class PrefsString {
 public:
  PrefsString(std::string name, const std::string& defaultValue);
  virtual ~PrefsString() = default;
  const std::string& Value() const { return _value; }
  void SetValue(std::string value);
  virtual void Save();

 protected:
  std::string _name;
  std::string _value;
};

/// Strings in one preference, joined with commas: a string that contains a comma is read back as two, an empty list as
/// one empty string.
class PrefsStringList {
 public:
  PrefsStringList(std::string name, const std::vector<std::string>& defaultValue);

  bool Autosave = false;  // write after each change

  int Count() const { return static_cast<int>(_value.size()); }
  const std::string& operator[](int index) const { return _value.at(index); }
  bool Contains(const std::string& item) const;

  void Set(int index, std::string item);
  void Add(std::string item);
  void AddRange(const std::vector<std::string>& items);
  bool Remove(const std::string& item);
  void RemoveAt(int index) { RemoveRange(index, 1); }
  int RemoveAll(const std::function<bool(const std::string&)>& predicate);
  void RemoveRange(int index, int count);
  void Save() const;

 private:
  void Changed() const;

  std::string _name;
  std::vector<std::string> _value;
};

/// A record stored as JSON. Callers change the record in place and then call `Save`. If the text can't be read in full,
/// a copy is kept under a backup key, and defaults fill in what is missing.
template <class T>
class PrefsJson : public PrefsString {
 public:
  PrefsJson(std::string name, std::shared_ptr<T> defaultValue) : PrefsString(std::move(name), ""), _obj(defaultValue) {
    const auto read = defaultValue ? std::make_shared<T>(*defaultValue) : std::make_shared<T>();
    if (ReadSavedRecord(_name, _value, *read)) _obj = read;
  }
  const std::shared_ptr<T>& Value() const { return _obj; }
  void Save() override {
    _value = engine::ToJson(*_obj);
    PrefsString::Save();
  }

 private:
  std::shared_ptr<T> _obj;
};

}  // namespace game
