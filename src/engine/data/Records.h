#pragma once

#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/Fields.h"

/// Records to JSON text and back, through their field tables.
namespace engine {

/// What was wrong in a document, each with the place in it ("/rooms/3/price").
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
  /// A value that names another file of content.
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

/// Reads one value over what is there. False, with an entry in the log, when the document doesn't fit.
bool ReadValue(const Json& json, const ValueType& type, void* value, ReadLog& log);
bool ReadFields(const Json& json, const FieldTable& fields, void* object, ReadLog& log);
/// Reads one field of an object by its name; the log's place is that of the object.
void ReadField(std::string_view name, const Json& json, const FieldTable& fields, void* object, ReadLog& log);

/// Compact; fields in order of declaration, enumerations as numbers (as names where they are map keys), missing objects
/// as null, floats as the shortest text that reads back the same and never without a point.
void WriteValue(const ValueType& type, const void* value, std::string& json);

template <class T>
std::string ToJson(const T& value) {
  std::string json;
  WriteValue(*TypeOfValue<T>(), &value, json);
  return json;
}

/// Deeper than any document of ours: reading it could take more stack than there is.
bool IsNestedTooDeeply(std::string_view json);
/// The place of the letter that makes a text no document, or of the last digit of a number that is too large; its end
/// for one that is.
std::size_t FindBreak(std::string_view text);
/// For all that comes from outside; throws for what is no document.
Json ParseJsonText(std::string_view text);

/// Reads a saved or remote document over `value`. False when it isn't JSON or holds something else altogether; then
/// `value` may be half changed, so read into a fresh one. `problem` says what was wrong.
bool FromJsonText(std::string_view text, const ValueType& type, void* value, std::string* problem = nullptr);
template <class T>
bool FromJson(std::string_view text, T& value, std::string* problem = nullptr) {
  return FromJsonText(text, *TypeOfValue<T>(), &value, problem);
}

/// Reads a saved document field by field: one that doesn't fit keeps what was there, and `problems` names its place.
/// False when nothing of it could be read.
bool FromSavedText(std::string_view text, const ValueType& type, void* value, std::vector<std::string>& problems);
template <class T>
bool FromSaved(std::string_view text, T& value, std::vector<std::string>& problems) {
  return FromSavedText(text, *TypeOfValue<T>(), &value, problems);
}

/// The same for remote documents, which may hold anything: throws what was wrong.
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
