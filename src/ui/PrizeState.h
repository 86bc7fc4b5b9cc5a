#pragma once

#include "engine/ui/Image.h"

namespace game {

/// How far something is that pays a prize.
enum class PrizeState { Ahead, Ready, Taken };

/// Colours the card on which it stands, the same everywhere: yellow waits to be taken, green is done.
void ShowState(engine::Image& card, PrizeState state);

}  // namespace game
