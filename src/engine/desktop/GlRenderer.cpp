#include "engine/desktop/GlRenderer.h"

#include <algorithm>
#include <set>

#include "engine/camera/Camera.h"

namespace engine {

namespace {

/// Floor tags get the shadows of those who walk over them; what stands upright does not.
bool LiesOnFloor(const QuadLayer& layer) {
  return layer.isInWorld && !layer.quads.empty() && std::abs(glm::normalize(layer.quads[0].up).y) < 0.1f;
}

}  // namespace

GlRenderer::GlRenderer(Window& window)
    : Renderer(window.Width(), window.Height()), _window(window), _quads(_textures) {
  _screen.Resize(Width(), Height());
}

void GlRenderer::Resize(int width, int height) {
  Renderer::Resize(width, height);
  _screen.Resize(width, height);
}

void GlRenderer::DrawFrame() {
  _stillShadows.Update(models, _meshes);
  std::vector<Camera*> ordered = cameras;
  std::ranges::stable_sort(ordered, {}, [](const Camera* camera) { return std::pair(!camera->target, camera->order); });
  std::set<const Surface*> begun;
  for (const Camera* camera : ordered) {
    Surface& surface = camera->target ? _textures.TargetOf(camera->target) : _screen;
    DrawCamera(*camera, surface, begun.insert(&surface).second);
  }
  _meshes.Clean();
  _textures.Clean();
  _quads.Clean();

  glBindFramebuffer(GL_READ_FRAMEBUFFER, _screen.PictureFrame());
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
  glBlitFramebuffer(0, 0, Width(), Height(), 0, 0, Width(), Height(), GL_COLOR_BUFFER_BIT, GL_NEAREST);
  _window.Present();
}

void GlRenderer::DrawCamera(const Camera& camera, Surface& surface, bool isFirst) {
  const mat4 clip = camera.ProjectionMatrix() * camera.ViewMatrix();
  const bool hasModels = _world.Collect(camera, models, _meshes);
  if (camera.clearsColor || isFirst) {
    DrawWorld(camera, surface, clip);
  } else if (hasModels) {
    surface.UsePicture();
    glClear(GL_DEPTH_BUFFER_BIT);
    _world.Draw(clip, _stillShadows);
  }
  surface.UsePicture();
  DrawCanvases(camera, clip, false);
}

void GlRenderer::DrawWorld(const Camera& camera, Surface& surface, const mat4& clip) {
  const Color& back = camera.background;
  const bool hasGround = back.a >= 1;
  surface.UseWorld();
  glClearColor(back.r * back.a, back.g * back.a, back.b * back.a, back.a);
  glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
  _world.Draw(clip, _stillShadows);
  if (hasGround) {
    glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_FALSE);
    DrawCanvases(camera, clip, true);
    glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
    _movingShadows.Draw(camera, models);
  }
  _edges.Draw(surface, hasGround);
}

void GlRenderer::DrawCanvases(const Camera& camera, const mat4& clip, bool onFloor) {
  for (const QuadLayer* layer : canvases) {
    if ((layer->layers & camera.layers) != 0 && LiesOnFloor(*layer) == onFloor) _quads.Draw(*layer, clip);
  }
}

Picture GlRenderer::Capture() {
  Picture picture{Width(), Height(), std::vector<std::uint8_t>(static_cast<std::size_t>(Width()) * Height() * 4)};
  glBindFramebuffer(GL_READ_FRAMEBUFFER, _screen.PictureFrame());
  glPixelStorei(GL_PACK_ALIGNMENT, 1);
  const std::size_t row = static_cast<std::size_t>(Width()) * 4;
  for (int y = 0; y < Height(); ++y) {
    glReadPixels(0, y, Width(), 1, GL_RGBA, GL_UNSIGNED_BYTE, picture.pixels.data() + (Height() - 1 - y) * row);
  }
  return picture;
}

}  // namespace engine
