#pragma once

namespace game {

/// Registers all components and configuration of the game, so that content can name them. Every program that loads the
/// game's content calls it at its start, and so do many tests.
void RegisterGameTypes();

}  // namespace game
