#pragma once

#include "engine/base/Enum.h"

namespace game {

#define UI_LINK_SOURCES(X) X(None, 0) X(SettingsPopup, 1) X(HudEventButton, 2)
#define UI_LINK_TYPES(X) X(None, 0) X(Facebook, 1) X(Discord, 2)
ENGINE_ENUM(ExternalLinkButtonSource, UI_LINK_SOURCES)
ENGINE_ENUM(ExternalLinkType, UI_LINK_TYPES)

/// On the hotel's event bus: the player follows a link out of the game.
struct ExternalLinkClickEvent {
  ExternalLinkButtonSource source = ExternalLinkButtonSource::None;
  ExternalLinkType type = ExternalLinkType::None;
};

}  // namespace game
