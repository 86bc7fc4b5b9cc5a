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

/// Draws to a window with OpenGL 3.3. The window must outlive it.
class GlRenderer : public Renderer {
 public:
  explicit GlRenderer(Window& window);

  void DrawFrame() override;
  bool IsVisible() const override { return true; }
  bool IsPreparing() const override { return _world.IsPreparing() || (_isCovered && _warmedUp < kWaysToDraw); }
  int LargestHeight() const override { return _largestHeight; }
  float Density() const override { return _window.Density(); }
  /// Draws the current frame once more, and reads it back.
  Picture Capture() override;

 private:
  using Cameras = std::vector<const Camera*>;
  static constexpr int kWaysToDraw = 3 * QuadPainter::kLooks + 2;

  void Rehearse();
  void WarmUpShaders(int way);
  void DrawTargets();
  /// Draws what the cameras of one surface see: first their worlds, whose edges are smoothed on the way to `frame`,
  /// then the interface on top.
  void DrawTo(GLuint frame, Surface& surface, const Cameras& cameras);
  void DrawWorlds(GLuint frame, Surface& surface, const Cameras& cameras);
  /// Whether the camera draws any models or canvases in the world, and not just the interface on the screen.
  bool ShowsWorld(const Camera& camera) const;
  /// Draws everything that stands still, or for the window's first camera copies a cached picture of it.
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
  int _warmedUp = 0;  // how many of `kWaysToDraw` are done
};

}  // namespace engine
