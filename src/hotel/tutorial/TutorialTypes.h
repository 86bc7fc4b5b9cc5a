#pragma once

namespace game {

/// Lets lessons be used in content, and names those of the house.
void RegisterTutorialTypes();

}  // namespace game
