#pragma once

#include <string>

namespace engine {

/// Tells the player in a small window of the system why there is no game; in the terminal, too.
void ShowMessage(const std::string& title, const std::string& text);

}  // namespace engine
