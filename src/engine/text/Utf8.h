#pragma once

#include <string>
#include <string_view>

namespace engine {

/// Reads one character and moves `at` behind it; broken bytes read as the replacement character, one at a time.
char32_t ReadCharacter(std::string_view text, std::size_t& at);
void AppendCharacter(std::string& text, char32_t character);
std::size_t CountCharacters(std::string_view text);
/// Never ends inside the bytes of a character.
std::string_view FirstCharacters(std::string_view text, std::size_t count);
/// Knows accented Latin, Greek and Cyrillic letters, too.
std::string ToUpperCase(std::string_view text);

}  // namespace engine
