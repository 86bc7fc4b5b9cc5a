#pragma once

namespace game {

/// Makes the configuration of this floor known to content.
void RegisterEconomyTypes();

}  // namespace game
