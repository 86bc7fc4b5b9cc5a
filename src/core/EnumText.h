#pragma once

#include <fmt/core.h>

#include <charconv>
#include <optional>
#include <stdexcept>
#include <string_view>

#include "engine/base/Enum.h"

namespace game {

enum class LetterCase { Exact, Ignored };

/// A named enumeration value from its name or from its number written as text; none for anything else.
template <engine::NamedEnum E>
std::optional<E> ParseEnum(std::string_view text, LetterCase letterCase = LetterCase::Exact) {
  const auto named =
      letterCase == LetterCase::Exact ? engine::FromName<E>(text) : engine::FromNameIgnoringCase<E>(text);
  if (named) return named;
  int number = 0;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  const bool isNumber = error == std::errc() && end == text.data() + text.size();
  if (!isNumber || engine::ToName(static_cast<E>(number)).empty()) return std::nullopt;
  return static_cast<E>(number);
}

/// The same, but throws when there is no such value.
template <engine::NamedEnum E>
E NeedEnum(std::string_view text, LetterCase letterCase = LetterCase::Exact) {
  if (const auto value = ParseEnum<E>(text, letterCase)) return *value;
  throw std::runtime_error(fmt::format("\"{}\" is no {}", text, TableOf(E{}).Name()));
}

}  // namespace game
