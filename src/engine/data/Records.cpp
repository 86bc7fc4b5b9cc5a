/*
 * Reads JSON into objects and writes objects as JSON text, led by ValueType and FieldTable rather
 * than by code for each class. ReadValue hands a value to ReadKnown, whose readers for lists,
 * maps, pointers, kinds and records come back to ReadValue for their parts; WriteValue recurses in
 * the same way. One ReadLog goes along: its place follows the recursion, and it gathers errors,
 * references and asset keys. Its `isContent` decides how strict reading is: content must have the
 * exact types and known fields, while saved records are converted where possible.
 */
#include "engine/data/Records.h"

#include <fmt/core.h>

#include <algorithm>
#include <cmath>
#include <nlohmann/json.hpp>
#include <utility>

#include "engine/App.h"
#include "engine/data/Palette.h"
#include "engine/data/ParseNumber.h"
#include "engine/data/Suggest.h"

namespace engine {

namespace {

/// Adds a name to the log's place while the value of that name is read.
class Below {
 public:
  Below(ReadLog& log, std::string_view name) : _log(log), _length(log.place.size()) {
    log.place.append("/").append(name);
  }
  // This also runs when a reader throws, so by the time ReadValue catches the exception, the place
  // is that of its own value again.
  ~Below() { _log.place.resize(_length); }

