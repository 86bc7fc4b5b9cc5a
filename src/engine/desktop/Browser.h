#pragma once

#include <string>

namespace engine {

/// Shows a page in the player's browser; the address goes to it as it is, no shell reads it. See Web::OpenLink.
void OpenInBrowser(const std::string& url);

}  // namespace engine
