#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace game {

/// Puts parameters into "{0}", "{1}" ...; "{{" and "}}" stand for braces. Empty when the format can't be read or names
/// a parameter that isn't there.
std::optional<std::string> FormatText(std::string_view format, const std::vector<std::string>& params);

/// Turns the first "{n}" into "{0}", the next into "{1}" and so on; says how many there were.
int NumberPlaceholders(std::string& text);

void ReplaceAll(std::string& text, std::string_view what, std::string_view with);

}  // namespace game
