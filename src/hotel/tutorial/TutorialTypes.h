#pragma once

namespace game {

/// Registers the components of lessons, and the lesson about the goal button.
void RegisterTutorialTypes();

}  // namespace game
