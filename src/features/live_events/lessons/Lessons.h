#pragma once

namespace game::live_events {

/// The first creature, and then what it was caught for.
void RegisterLessons();

}  // namespace game::live_events
