#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// For messages about a misspelt name: `; did you mean "price"?`, or nothing when no known name is near.
std::string Suggest(std::string_view name, const std::vector<std::string_view>& known);

}  // namespace engine
