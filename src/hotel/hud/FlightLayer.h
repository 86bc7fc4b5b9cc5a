#pragma once

namespace engine {
class Canvas;
class Node;
}  // namespace engine

namespace game {

/// The canvas of the screen that it lies on; none for what stands in the world.
engine::Canvas* ScreenCanvasOf(const engine::Node& node);

/// For what flies from one widget to another: above everything that it comes from or flies over, and untouched by a HUD
/// that fades. Whoever makes it takes it away.
engine::Node& CreateFlightLayer(const engine::Node& from, const engine::Node& to);

}  // namespace game
