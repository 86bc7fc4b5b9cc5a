#pragma once

namespace game {

/// Tells the physics which layers of colliders notice each other. Called once, at start-up.
void DeclareLayers();

}  // namespace game
