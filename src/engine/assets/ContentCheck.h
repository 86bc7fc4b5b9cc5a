#pragma once

#include <string>
#include <vector>

namespace engine {

class Assets;

/// Reads everything under the content folder and names all that is wrong at once, with file and line, in the order of
/// the files. The types of components and configuration must be registered.
std::vector<std::string> CheckContent(Assets& assets);

}  // namespace engine
