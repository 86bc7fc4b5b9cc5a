#pragma once

namespace engine {
class Canvas;
class Node;
}  // namespace engine

namespace game {

/// The outermost canvas above this node; null for a node in the world.
engine::Canvas* ScreenCanvasOf(const engine::Node& node);

/// Creates a canvas for icons that fly from one widget to another: it lies above both, and doesn't fade with the HUD.
/// The caller destroys it.
engine::Node& CreateFlightLayer(const engine::Node& from, const engine::Node& to);

}  // namespace game
