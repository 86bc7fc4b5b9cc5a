#pragma once

#include <string>

namespace engine {

/// Shows an error in a message box, and prints it in the terminal, too.
void ShowMessage(const std::string& title, const std::string& text);

}  // namespace engine
