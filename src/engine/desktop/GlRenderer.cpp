#include "engine/desktop/GlRenderer.h"

#include <link.h>
#include <malloc.h>
#include <sys/mman.h>
#include <unistd.h>

#include <algorithm>
#include <span>
#include <string_view>

#include "engine/App.h"
#include "engine/base/LongWork.h"
#include "engine/camera/Camera.h"
#include "engine/desktop/View.h"
#include "engine/model/ModelLibrary.h"
#include "engine/model/ModelView.h"
#include "engine/scene/Node.h"

namespace engine {

namespace {

/// Canvases that lie on the floor are darkened by the shadows of whatever moves over them; upright ones aren't.
bool LiesOnFloor(const QuadLayer& layer) {
  return layer.isInWorld && !layer.quads.empty() && std::abs(glm::normalize(layer.quads[0].up).y) < 0.1f;
}
bool StandsInWorld(const QuadLayer& layer) { return layer.isInWorld && !LiesOnFloor(layer); }
bool IsOnScreen(const QuadLayer& layer) { return !layer.isInWorld; }

mat4 ClipOf(const Camera& camera) { return camera.ProjectionMatrix() * camera.ViewMatrix(); }

void Clear(const Color& color) {
  glClearColor(color.r * color.a, color.g * color.a, color.b * color.a, color.a);
  glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
}

/// Software rendering compiles its shaders with LLVM, a library that takes a lot of memory. Drops its read-only pages
/// once the shaders are compiled; the system reads them from the file again if they are needed.
int DropShaderCompiler(dl_phdr_info* library, std::size_t, void*) {
  if (std::string_view(library->dlpi_name).find("libLLVM") == std::string_view::npos) return 0;
  const auto page = static_cast<std::uintptr_t>(getpagesize());
  for (const auto& part : std::span(library->dlpi_phdr, library->dlpi_phnum)) {
    if (part.p_type != PT_LOAD || (part.p_flags & PF_W) != 0) continue;
    const std::uintptr_t start = library->dlpi_addr + part.p_vaddr, first = start / page * page;
    madvise(reinterpret_cast<void*>(first), start + part.p_memsz - first, MADV_DONTNEED);
  }
  return 0;
}

/// Loading and drawing a whole scene leaves much freed memory behind, which the allocator wouldn't return to the system
/// by itself.
void GiveMemoryBack() {
  const LongWork work("memory given back:");
  App::Get().models.ForgetUnused();
  glFinish();
  malloc_trim(0);
  dl_iterate_phdr(&DropShaderCompiler, nullptr);
}

}  // namespace

GlRenderer::GlRenderer(Window& window)
    : Renderer(window.Width(), window.Height()),
      _window(window),
      _largestHeight(window.LargestHeight()),
      _quads(_textures) {
  // The shader compiler holds more memory than all compiled shaders together.
  if (epoxy_gl_version() >= 41 || epoxy_has_gl_extension("GL_ARB_ES2_compatibility")) glReleaseShaderCompiler();
}

void GlRenderer::DrawFrame() {
  const bool wasPreparing = _world.IsPreparing();
  _isCovered = IsCovered(CamerasOf(nullptr));
  _world.Update(models, _isCovered ? std::vector<Camera*>() : cameras);
  if (_window.IsMinimised() && !wasPreparing && !IsPreparing()) return _window.WaitForNextFrame();
  DrawTargets();
  _screen.Resize(Width(), Height());
  if (_isCovered && wasPreparing && !_world.IsPreparing()) Rehearse();
  if (_isCovered && _warmedUp < kWaysToDraw) {
    WarmUpShaders(_warmedUp++);
    if (_warmedUp == kWaysToDraw) GiveMemoryBack();
  }
  DrawTo(0, _screen, CamerasOf(nullptr));
  _textures.Clean();
  _quads.Clean();
  _window.Present();
}

/// The first frame of a scene takes longer than all others, so it is drawn once while a loading screen hides it.
void GlRenderer::Rehearse() {
  _screen.UseWorld();
  DrawWorlds(0, _screen, CamerasOf(nullptr));
  GiveMemoryBack();
}

/// Software rendering compiles a shader anew for each combination of texture and render state, which takes longer than
/// a frame. Draws with one of the combinations that the game uses, while a loading screen hides it.
void GlRenderer::WarmUpShaders(int way) {
  const int place = way / QuadPainter::kLooks;  // 0: on the screen, 1: on the floor, 2: upright in the world, 3: edges
  Surface preview;
  preview.Resize(1, 1);
  _screen.UseWorld();
  if (place == 3) return _edges.Draw(_screen, way % 2 == 0 ? 0 : preview.PictureFrame(), false);
  if (place == 0) glBindFramebuffer(GL_FRAMEBUFFER, 0);
  (place == 0 ? glDisable : glEnable)(GL_DEPTH_TEST);
  glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, place != 1);
  _quads.DrawUnseen(way % QuadPainter::kLooks);
  glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
}

