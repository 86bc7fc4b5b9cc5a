/*
 * Each late update, one component moves its node to where a world point appears on the canvas
 * above it, and the other copies the camera's rotation.
 */
#include "engine/ui/WorldAnchor.h"

#include "engine/camera/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Rectangle.h"

namespace engine {

vec2 PlaceOnCanvas(const Node& canvas, vec3 worldPoint) {
  const Camera* camera = WorldCamera();
  if (!camera) return vec2(0);
  // The viewport's middle is 0.5, so 0.75 across a canvas 1000 wide gives 250.
  return (vec2(camera->WorldToViewport(worldPoint)) - 0.5f) * canvas.Need<Rectangle>().Size();
}

void WorldAnchor::Describe(Fields<WorldAnchor>& fields) {
  fields.Add<&WorldAnchor::target>("target").Add<&WorldAnchor::offset>("offset");
}

void WorldAnchor::Follow() {
  const Canvas* canvas = GetNode().GetAbove<Canvas>();
  if (!target || !canvas || !WorldCamera()) return;
  const vec2 place = PlaceOnCanvas(canvas->GetNode(), target->Position() + offset);
  GetNode().SetPosition(canvas->GetNode().ToWorld(vec3(place, 0)));
}

void FacesCamera::OnLateUpdate() {
  if (const Camera* camera = WorldCamera()) GetNode().SetRotation(camera->GetNode().Rotation());
}

}  // namespace engine
