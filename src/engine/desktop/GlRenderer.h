#pragma once

#include "engine/desktop/EdgePainter.h"
#include "engine/desktop/MeshStore.h"
#include "engine/desktop/MovingShadows.h"
#include "engine/desktop/QuadPainter.h"
#include "engine/desktop/StillShadows.h"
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
  Picture Capture() override;
  void Resize(int width, int height) override;

 private:
  void DrawCamera(const Camera& camera, Surface& surface, bool isFirst);
  void DrawWorld(const Camera& camera, Surface& surface, const mat4& clip);
  void DrawCanvases(const Camera& camera, const mat4& clip, bool onFloor);

  Window& _window;
  Surface _screen;
  MeshStore _meshes;
  TextureStore _textures;
  StillShadows _stillShadows;
  MovingShadows _movingShadows;
  WorldPainter _world;
  EdgePainter _edges;
  QuadPainter _quads;
};

}  // namespace engine
