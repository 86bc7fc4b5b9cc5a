#pragma once

namespace game {

/// Makes all components and configuration of the game known to content. Every executable and the tests of content do it
/// at their start.
void RegisterGameTypes();

}  // namespace game
