#pragma once

#include <algorithm>
#include <charconv>
#include <optional>
#include <string_view>

namespace engine {

/// A number from a text, which may have blanks around it or a plus before it. None for anything else.
template <class Number>
std::optional<Number> ParseNumber(std::string_view text) {
  constexpr const char* kBlanks = " \t\r\n";
  text = text.substr(0, text.find_last_not_of(kBlanks) + 1);
  text.remove_prefix(std::min(text.find_first_not_of(kBlanks), text.size()));
  if (text.starts_with('+')) text.remove_prefix(1);
  Number number = 0;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  return error == std::errc() && end == text.data() + text.size() ? std::optional(number) : std::nullopt;
}

}  // namespace engine
