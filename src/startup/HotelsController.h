#pragma once

#include "engine/base/Event.h"
#include "engine/scene/Component.h"

namespace startup {

class GameSession;

/// Owns the open hotel. So far only what others listen to; loading, switching and the autosave come with it.
class HotelsController : public engine::Component {
 public:
  engine::Event<GameSession&> OnHotelLoaded;  // it can be played
  engine::Event<GameSession&> OnHotelClosed;  // just before its session is taken down
  engine::Event<> OnInitialized;              // once, after the first hotel

  /// After the close of a hotel still its session, until the next one takes its place; none before the first.
  engine::Ref<GameSession> Session;
};

}  // namespace startup
