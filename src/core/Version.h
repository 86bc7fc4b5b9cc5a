#pragma once

namespace game {

/// The version of this release: shown to the player, and part of the address of its downloads.
inline constexpr const char* kVersion = "1.0.0";

}  // namespace game