GlRenderer::Cameras GlRenderer::CamerasOf(const Texture* target) const {
  Cameras found;
  std::ranges::copy_if(cameras, std::back_inserter(found),
                       [&](const Camera* each) { return each->target.get() == target; });
  std::ranges::stable_sort(found, {}, &Camera::order);
  return found;
}

void GlRenderer::DrawTargets() {
  std::vector<const Texture*> done;
  for (const Camera* camera : cameras) {
    const Texture* target = camera->target.get();
    if (!target || std::ranges::count(done, target)) continue;
    done.push_back(target);
    Surface& surface = _textures.TargetOf(camera->target);
    DrawTo(surface.PictureFrame(), surface, CamerasOf(target));
  }
}

bool GlRenderer::IsCovered(const Cameras& cameras) const {
  return std::ranges::any_of(cameras, [&](const Camera* each) { return engine::IsCovered(*each, canvases); });
}

void GlRenderer::DrawTo(GLuint frame, Surface& surface, const Cameras& cameras) {
  surface.UseWorld();
  if (IsCovered(cameras)) {
    glBindFramebuffer(GL_FRAMEBUFFER, frame);
  } else {
    DrawWorlds(frame, surface, cameras);
  }
  for (const Camera* camera : cameras) DrawCanvases(*camera, IsOnScreen);
}

void GlRenderer::DrawWorlds(GLuint frame, Surface& surface, const Cameras& cameras) {
  const Color back = cameras.empty() ? Color{0, 0, 0, 1} : cameras.front()->background;
  if (cameras.empty()) Clear(back);
  for (const Camera* camera : cameras) {
    const bool isFirst = camera == cameras.front();
    if (!isFirst && !camera->clearsColor && !ShowsWorld(*camera)) continue;
    DrawStill(*camera, surface, isFirst);
    glFlush();  // software rendering fills these pixels while the next vertices are worked out
    DrawMoving(*camera);
    glFlush();
  }
  _edges.Draw(surface, frame, back.a >= 1);
  glFlush();
}

bool GlRenderer::ShowsWorld(const Camera& camera) const {
  const auto isSeen = [&](unsigned layers) { return (layers & camera.layers) != 0; };
  return std::ranges::any_of(models, [&](const ModelView* each) { return isSeen(each->GetNode().layers); }) ||
         std::ranges::any_of(canvases, [&](const QuadLayer* each) { return each->isInWorld && isSeen(each->layers); });
}

void GlRenderer::DrawStill(const Camera& camera, const Surface& surface, bool isFirst) {
  const mat4 clip = ClipOf(camera);
  const StillPicture::View view{clip, camera.background, camera.layers, _world.StillVersion()};
  const bool mayKeep = isFirst && &surface == &_screen;
  if (mayKeep && _stillPicture.Show(view, surface)) return;
  const LongWork work("static models drawn:", 5);
  isFirst || camera.clearsColor ? Clear(camera.background) : glClear(GL_DEPTH_BUFFER_BIT);
  _world.DrawStill(camera, clip);
  if (mayKeep) _stillPicture.Take(view, surface);
}

void GlRenderer::DrawMoving(const Camera& camera) {
  const LongWork work("moving objects drawn:", 4);
  _world.DrawMoving(camera, ClipOf(camera));
  // The alpha channel holds how much sunlight reaches the ground, so canvases on the floor mustn't write to it.
  const bool hasGround = camera.background.a >= 1;
  if (hasGround) glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_FALSE);
  DrawCanvases(camera, LiesOnFloor);
  glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
  if (hasGround) _movingShadows.Draw(camera, models);
  DrawCanvases(camera, StandsInWorld);
}

void GlRenderer::DrawCanvases(const Camera& camera, bool (*isWanted)(const QuadLayer&)) {
  std::vector<const QuadLayer*> wanted;
  std::ranges::copy_if(canvases, std::back_inserter(wanted),
                       [&](const QuadLayer* each) { return (each->layers & camera.layers) != 0 && isWanted(*each); });
  const LongWork work("interface drawn:", 3);
  (isWanted == IsOnScreen ? glDisable : glEnable)(GL_DEPTH_TEST);
  _quads.Draw(wanted, ClipOf(camera));
}

Picture GlRenderer::Capture() {
  Picture picture{Width(), Height(), std::vector<std::uint8_t>(static_cast<std::size_t>(Width()) * Height() * 4)};
  _world.Update(models, cameras);  // some models may be gone since the last frame
  _screen.Resize(Width(), Height());
  DrawTo(_screen.PictureFrame(), _screen, CamerasOf(nullptr));
  glBindFramebuffer(GL_READ_FRAMEBUFFER, _screen.PictureFrame());
  glPixelStorei(GL_PACK_ALIGNMENT, 1);
  const std::size_t row = static_cast<std::size_t>(Width()) * 4;
  for (int y = 0; y < Height(); ++y) {
    glReadPixels(0, y, Width(), 1, GL_RGBA, GL_UNSIGNED_BYTE, picture.pixels.data() + (Height() - 1 - y) * row);
  }
  return picture;
}

}  // namespace engine
