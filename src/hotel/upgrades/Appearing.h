#pragma once

#include "engine/scene/Node.h"

namespace game {

/// Lets what was just bought grow out of the floor, one direct child of the node after the other.
void LetAppear(engine::Node& bought);

}  // namespace game
