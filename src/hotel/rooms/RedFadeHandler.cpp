/*
 * Fades a mesh and a sign together through one visibility value, so a new fade starts from
 * wherever the last one stopped.
 */
#include "hotel/rooms/RedFadeHandler.h"

#include "engine/scene/Node.h"

namespace game {

void RedFadeHandler::Describe(engine::Fields<RedFadeHandler>& fields) {
  fields.Add<&RedFadeHandler::strength>("strength");
}

void RedFadeHandler::OnCreated() {
  _mesh = GetNode().GetBelow<engine::ModelView>(true);
  _sign = GetNode().GetBelow<engine::Group>(true);
  Show(0);
}

void RedFadeHandler::SetFadeState(bool isActive, bool immediate, std::function<void()> onComplete) {
  // Otherwise a running tween would go on overwriting the value set below.
  _fade.Kill();
  const float wanted = isActive ? 1 : 0;
  if (immediate) {
    Show(wanted);
    if (onComplete) onComplete();
    return;
  }
  _fade = engine::TweenFloat(_visibility, wanted, 0.2f, [this](float now) { Show(now); })
              .Link(*this)
              .OnComplete(std::move(onComplete));
}

void RedFadeHandler::Show(float visibility) {
  _visibility = visibility;
  // At full visibility the mesh reaches only `strength`, while the sign becomes fully opaque.
  if (_mesh) _mesh->tint.a = visibility * strength;
  if (_sign) _sign->alpha = visibility;
}

}  // namespace game
