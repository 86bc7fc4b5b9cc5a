/*
 * Registers enabled cameras with the renderer and turns their settings and node pose into
 * matrices. `WorldToViewport` and `ViewportToWorld` build on the same two matrices, so they undo
 * each other, and `RayThrough` builds on the latter. The projection follows the current aspect of
 * the window or target texture.
 */
#include "engine/camera/Camera.h"

#include <glm/gtc/matrix_transform.hpp>

#include "engine/App.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Node.h"

namespace engine {

namespace {

constexpr float kUsualAspect = 585.0f / 1266.0f;
constexpr float kLeastHeight = 0.56f;  // times the usual height: the widest window still shows 16 m from bottom to top

}  // namespace

void Camera::Describe(Fields<Camera>& fields) {
  fields.Add<&Camera::fieldOfView>("fieldOfView").Add<&Camera::keepsWidth>("keepsWidth");
  fields.Add<&Camera::isOrthographic>("isOrthographic").Add<&Camera::orthographicSize>("orthographicSize");
  fields.Add<&Camera::nearPlane>("nearPlane").Add<&Camera::farPlane>("farPlane").Add<&Camera::order>("order");
  fields.Add<&Camera::clearsColor>("clearsColor").Add<&Camera::background>("background");
}

// The list holds raw pointers, so a camera must leave it in `OnDisabled`.
void Camera::OnEnabled() { App::Get().renderer.cameras.push_back(this); }
void Camera::OnDisabled() { std::erase(App::Get().renderer.cameras, this); }

float Camera::Aspect() const {
  const Renderer& renderer = App::Get().renderer;
  const int width = target ? target->picture.width : renderer.Width();
  const int height = target ? target->picture.height : renderer.Height();
  // At least 1, as a window without height would divide by zero.
  return static_cast<float>(std::max(width, 1)) / static_cast<float>(std::max(height, 1));
}

mat4 Camera::ViewMatrix() const {
  const vec3 position = GetNode().Position();
  return glm::lookAtLH(position, position + GetNode().Forward(), GetNode().Up());
}

mat4 Camera::ProjectionMatrix() const {
  const float aspect = Aspect();
  if (isOrthographic) {
    const float halfWidth = orthographicSize * aspect;
    return glm::orthoLH_NO(-halfWidth, halfWidth, -orthographicSize, orthographicSize, nearPlane, farPlane);
  }
  float halfHeight = std::tan(glm::radians(fieldOfView) / 2);
  if (keepsWidth && !target) {
    const float narrow = kUsualAspect / aspect;  // a wider window shows more across, and less from bottom to top
    // At an aspect of 1, `narrow` is 0.46 and its root 0.68: 68% of the usual height, but 1.47
    // times the width. At half the usual aspect it is 2, which doubles the height and keeps the
    // width. The lower limit takes hold from an aspect of about 1.47.
    halfHeight *= std::max(narrow < 1 ? std::sqrt(narrow) : narrow, kLeastHeight);
  }
  return glm::perspectiveLH_NO(2 * std::atan(halfHeight), aspect, nearPlane, farPlane);
}

vec3 Camera::WorldToViewport(vec3 point) const {
  const vec4 seen = ViewMatrix() * vec4(point, 1);
  const vec4 clip = ProjectionMatrix() * seen;
  // In perspective w is the depth, so a point level with the camera would divide by zero.
  const float w = std::abs(clip.w) > 1e-6f ? clip.w : 1e-6f;
  return {clip.x / w * 0.5f + 0.5f, clip.y / w * 0.5f + 0.5f, seen.z};
}

vec3 Camera::ViewportToWorld(vec3 viewport) const {
  const mat4 projection = ProjectionMatrix();
  const vec2 onScreen = vec2(viewport) * 2.0f - 1.0f;
  // Undoes the division by w, which in perspective is the depth; an orthographic view has none.
  const vec2 scale = isOrthographic ? vec2(1) : vec2(viewport.z);
  const vec3 seen(onScreen.x * scale.x / projection[0][0], onScreen.y * scale.y / projection[1][1], viewport.z);
  return vec3(glm::inverse(ViewMatrix()) * vec4(seen, 1));
}

Camera::Ray Camera::RayThrough(vec2 viewport) const {
  // In perspective all points at depth 0 fall on the camera itself; orthographic rays start side
  // by side and run parallel.
  const vec3 from = isOrthographic ? ViewportToWorld(vec3(viewport, 0)) : GetNode().Position();
  return {from, glm::normalize(ViewportToWorld(vec3(viewport, 1)) - from)};
}

const Camera* WorldCamera() {
  const Camera* top = nullptr;
  for (const Camera* camera : App::Get().renderer.cameras) {
    const bool isWatched = (camera->layers & kWorldLayers) != 0 && !camera->target;
    // With equal `order` the later one in the list wins.
    if (isWatched && (!top || camera->order >= top->order)) top = camera;
  }
  return top;
}

void RegisterCameraTypes() {
  RegisterComponent<Camera>("Camera");
  RegisterComponent<VirtualCamera>("VirtualCamera");
  RegisterComponent<CameraBrain>("CameraBrain");
}

}  // namespace engine
