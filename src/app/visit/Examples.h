#pragma once

#include "ui/PopupType.h"

namespace visit {

/// Opens a popup as the game does: one that has nothing to say without a question gets an example of it.
void AskExample(game::PopupType type);

}  // namespace visit
