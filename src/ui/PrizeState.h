#pragma once

#include "engine/ui/Image.h"

namespace game {

/// Whether a prize is still to be earned, ready to be taken, or taken.
enum class PrizeState { Ahead, Ready, Taken };

/// Colours the card of a prize: yellow when it is ready, green when it was taken.
void ShowState(engine::Image& card, PrizeState state);

}  // namespace game