 private:
  ReadLog& _log;
  std::size_t _length;
};

/// A number; outside of content also one that was written as text.
std::optional<double> NumberOf(const Json& json, const ReadLog& log) {
  if (json.is_number()) return json.get<double>();
  if (log.isContent) return std::nullopt;
  // A saved true counts as 1, so a member that was once a bool can be read as a number.
  if (json.is_boolean()) return json.get<bool>() ? 1 : 0;
  return json.is_string() ? ParseNumber<double>(json.get_ref<const std::string&>()) : std::nullopt;
}

/// False for a number that is too large: it would come out as a different one.
template <class Whole>
bool ReadWhole(const Json& json, void* value, const ReadLog& log) {
  std::int64_t whole = 0;
  // Whole numbers don't pass through double, which can't hold each of them above 2^53. Unsigned is
  // asked first because is_number_integer() is true for both.
  if (json.is_number_unsigned()) {
    const auto number = json.get<std::uint64_t>();
    if (!std::in_range<std::int64_t>(number)) return false;
    whole = static_cast<std::int64_t>(number);
  } else if (json.is_number_integer()) {
    whole = json.get<std::int64_t>();
  } else {
    const auto number = NumberOf(json, log);
    // Up to 9e15, just below 2^53, a double holds whole numbers exactly. The negated comparison
    // also refuses NaN. 2.0 is accepted everywhere; 2.5 is an error in content and becomes 2 in a
    // saved record.
    if (!number || !(std::abs(*number) <= 9e15) || (log.isContent && std::trunc(*number) != *number)) return false;
    whole = static_cast<std::int64_t>(*number);
  }
  // 3000000000 fits into 64 bits but not into an int, and is refused there instead of wrapping
  // around.
  if (!std::in_range<Whole>(whole)) return false;
  *static_cast<Whole*>(value) = static_cast<Whole>(whole);
  return true;
}

template <class Number>
bool ReadNumber(const Json& json, void* value, const ReadLog& log) {
  const auto number = NumberOf(json, log);
  // The test comes after the conversion to the member's type: 1e300 is finite as a double, but not
  // as a float.
  if (!number || !std::isfinite(static_cast<Number>(*number))) return false;
  *static_cast<Number*>(value) = static_cast<Number>(*number);
  return true;
}

std::optional<bool> BoolOf(const Json& json, const ReadLog& log) {
  if (json.is_boolean()) return json.get<bool>();
  if (log.isContent) return std::nullopt;
  if (json == "true" || json == "True") return true;
  if (json == "false" || json == "False") return false;
  // Other texts are tried as numbers: "0" is false and "2" is true, while "yes" gives none.
  const auto number = NumberOf(json, log);
  return number ? std::optional(*number != 0) : std::nullopt;
}

/// The offset from universal time that is written behind dates: they are local, and must mean the same moment wherever
/// they are read.
TimeSpan Offset() { return App::Exists() ? App::Get().clock.offset : TimeSpan(); }

std::optional<Date> DateOf(const Json& json) {
  return json.is_string() ? Date::Parse(json.get_ref<const std::string&>(), Offset()) : std::nullopt;
}

/// Changes the value only if something was read.
template <class T>
bool Put(const std::optional<T>& read, void* value) {
  if (read) *static_cast<T*>(value) = *read;
  return read.has_value();
}

bool ReadText(const Json& json, void* value, const ReadLog& log) {
  auto& text = *static_cast<std::string*>(value);
  if (json.is_string()) {
    text = json.get<std::string>();
  } else if (!log.isContent && json.is_primitive()) {
    // A saved 5 becomes "5" and true becomes "true". Texts are handled above, because dump() would
    // put quotes around them.
    text = json.dump();
  } else {
    return false;
  }
  return true;
}

/// [1, 2, 3], or {"x": 1, "y": 2, "z": 3} as other programs write it.
template <int count>
bool ReadNumbers(const Json& json, float* numbers) {
  // `numbers` points to the first of `count` floats that lie one after the other, as from &vec.x.
  // An object may have further fields, but an array must have exactly `count` elements.
  if (json.is_object()) {
    for (int i = 0; i < count; ++i) {
      const auto part = json.find(std::string(1, "xyzw"[i]));
      if (part == json.end() || !part->is_number()) return false;
      numbers[i] = part->get<float>();
    }
    return true;
  }
  if (!json.is_array() || json.size() != count) return false;
  for (int i = 0; i < count; ++i) {
    if (!json[i].is_number()) return false;
    numbers[i] = json[i].get<float>();
  }
  return true;
}

/// Angles, or a quaternion {"x", "y", "z", "w"} as other programs write it.
bool ReadRotation(const Json& json, void* value) {
  auto& turn = *static_cast<quat*>(value);
  // An object needs all four parts to be a quaternion. One with just x, y and z fails here and is
  // read below as angles.
  if (vec4 parts; json.is_object() && ReadNumbers<4>(json, &parts.x)) {
    turn = quat(parts.w, parts.x, parts.y, parts.z);
    return true;
  }
  vec3 angles;
  if (!ReadNumbers<3>(json, &angles.x)) return false;
  turn = FromEuler(angles);
  return true;
}

bool ReadEnum(const Json& json, const ValueType& type, void* value, ReadLog& log) {
  // Enumerations are handled as int; a static_assert in their ValueTypeOf makes sure that the
  // sizes agree.
  auto& number = *static_cast<int*>(value);
  if (json.is_string()) {
    const auto& name = json.get_ref<const std::string&>();
    if (const auto found = type.names->Find(name)) {
      number = *found;
      return true;
    }
    if (log.isContent) {
      std::vector<std::string_view> known;
      for (const EnumEntry& entry : type.names->Entries()) known.push_back(entry.name);
      log.Error(fmt::format("\"{}\" is no {}{}", name, type.name, Suggest(name, known)));
      return true;  // the error is in the log already
    }
  }
  // Saved records hold enumeration values as numbers, as WriteValue writes them. In content a
  // number is refused, and ReadValue reports it.
  return !log.isContent && ReadWhole<int>(json, value, log);
}

bool ReadList(const Json& json, const ValueType& type, void* value, ReadLog& log) {
  if (!json.is_array()) return false;
  const ValueType& element = *type.element();
  // The list in the document replaces the one that was there; nothing is merged.
  type.container.clear(value);
  type.container.reserve(value, json.size());
  // All elements are added before the first is read, and must not move afterwards: Refs in them are resolved later, at
  // the address noted while reading.
  for (std::size_t i = 0; i < json.size(); ++i) type.container.add(value, nullptr);
  for (std::size_t i = 0; i < json.size(); ++i) {
    Below below(log, std::to_string(i));
    void* item = type.container.at(value, i);
    ReadValue(json[i], element, item, log);
    // A null in a saved list of objects would become an empty pointer, which nobody expects.
    const bool isHole = !log.isContent && element.kind == ValueKind::Pointer && !element.container.count(item);
    // ReadPointer also empties an element that it couldn't read. Such an entry becomes a default
    // object too, and those after it keep their index.
    if (isHole) element.container.add(item, nullptr);
  }
  return true;
}

bool ReadMap(const Json& json, const ValueType& type, void* value, ReadLog& log) {
  if (!json.is_object()) return false;
  const ValueType& keyType = *type.key();
  type.container.clear(value);
  type.container.reserve(value, json.size());
  std::vector<std::pair<std::string_view, const Json*>> entries;  // as in ReadList: all are added first
  for (const auto& [name, item] : json.items()) {
    Below below(log, name);
    std::string textKey;
    int numberKey = 0;
    // A key is read into a string or an int, so a map's key type must be text, int or an
    // enumeration.
    const bool isText = keyType.kind == ValueKind::Text;
    // The name is wrapped as JSON so that keys use the same readers as values: an enumeration
    // value is found by its name, and "12" in a saved record becomes 12. If that fails, the entry
    // is left out.
    if (!ReadValue(Json(name), keyType, isText ? static_cast<void*>(&textKey) : &numberKey, log)) continue;
    type.container.add(value, isText ? static_cast<const void*>(&textKey) : &numberKey);
    // Two names can mean the same key, such as "1" and "+1" in a saved record. The map doesn't
    // grow for the second, which is skipped, so that entries[i] still belongs to the map's entry
    // i.
    if (type.container.count(value) > entries.size()) entries.emplace_back(name, &item);
  }
  for (std::size_t i = 0; i < entries.size(); ++i) {
    Below below(log, entries[i].first);
    ReadValue(*entries[i].second, *type.element(), type.container.at(value, i), log);
  }
  return true;
}

void ReadPointer(const Json& json, const ValueType& type, void* value, ReadLog& log) {
  // The pointer gets a new object first, so fields that the document leaves out have the defaults
  // of the class, not the values of the previous object.
  const bool isRead = ReadValue(json, *type.element(), type.container.add(value, nullptr), log);
  // A saved record ends up with an empty pointer rather than a half-read object; in content the
  // new object stays and the log has the error.
  if (!isRead && !log.isContent) type.container.clear(value);
}

bool ReadKind(const Json& json, const ValueType& type, void* value, ReadLog& log) {
  if (!json.is_object()) return false;
  const std::string name = json.value("kind", "");
  for (const KindTable::Kind& kind : type.kinds()->kinds) {
    if (kind.name != name) continue;
    // "kind" is no field of the class, and in content ReadFields would report it as unknown, so it
    // is taken out of a copy.
    Json rest = json;
    rest.erase("kind");
    // create() replaces the object in the smart pointer and returns the new one as its own class,
    // which is the type that the field addresses of that class expect.
    return ReadFields(rest, *kind.fields(), kind.create(value), log);
  }
  // The pointer keeps what it held. True is returned because the error is in the log already and
  // ReadValue would add a second one.
  log.Error(fmt::format("unknown kind \"{}\"", name));
  return true;
}

Color ReadColor(const std::string& text) {
  if (text.starts_with('#')) return Color::FromHex(text);
  if (const auto color = FindPaletteColor(text)) return *color;
  // ReadValue catches this and logs the text at the place of the colour.
  throw std::invalid_argument(fmt::format("the palette has no colour \"{}\"", text));
}

// False means that the JSON has the wrong form, for which ReadValue logs "... expected". A reader
// that has logged its own error returns true.
bool ReadKnown(const Json& json, const ValueType& type, void* value, ReadLog& log) {
  switch (type.kind) {
    case ValueKind::Bool: return Put(BoolOf(json, log), value);
    case ValueKind::Int: return ReadWhole<int>(json, value, log);
    case ValueKind::Long: return ReadWhole<std::int64_t>(json, value, log);
    case ValueKind::Float: return ReadNumber<float>(json, value, log);
    case ValueKind::Double: return ReadNumber<double>(json, value, log);
    case ValueKind::Text: return ReadText(json, value, log);
    case ValueKind::Vector2: return ReadNumbers<2>(json, &static_cast<vec2*>(value)->x);
    case ValueKind::Vector3: return ReadNumbers<3>(json, &static_cast<vec3*>(value)->x);
    case ValueKind::Rotation: return ReadRotation(json, value);
    case ValueKind::Color:
      if (!json.is_string()) return false;
      *static_cast<Color*>(value) = ReadColor(json.get_ref<const std::string&>());
      return true;
    case ValueKind::Date: return Put(DateOf(json), value);
    case ValueKind::Enum: return ReadEnum(json, type, value, log);
    case ValueKind::Record: return ReadFields(json, *type.fields(), value, log);
    case ValueKind::List: return ReadList(json, type, value, log);
    case ValueKind::Map: return ReadMap(json, type, value, log);
    case ValueKind::Pointer: ReadPointer(json, type, value, log); return true;  // it reports its own errors
    case ValueKind::Kinds: return ReadKind(json, type, value, log);
    case ValueKind::NodeRef:
    case ValueKind::ComponentRef:
      if (!json.is_string()) return false;
      // Only the path and the address of the Ref are noted. The object that holds the Ref must
      // stay where it is until the path has been resolved.
      log.refs.push_back({&type, value, json.get<std::string>(), log.place});
      return true;
    case ValueKind::Asset:
      if (!json.is_string()) return false;
      type.setKey(value, json.get<std::string>());
      if (json != "") log.keys.push_back({type.folder, json.get<std::string>(), log.place});
      return true;
    case ValueKind::Custom: type.read(value, json, log); return true;
  }
  return false;
}

// Follows the JSON rather than the type, so one folder serves for a text, a list or a map: ["oak",
// "elm"] notes two keys, at places ending in "/0" and "/1". Of a map, only the values are noted,
// not the names.
void NoteKeys(const Json& json, std::string_view folder, ReadLog& log) {
  if (json.is_string() && json != "") log.keys.push_back({folder, json.get<std::string>(), log.place});
  if (!json.is_structured()) return;
  for (const auto& [name, item] : json.items()) {
    Below below(log, name);
    NoteKeys(item, folder, log);
  }
}

void WriteText(std::string_view text, std::string& out) {
  // Printable ASCII is written directly, as only quotes and backslashes need escaping there.
  // Control characters and all bytes beyond ASCII go through the library, which also checks the
  // UTF-8.
  if (!std::ranges::all_of(text, [](char letter) { return letter >= ' ' && letter <= '~'; })) {
    // A stray byte in one text must not keep the whole game from being saved.
    out += Json(text).dump(-1, ' ', false, Json::error_handler_t::replace);
    return;
  }
  out += '"';
  for (const char letter : text) {
    if (letter == '"' || letter == '\\') out += '\\';
    out += letter;
  }
  out += '"';
}

/// JSON can't express infinity or NaN.
template <class Number>
Number Finite(Number number) {
  return std::isfinite(number) ? number : 0;
}

template <class Number>
void WriteNumber(Number number, std::string& out) {
  // fmt writes the shortest text that reads back as the same number, whatever the locale.
  const std::string text = fmt::format("{}", Finite(number));
  out += text;
  // 3 is written as "3.0", so that it is still a floating-point number for a parser; "1e+20" is
  // one already.
  if (text.find_first_of(".e") == std::string::npos) out += ".0";
}

template <int count>
void WriteNumbers(const float* numbers, std::string& out) {
  for (int i = 0; i < count; ++i) out += fmt::format("{}{}", i == 0 ? '[' : ',', Finite(numbers[i]));
  out += ']';
}

/// Writes the key of a map: a text, a whole number, or the name of an enumeration value where it has one.
void WriteKey(const ValueType& type, const void* key, std::string& out) {
  if (type.kind == ValueKind::Text) return WriteText(*static_cast<const std::string*>(key), out);
  const int number = *static_cast<const int*>(key);
  const std::string_view name = type.kind == ValueKind::Enum ? type.names->NameOf(number) : "";
  // Names in JSON must be text, so even a number is quoted. Unlike keys, enumeration values are
  // written as plain numbers by WriteValue; ReadEnum takes both back from a saved record.
  WriteText(name.empty() ? std::to_string(number) : std::string(name), out);
}

void WriteList(const ValueType& type, void* list, std::string& out) {
  out += '[';
  for (std::size_t i = 0; i < type.container.count(list); ++i) {
    if (i) out += ',';
    WriteValue(*type.element(), type.container.at(list, i), out);
  }
  out += ']';
}

void WriteMap(const ValueType& type, void* map, std::string& out) {
  out += '{';
  for (std::size_t i = 0; i < type.container.count(map); ++i) {
    if (i) out += ',';
    WriteKey(*type.key(), type.container.keyAt(map, i), out);
    out += ':';
    WriteValue(*type.element(), type.container.at(map, i), out);
  }
  out += '}';
}

void WriteFields(const FieldTable& fields, void* object, std::string& out, std::string_view kind = {}) {
  out += '{';
  const char* comma = "";
  if (!kind.empty()) {
    out += "\"kind\":";
    WriteText(kind, out);
    comma = ",";
  }
  // Each value must be written before the next field is visited: a field from AddWritten gives the
  // address of a buffer, not of a member. These fields are written like the others, and ReadField
  // skips them.
  fields.ForEach(object, [&](const Field& field, void* value) {
    out += comma;
    comma = ",";
    WriteText(field.name, out);
    out += ':';
    WriteValue(*field.type, value, out);
  });
  out += '}';
}

void WriteKind(const ValueType& type, void* pointer, std::string& out) {
  for (const KindTable::Kind& kind : type.kinds()->kinds) {
    // as() also succeeds for an object of a derived class, and the first match wins. A derived
    // kind must therefore be registered before its base, or it is written under the name of the
    // base.
    if (void* object = kind.as(pointer)) return WriteFields(*kind.fields(), object, out, kind.name);
  }
  // Written for an empty pointer and for an object whose class isn't registered; reading it back
  // empties the pointer.
  out += "null";
}

}  // namespace

void KindTable::Add(const Kind& kind) {
  if (!std::ranges::count(kinds, kind.name, &Kind::name)) kinds.push_back(kind);
}

void FieldTable::Add(std::string_view name, const ValueType* type, void* (*address)(void* object)) {
  fields.push_back({name, type, address});
}

const Field* FieldTable::Find(std::string_view name, void* object, void*& address) const {
  // The class's own fields are searched before those of its bases, so a field hides one of the
  // same name in a base. `address` is set only if a field is found.
  for (const Field& field : fields) {
    if (field.name != name) continue;
    address = field.address(object);
    return &field;
  }
  for (const Base& base : bases) {
    // up() turns the object's address into that of its base part, which may lie elsewhere in the
    // object.
    if (const Field* field = base.table->Find(name, base.up(object), address)) return field;
  }
  return nullptr;
}

// Whenever this returns false, an error has been logged. True doesn't mean that there was none:
// parts inside the value may have failed and logged their own.
bool ReadValue(const Json& json, const ValueType& type, void* value, ReadLog& log) {
  if (json.is_null() && !log.isContent) {
    // Null empties a list, map or pointer of a saved record; a value without `clear`, such as a
    // number, stays as it was. In content, null goes to the reader of its type like other JSON.
    if (type.container.clear) type.container.clear(value);
    return true;
  }
  try {
    if (ReadKnown(json, type, value, log)) return true;
    log.Error(fmt::format("{} expected", type.name));
  } catch (const std::exception& error) {
    // An exception ends only the innermost value being read; its neighbours are still read, so one
    // pass can gather many errors.
    log.Error(error.what());
  }
  return false;
}

void ReadField(std::string_view name, const Json& json, const FieldTable& fields, void* object, ReadLog& log) {
  void* address = nullptr;
  const Field* field = fields.Find(name, object, address);
  Below below(log, name);
  // A written-only field is passed over without a word, also in content. An unknown one is an
  // error in content but ignored in a saved record, which may thus hold fields that the class no
  // longer has.
  if (field && !field->isWrittenOnly) {
    ReadValue(json, *field->type, address, log);
    if (!field->folder.empty()) NoteKeys(json, field->folder, log);
  } else if (!field && log.isContent) {
    std::vector<std::string_view> known;
    fields.ForEach(object, [&](const Field& other, void*) { known.push_back(other.name); });
    log.Error("unknown field" + Suggest(name, known));
  }
}

// Fields that the JSON doesn't mention keep their values. The result tells only whether the JSON
// was an object; errors in single fields are in the log.
bool ReadFields(const Json& json, const FieldTable& fields, void* object, ReadLog& log) {
  if (!json.is_object()) return false;
  for (const auto& [name, item] : json.items()) ReadField(name, item, fields, object, log);
  if (log.isContent) {
    fields.ForEach(object, [&](const Field& field, void*) {
      if (field.isRequired && !json.contains(field.name)) log.Error(fmt::format("\"{}\" is missing", field.name));
    });
  }
  return true;
}

void WriteValue(const ValueType& type, const void* constValue, std::string& out) {
  void* value = const_cast<void*>(constValue);  // reading uses the same accessors, which take no pointers to const
  switch (type.kind) {
    case ValueKind::Bool: out += *static_cast<bool*>(value) ? "true" : "false"; break;
    case ValueKind::Int:
    case ValueKind::Enum: out += std::to_string(*static_cast<int*>(value)); break;
    case ValueKind::Long: out += std::to_string(*static_cast<std::int64_t*>(value)); break;
    case ValueKind::Float: WriteNumber(*static_cast<float*>(value), out); break;
    case ValueKind::Double: WriteNumber(*static_cast<double*>(value), out); break;
    case ValueKind::Text: WriteText(*static_cast<std::string*>(value), out); break;
    case ValueKind::Vector2: WriteNumbers<2>(&static_cast<vec2*>(value)->x, out); break;
    case ValueKind::Vector3: WriteNumbers<3>(&static_cast<vec3*>(value)->x, out); break;
    case ValueKind::Rotation: {
      // Angles are written as a list of three, the form that ReadRotation takes for angles and not
      // for a quaternion.
      const vec3 angles = ToEuler(*static_cast<quat*>(value));
      WriteNumbers<3>(&angles.x, out);
      break;
    }
    case ValueKind::Color: WriteText(static_cast<Color*>(value)->ToHex(), out); break;
    // DateOf reads with the same Offset().
    case ValueKind::Date: WriteText(static_cast<Date*>(value)->ToText(Offset()), out); break;
    case ValueKind::Record: WriteFields(*type.fields(), value, out); break;
    case ValueKind::List: WriteList(type, value, out); break;
    case ValueKind::Map: WriteMap(type, value, out); break;
    case ValueKind::Pointer:
      // A pointer leaves no trace in the JSON: an optional holding 5 is written as 5. The count
      // must be asked first, since an empty optional has no value to give an address of.
      if (type.container.count(value)) return WriteValue(*type.element(), type.container.at(value, 0), out);
      out += "null";
      break;
    case ValueKind::Kinds: WriteKind(type, value, out); break;
    case ValueKind::NodeRef:
    // Reading this null back leaves the Ref alone, as its type has no `clear`.
    case ValueKind::ComponentRef: out += "null"; break;  // belongs to content, never to a saved record
    case ValueKind::Asset: WriteText(type.getKey(value), out); break;
    case ValueKind::Custom: type.write(value, out); break;
  }
}

// Counts open brackets without parsing. The readers here call themselves for each level, so the
// depth of a text decides how much stack they use. 64 levels pass; the 65th open bracket ends the
// loop and gives true.
bool IsNestedTooDeeply(std::string_view json) {
  constexpr int kDeepest = 64;
  int depth = 0;
  bool isText = false;
  for (std::size_t i = 0; i < json.size() && depth <= kDeepest; ++i) {
    // Inside a text, the letter after a backslash is skipped, so that \" doesn't end the text.
    // Brackets inside texts don't count.
    if (isText && json[i] == '\\') {
      ++i;
    } else if (json[i] == '"') {
      isText = !isText;
    } else if (!isText) {
      // An opening bracket adds 1, a closing one takes 1 away, and other letters give 0 - 0.
      depth += (json[i] == '[' || json[i] == '{') - (json[i] == ']' || json[i] == '}');
    }
  }
  return depth > kDeepest;
}

// Gives the index of the letter at which the parser gives up, or the length of the text if it is
// valid JSON.
std::size_t FindBreak(std::string_view text) {
  struct Finder : nlohmann::detail::json_sax_acceptor<Json> {
    std::size_t place;
    bool parse_error(std::size_t lettersRead, const std::string&, const nlohmann::detail::exception&) {
      // The count includes the letter that broke the text: in [1,] the parser stops after 4
      // letters, so the place is 3, the closing bracket.
      place = lettersRead - 1;
      return false;
    }
  } finder;
  finder.place = text.size();
  Json::sax_parse(text, &finder);
  return finder.place;
}

Json ParseJsonText(std::string_view text) {
  // The depth is checked before parsing, so a text that fails here never becomes a tree. Unlike
  // content files, these texts may not contain comments.
  if (IsNestedTooDeeply(text)) throw std::runtime_error("it is nested too deeply");
  return Json::parse(text);
}

// Tolerant: errors inside the value are added to `problems`, and the result can still be true with
// the rest read. It is false if the text can't be parsed or the outermost value has the wrong
// form.
bool FromSavedText(std::string_view text, const ValueType& type, void* value, std::vector<std::string>& problems) {
  try {
    const Json json = ParseJsonText(text);
    ReadLog log(false);
    const bool isRead = ReadValue(json, type, value, log);
    for (const auto& error : log.errors) problems.push_back(error.place + ": " + error.text);
    return isRead;
  } catch (const std::exception& error) {
    problems.emplace_back(error.what());
    return false;
  }
}

// Converts types as for saved records, but a single logged error is enough to throw. Only the
// first one is named, and `value` may be partly filled by then.
void ReadOrThrow(const Json& json, const ValueType& type, void* value) {
  ReadLog log(false);
  if (ReadValue(json, type, value, log) && log.errors.empty()) return;
  throw std::runtime_error(log.errors.empty() ? "unreadable" : log.errors[0].place + ": " + log.errors[0].text);
}

// ReadOrThrow for callers that want no exception; `problem` may be null and is set only on
// failure.
bool FromJsonText(std::string_view text, const ValueType& type, void* value, std::string* problem) {
  try {
    ReadOrThrow(ParseJsonText(text), type, value);
    return true;
  } catch (const std::exception& error) {
    if (problem) *problem = error.what();
    return false;
  }
}

// Copies just the described fields, those of the bases first; other members of `to` stay as they
// are. A shared_ptr is copied as a pointer, so both objects then share what it points to.
void CopyFields(const FieldTable& fields, void* to, const void* from) {
  for (const FieldTable::Base& base : fields.bases) {
    CopyFields(*base.table, base.up(to), base.up(const_cast<void*>(from)));
  }
  for (const Field& field : fields.fields) {
    // Types that can't be copied, such as unique_ptr, have no `assign` and are left out. For a
    // written-only field both addresses are the same buffer, so nothing in `to` changes.
    if (field.type->assign) field.type->assign(field.address(to), field.address(const_cast<void*>(from)));
  }
}

}  // namespace engine
