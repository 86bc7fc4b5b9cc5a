#pragma once

#include "ui/PopupType.h"

namespace visit {

/// Opens a popup as the game does; one that shows nothing without data gets an example.
void AskExample(game::PopupType type);

}  // namespace visit
