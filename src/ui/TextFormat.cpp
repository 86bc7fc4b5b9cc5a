/*
 * Fills numbered placeholders in texts, numbers unnumbered ones and replaces substrings.
 * FormatText reads the format once from left to right, so braces inside parameters are copied as
 * they are.
 */
#include "ui/TextFormat.h"

#include <charconv>

namespace game {

std::optional<std::string> FormatText(std::string_view format, const std::vector<std::string>& params) {
  std::string text;
  for (std::size_t at = 0; at < format.size(); ++at) {
    const char c = format[at];
    if (c != '{' && c != '}') {
      text.push_back(c);
    } else if (at + 1 < format.size() && format[at + 1] == c) {
      text.push_back(c);
      ++at;
    } else {
      const std::size_t end = format.find('}', at);
      // A single closing brace, or an opening one that is never closed, makes the whole format
      // unreadable.
      if (c == '}' || end == std::string_view::npos) return std::nullopt;
      std::size_t number = 0;
      const auto read = std::from_chars(format.data() + at + 1, format.data() + end, number);
      // Refuses "{}", "{1a}" and, with two parameters, "{2}".
      if (read.ec != std::errc() || read.ptr != format.data() + end || number >= params.size()) return std::nullopt;
      text += params[number];
      at = end;
    }
  }
  return text;
}

int NumberPlaceholders(std::string& text) {
  int count = 0;
  for (std::size_t at = text.find("{n}"); at != std::string::npos; at = text.find("{n}", at)) {
    text[at + 1] = std::to_string(count++)[0];
  }
  return count;
}

void ReplaceAll(std::string& text, std::string_view what, std::string_view with) {
  // Goes on behind the inserted text, so replacing "a" with "aa" ends. An empty what would never
  // end.
  for (std::size_t at = text.find(what); at != std::string::npos; at = text.find(what, at + with.size())) {
    text.replace(at, what.size(), with);
  }
}

}  // namespace game
