#pragma once

namespace game {

/// Registers the configuration files and rewards of `economy/`.
void RegisterEconomyTypes();

}  // namespace game
