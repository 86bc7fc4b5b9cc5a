#pragma once

#include <string>
#include <string_view>

namespace game {

/// The built-in value of a remote-configuration key that holds a whole JSON document ("inappRewards",
/// "hardPricesBalance"
/// ...), authored in content/remote/KEY.json. Empty, with a log line, when there is none.
const std::string& DefaultDocument(std::string_view key);

}  // namespace game
