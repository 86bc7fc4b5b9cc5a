#pragma once

#include "engine/desktop/EdgePainter.h"
#include "engine/desktop/MovingShadows.h"
#include "engine/desktop/QuadPainter.h"
#include "engine/desktop/StillPicture.h"
#include "engine/desktop/Surface.h"
#include "engine/desktop/TextureStore.h"
#include "engine/desktop/Window.h"
#include "engine/desktop/WorldPainter.h"
#include "engine/render/Renderer.h"

namespace engine {

/// Draws to a window with OpenGL 3.3, the subset that phones have too. The window must outlive it.
class GlRenderer : public Renderer {
 public:
  explicit GlRenderer(Window& window);

  void DrawFrame() override;
  bool IsVisible() const override { return true; }
  bool IsPreparing() const override { return _world.IsPreparing() || (_isCovered && _warmedUp < kWaysToDraw); }
  int LargestHeight() const override { return _largestHeight; }
  float Density() const override { return _window.Density(); }
  /// Draws what is to be seen now, once more.
  Picture Capture() override;

 private:
  using Cameras = std::vector<const Camera*>;
  static constexpr int kWaysToDraw = 3 * QuadPainter::kLooks + 2;

  void Rehearse();
  void WarmUpShaders(int way);
  void DrawTargets();
  /// The cameras of one surface: their worlds, then smooth edges on the way to `frame`, then their screens on top.
  void DrawTo(GLuint frame, Surface& surface, const Cameras& cameras);
  void DrawWorlds(GLuint frame, Surface& surface, const Cameras& cameras);
  /// Whether it has more to draw than the interface, which lies on top of all worlds.
  bool ShowsWorld(const Camera& camera) const;
  /// All that stands still; the first camera of the window may have it ready.
  void DrawStill(const Camera& camera, const Surface& surface, bool isFirst);
  void DrawMoving(const Camera& camera);
  void DrawCanvases(const Camera& camera, bool (*isWanted)(const QuadLayer&));
  Cameras CamerasOf(const Texture* target) const;
  /// Whether the interface leaves nothing of the world to be seen, as a loading screen does.
  bool IsCovered(const Cameras& cameras) const;

  Window& _window;
  const int _largestHeight;
  Surface _screen;
  TextureStore _textures;
  WorldPainter _world;
  StillPicture _stillPicture;
  MovingShadows _movingShadows;
  EdgePainter _edges;
  QuadPainter _quads;
  bool _isCovered = false;
  int _warmedUp = 0;  // ways to draw
};

}  // namespace engine
