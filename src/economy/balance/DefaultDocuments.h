#pragma once

#include <string>
#include <string_view>

namespace game {

/// The built-in value of a remote-configuration key that holds a whole JSON document ("pricesBalance", "inappRewards",
/// "battlePassBalance" ...): authored in content/remote/KEY.json, or made from the balance of the hotels. Empty, with a
/// log line, when there is none.
const std::string& DefaultDocument(std::string_view key);

}  // namespace game
