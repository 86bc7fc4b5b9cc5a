/*
 * Parses content files and turns problems in them into messages with file and line. The parsed
 * tree keeps no line numbers, so a problem carries just a path such as "/rooms/3/price". When its
 * message is wanted, the file is read again and LineFinder rebuilds the same paths from the
 * parser's events, noting a line for each. The same scan finds fields written twice, which the
 * parsed tree no longer shows.
 */
#include "engine/data/Document.h"

#include <fmt/core.h>

#include <fstream>
#include <iterator>
#include <nlohmann/json.hpp>
#include <optional>
#include <set>
#include <unordered_map>

#include "engine/base/Log.h"
#include "engine/data/Records.h"

namespace engine {

namespace {

std::string ReadText(const std::filesystem::path& file) {
  std::ifstream stream(file, std::ios::binary);
  if (!stream) throw ContentError(fmt::format("{} is missing", file.string()));
  return {std::istreambuf_iterator<char>(stream), {}};
}

/// Walks a text and counts lines. The parser reads one character past a number, so the line is that of the last
/// character that is no white space.
struct CountingIterator {
  using iterator_category = std::input_iterator_tag;
  using value_type = char;
  using difference_type = std::ptrdiff_t;
  using pointer = const char*;
  using reference = const char&;

  // The parser works on copies of the iterator, so the counters live in the LineFinder and are
  // shared through pointers.
  const char* at;
  int* line;
  int* tokenLine;

  reference operator*() const { return *at; }
  CountingIterator& operator++() {
    if (*at == '\n') {
      ++*line;
    } else if (*at != ' ' && *at != '\t' && *at != '\r') {
      *tokenLine = *line;
    }
    ++at;
    return *this;
  }
  CountingIterator operator++(int) {
    CountingIterator old = *this;
    ++*this;
    return old;
  }
  bool operator==(const CountingIterator& other) const { return at == other.at; }
  bool operator!=(const CountingIterator& other) const { return at != other.at; }
};

/// Listens to the parser and notes on which line each value stands.
class LineFinder : public nlohmann::json_sax<Json> {
 public:
  int line = 1, tokenLine = 1;
  std::unordered_map<std::string, int> lines;
  std::vector<std::string> doubles;

  bool null() override { return Value(); }
  bool boolean(bool) override { return Value(); }
  bool number_integer(number_integer_t) override { return Value(); }
  bool number_unsigned(number_unsigned_t) override { return Value(); }
  bool number_float(number_float_t, const string_t&) override { return Value(); }
  bool string(string_t&) override { return Value(); }
  bool binary(binary_t&) override { return Value(); }
  bool start_object(std::size_t) override { return Open(false); }
  bool start_array(std::size_t) override { return Open(true); }
  bool end_object() override { return Close(); }
  bool end_array() override { return Close(); }
  bool parse_error(std::size_t, const std::string&, const nlohmann::detail::exception&) override { return false; }

  // The name is set first, as Place() builds the path from it. A repeated name overwrites the
  // line, so the last one counts.
  bool key(string_t& name) override {
    Level& level = _levels.back();
    level.name = name;
    if (!level.seen.insert(name).second) doubles.push_back(Place());
    lines[Place()] = tokenLine;
    return true;
  }

 private:
  struct Level {
    bool isArray = false;
    int index = 0;
    std::string name;
    std::set<std::string> seen;
  };

  std::string Place() const {
    std::string place;
    for (const Level& level : _levels) place += "/" + (level.isArray ? std::to_string(level.index) : level.name);
    return place;
  }
  // A value in an object already has its line from key(); array elements and the root have no key
  // and are noted here.
  void Note() {
    if (_levels.empty() || _levels.back().isArray) lines[Place()] = tokenLine;
  }
  bool Value() {
    Note();
    if (!_levels.empty()) ++_levels.back().index;
    return true;
  }
  bool Open(bool isArray) {
    // This must come before the new level is pushed, or the path would lead into the container
    // instead of to it.
    Note();
    _levels.push_back({isArray});
    return true;
  }
  bool Close() {
    _levels.pop_back();
    // A finished container counts as one element of its parent, so the index moves on only after
    // its contents.
    if (!_levels.empty()) ++_levels.back().index;
    return true;
  }

