#pragma once

namespace game::live_events {

/// Lessons about the first creature, and then about the ranking and goals, or the wheel of luck.
void RegisterLessons();

}  // namespace game::live_events
