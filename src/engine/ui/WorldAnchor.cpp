#include "engine/ui/WorldAnchor.h"

#include "engine/App.h"
#include "engine/camera/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Rectangle.h"

namespace engine {

namespace {

/// The one through which the player sees the world.
const Camera* WorldCamera() {
  for (const Camera* camera : App::Get().renderer.cameras) {
    if ((camera->layers & kWorldLayers) != 0 && !camera->target) return camera;
  }
  return nullptr;
}

}  // namespace

void WorldAnchor::Describe(Fields<WorldAnchor>& fields) {
  fields.Add<&WorldAnchor::target>("target").Add<&WorldAnchor::offset>("offset");
}

void WorldAnchor::Follow() {
  const Camera* camera = WorldCamera();
  const Canvas* canvas = GetNode().GetAbove<Canvas>();
  if (!target || !camera || !canvas) return;
  const vec2 viewport(camera->WorldToViewport(target->Position() + offset));
  const vec2 place = (viewport - 0.5f) * canvas->GetNode().Need<Rectangle>().Size();
  GetNode().SetPosition(canvas->GetNode().ToWorld(vec3(place, 0)));
}

void FacesCamera::OnLateUpdate() {
  if (const Camera* camera = WorldCamera()) GetNode().SetRotation(camera->GetNode().Rotation());
}

}  // namespace engine
