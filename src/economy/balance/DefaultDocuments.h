#pragma once

#include <string>
#include <string_view>

namespace game {

/// The built-in value of a remote key that holds a whole document, as "inappRewards" does: content/remote/KEY.json.
/// Empty, with a log line, when there is none.
const std::string& DefaultDocument(std::string_view key);

}  // namespace game