  std::vector<Level> _levels;
};

LineFinder Scan(const std::string& file) {
  const std::string text = ReadText(file);
  LineFinder finder;
  const CountingIterator begin{text.data(), &finder.line, &finder.tokenLine};
  const CountingIterator end{text.data() + text.size(), nullptr, nullptr};
  // The last two arguments demand that nothing follows the value and allow comments. A syntax
  // error just ends the scan, and what was noted so far is returned.
  Json::sax_parse(begin, end, &finder, nlohmann::detail::input_format_t::json, true, true);
  return finder;
}

/// The path from `in` to `value`, such as "/rooms/3/price"; none when `value` lies elsewhere.
std::optional<std::string> FindPlace(const Json& value, const Json& in) {
  // Addresses are compared, since equal values may stand in many places; `value` must therefore
  // point into this very tree, not into a copy.
  if (&value == &in) return "";
  if (!in.is_structured()) return std::nullopt;
  // For arrays, items() gives the index as name, so "/rooms/3" comes out without a case of its
  // own.
  for (const auto& [name, child] : in.items()) {
    if (const auto rest = FindPlace(value, child)) return "/" + name + *rest;
  }
  return std::nullopt;
}

}  // namespace

Document Document::Read(const std::filesystem::path& file) {
  const std::string text = ReadText(file);
  try {
    return {file.string(), std::make_shared<const Json>(Json::parse(text, nullptr, true, true))};
  } catch (const Json::parse_error& error) {
    const auto end = text.begin() + static_cast<std::ptrdiff_t>(std::min(error.byte, text.size()));
    const std::string_view what = error.what();
    // The library's message starts with its own error code and position; only the part from
    // "syntax error" on is kept.
    const std::size_t reason = what.find("syntax error");
    throw ContentError(fmt::format("{}:{}: {}", file.string(), 1 + std::count(text.begin(), end, '\n'),
                                   reason == std::string_view::npos ? what : what.substr(reason)));
  }
}

std::string ContentProblem::ToText() const {
  int line = 0;
  try {
    const LineFinder finder = Scan(file);
    // A value that came out of a parameter has no line of its own: take the line of whatever holds it.
    for (std::string holder = place;; holder.resize(holder.find_last_of('/'))) {
      // Without a line for "/rooms/3/price", "/rooms/3" is tried, then "/rooms", then "", which is
      // the root.
      const auto found = finder.lines.find(holder);
      if (found != finder.lines.end()) line = found->second;
      if (line || holder.empty()) break;
    }
  } catch (const std::exception&) {
  }
  // The line is still 0 if the file could no longer be read; the message then names the file
  // alone.
  const std::string where = line ? fmt::format("{}:{}", file, line) : file;
  return place.empty() ? fmt::format("{}: {}", where, text) : fmt::format("{}: {} ({})", where, text, place);
}

ContentProblem ContentPlace::Problem(std::string text, std::string_view below) const {
  return {document->file, FindPlace(*value, *document->json).value_or("").append(below), std::move(text)};
}

void ReadContentFile(const std::filesystem::path& file, const ValueType& type, void* into) {
  const Document document = Document::Read(file);
  ReadLog log(true);
  // The result can be ignored: whenever ReadValue fails, it has put an error in the log.
  ReadValue(*document.json, type, into, log);
  for (auto& error : log.errors) {
    LogError(ContentProblem{document.file, std::move(error.place), std::move(error.text)}.ToText());
  }
}

std::vector<ContentProblem> FindDoubleFields(const Document& document) {
  std::vector<ContentProblem> problems;
  // This reads the file itself, not `document.json`, so it throws a ContentError if the file has
  // gone since.
  for (std::string& place : Scan(document.file).doubles) {
    problems.push_back({document.file, std::move(place), "written twice in one object"});
  }
  return problems;
}

}  // namespace engine
