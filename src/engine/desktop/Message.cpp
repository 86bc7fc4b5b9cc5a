/*
 * Prints the text first, then opens the box, which blocks until the user closes it.
 */
#include "engine/desktop/Message.h"

#include <SDL.h>
#include <fmt/core.h>

namespace engine {

void ShowMessage(const std::string& title, const std::string& text) {
  fmt::print(stderr, "{}\n", text);
  SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, title.c_str(), text.c_str(), nullptr);
}

}  // namespace engine
