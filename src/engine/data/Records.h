#pragma once

#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/Fields.h"

/// Converts records to JSON text and back, using their field tables.
namespace engine {

/// What comes up while a document is read: errors, each with its place ("/rooms/3/price"), references to nodes, and
/// keys of other files.
class ReadLog {
 public:
  struct Entry {
    std::string place;
    std::string text;
  };
  /// A Ref field that names its target by path; resolved once the nodes exist.
  struct PendingRef {
    const ValueType* type;
    void* ref;
    std::string path;
    std::string place;
  };
  /// A value that names another file of content, or a text.
  struct UsedKey {
    std::string_view folder;
    std::string key;
    std::string place;
  };

  /// Content: unknown fields, wrong types and missing required fields are errors. Else (saved and remote documents):
  /// unknown fields are ignored, defaults are kept, numbers may be texts and texts numbers, null means "not there".
  explicit ReadLog(bool isContent) : isContent(isContent) {}

  const bool isContent;
  std::vector<Entry> errors;
  std::vector<PendingRef> refs;
  std::vector<UsedKey> keys;

  void Error(std::string text) { errors.push_back({place, std::move(text)}); }
  std::string place;
};

/// Overwrites `value` with what the document holds. False when it doesn't fit as a whole; parts that don't fit only add
/// errors to the log.
bool ReadValue(const Json& json, const ValueType& type, void* value, ReadLog& log);
bool ReadFields(const Json& json, const FieldTable& fields, void* object, ReadLog& log);
/// Reads one field of an object by its name; the log's place is that of the object.
void ReadField(std::string_view name, const Json& json, const FieldTable& fields, void* object, ReadLog& log);

/// Writes compact JSON: fields in order of declaration, enumerations as numbers (as names where they are map keys),
/// missing objects as null, floats as the shortest text that reads back the same and has a point or an exponent.
void WriteValue(const ValueType& type, const void* value, std::string& json);

template <class T>
std::string ToJson(const T& value) {
  std::string json;
  WriteValue(*TypeOfValue<T>(), &value, json);
  return json;
}

/// Whether it is nested more deeply than any document of ours: reading it could overflow the stack.
bool IsNestedTooDeeply(std::string_view json);
/// The index of the character that makes a text invalid JSON, or of the last one of a number or text that is wrong as a
/// whole; the length of a valid text.
std::size_t FindBreak(std::string_view text);
/// For all text that comes from outside; throws when it isn't JSON or is nested too deeply.
Json ParseJsonText(std::string_view text);

/// Reads a saved or remote document into `value`. False when it isn't JSON or any part of it doesn't fit; then `value`
/// may be half changed, so pass a fresh one. `problem` says what was wrong.
bool FromJsonText(std::string_view text, const ValueType& type, void* value, std::string* problem = nullptr);
template <class T>
bool FromJson(std::string_view text, T& value, std::string* problem = nullptr) {
  return FromJsonText(text, *TypeOfValue<T>(), &value, problem);
}

/// Reads a saved document field by field: a field that doesn't fit keeps its value, and `problems` names its place.
/// False when the text as a whole can't be read.
bool FromSavedText(std::string_view text, const ValueType& type, void* value, std::vector<std::string>& problems);
template <class T>
bool FromSaved(std::string_view text, T& value, std::vector<std::string>& problems) {
  return FromSavedText(text, *TypeOfValue<T>(), &value, problems);
}

/// For remote documents, which may hold anything: throws when any part of one doesn't fit.
void ReadOrThrow(const Json& json, const ValueType& type, void* value);
template <class T>
T ReadJson(const Json& json) {
  T value{};
  ReadOrThrow(json, *TypeOfValue<T>(), &value);
  return value;
}
template <class T>
T ParseJson(std::string_view text) {
  T value{};
  std::string problem;
  if (!FromJson(text, value, &problem)) throw std::runtime_error(problem);
  return value;
}

/// Copies the fields of one object to another of the same class.
void CopyFields(const FieldTable& fields, void* to, const void* from);

}  // namespace engine
