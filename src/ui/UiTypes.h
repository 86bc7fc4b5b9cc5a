#pragma once

namespace game {

/// Makes the components of this folder known to content.
void RegisterUiTypes();

}  // namespace game
