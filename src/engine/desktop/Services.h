#pragma once

#include <optional>
#include <string>

/// What the player's desktop does for the game. Texts go to it as they are, no shell reads them.
namespace engine {

/// Shows a page in the player's browser. See Web::OpenLink.
void OpenInBrowser(const std::string& url);

/// Shows a desktop notification.
void ShowNote(int id, const std::string& title, const std::string& body);
/// The notification that the player has clicked since the last call.
std::optional<int> TakeClickedNote();

}  // namespace engine
