#pragma once

#include <string>
#include <vector>

namespace engine {

/// Codes such as "en", in the order in which the user of the system prefers them.
std::vector<std::string> SystemLanguages();

}  // namespace engine
