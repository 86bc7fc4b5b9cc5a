#pragma once

namespace game {

/// Calls the `Register` of every folder beside this file, once. The build lists them.
void RegisterFeatures();

}  // namespace game
