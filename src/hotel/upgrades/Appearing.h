#pragma once

#include "engine/scene/Node.h"

namespace game {

/// What was just bought comes out of the floor piece by piece: what stands directly below the node.
void LetAppear(engine::Node& bought);

}  // namespace game
