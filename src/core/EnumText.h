#pragma once

#include <charconv>
#include <optional>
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

}  // namespace game
