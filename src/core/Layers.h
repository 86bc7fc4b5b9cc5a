#pragma once

namespace game {

/// Tells the physics whose colliders notice each other. Called once, at start-up.
void DeclareLayers();

}  // namespace game
