#pragma once

namespace game {

/// Of this release: shown to the player, and part of the address of what is downloaded for it.
inline constexpr const char* kVersion = "1.0.0";

}  // namespace game
