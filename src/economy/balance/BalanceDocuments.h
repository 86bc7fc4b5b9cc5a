#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace game {

/// The built-in remote documents that follow from the balance of the hotels: "pricesBalance", "customBalance",
/// "resourcesRequirments", "pricesBalanceOld" and "customBalanceOld". Nothing for any other key.
std::optional<std::string> MakeBalanceDocument(std::string_view key);

}  // namespace game
