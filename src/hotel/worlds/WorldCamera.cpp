/*
 * Connects the camera of a world to the touch input and translates between the screen, the ground
 * and the interface. `Initialize` stores the tap callback and adds four handlers, which
 * `Deinitialize` removes again; `Tap` finds the item under a touch and passes it to the callback.
 */
#include "hotel/worlds/WorldCamera.h"

#include "core/ServiceLocator.h"
#include "engine/App.h"
#include "engine/physics/Physics.h"
#include "ui/Input2DListener.h"
#include "ui/UIController.h"

namespace game {

void WorldCamera::Initialize(std::function<void(MapClickableItem&)> onTap) {
  _onTap = std::move(onTap);
  Fit();
  Input2DListener& input = The<UIController>().InputManager();
  input.onTouchDown.Add(this, &WorldCamera::TouchDown);
  input.onTouchMove.Add(this, &WorldCamera::TouchMove);
  input.onTouchUp.Add(this, &WorldCamera::TouchUp);
  input.onClick.Add(this, &WorldCamera::Tap);
}

void WorldCamera::Deinitialize() {
  // The callback doubles as the sign that the handlers are in place, so a second call does
  // nothing, and `Initialize` must be given one that isn't empty.
  if (!_onTap || !ServiceLocator<UIController>::IsRegistered()) return;
  _onTap = {};
  Input2DListener& input = The<UIController>().InputManager();
  input.onTouchDown.Remove(this, &WorldCamera::TouchDown);
  input.onTouchMove.Remove(this, &WorldCamera::TouchMove);
  input.onTouchUp.Remove(this, &WorldCamera::TouchUp);
  input.onClick.Remove(this, &WorldCamera::Tap);
}

std::optional<engine::vec3> WorldCamera::GroundAt(const Touch2DEvent& touch) const {
  const auto ray = mapCamera->RayThrough(touch.TouchViewportPoint());
  // A ray that runs level or upwards never meets the ground ahead.
  if (ray.direction.y >= 0) return std::nullopt;
  // The ground lies at y = 0. From a height of 10 with a slope of -0.5, the quotient is -20, so
  // the point is 20 directions ahead.
  return ray.from - ray.direction * (ray.from.y / ray.direction.y);
}

engine::vec3 WorldCamera::OnInterface(engine::vec3 place) const {
  const UIController& interface = The<UIController>();
  const engine::vec3 seen = mapCamera->WorldToViewport(place);
  const engine::Node& screen = interface.ScreenManager().ActiveScreen()->GetNode();
  // x and y come from the map's view and the depth from the active screen, which puts the point on
  // that screen's plane. A screen has to be active.
  return interface.UiCamera().ViewportToWorld(
      {seen.x, seen.y, interface.UiCamera().WorldToViewport(screen.Position()).z});
}

void WorldCamera::Tap(const Touch2DEvent& touch) {
  const auto ray = mapCamera->RayThrough(touch.TouchViewportPoint());
  const auto hits = engine::App::Get().physics.CastRay(ray.from, ray.direction, "MapClickable");
  // The collider may sit on a child of the item, so the search goes up from it.
  auto* item = hits.empty() ? nullptr : hits.front().collider->GetNode().GetAbove<MapClickableItem>();
  if (!item) return;
  OnItemTapped();
  _onTap(*item);
}

}  // namespace game
