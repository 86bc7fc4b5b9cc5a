/*
 * Loads a red overlay under a given node when supplies run out, and fades and destroys it when
 * they return. SetFadeState records the wanted state at once, while the object arrives later, so
 * the loading callback checks that state again. Hiding by SetVisible keeps the object and leaves
 * the shortage recorded.
 */
#include "hotel/rooms/ApartmentFadedHelper.h"

#include "engine/App.h"
#include "hotel/rooms/RedFadeHandler.h"

namespace game {

void ApartmentFadedHelper::Initialize(engine::Ref<engine::Node> fadeRoot, engine::PrefabRef fadeOverlay) {
  _fadeRoot = fadeRoot;
  _fadeOverlay = std::move(fadeOverlay);
}

void ApartmentFadedHelper::Deinitialize() {
  _isActive = false;
  Release(true);
}

void ApartmentFadedHelper::SetFadeState(bool isActive, bool immediate) {
  if (isActive == _isActive || !_fadeRoot || !_fadeOverlay.IsSet()) return;
  _isActive = isActive;
  if (!isActive) return Release(immediate);
  // A new shortage starts visible, even if SetVisible hid the last one.
  _isIndicationVisible = true;
  // If the state goes on, off and on during one load, that single load serves the last request.
  if (!_loadInProcess) Load();
}

void ApartmentFadedHelper::Load() {
  _loadInProcess = true;
  engine::App::Get().assets.Instantiate(_fadeOverlay.Key(), _fadeRoot,
                                        {*this, [this](engine::Node* made) {
                                           _loadInProcess = false;
                                           if (!made) return;
                                           if (!_isActive) return engine::Destroy(*made);  // supplies are back already
                                           _fadeObject = made->Need<RedFadeHandler>();
                                           _fadeObject->SetFadeState(_isIndicationVisible, true);
                                         }});
}

void ApartmentFadedHelper::Release(bool immediate) {
  // The member is emptied first, so a new overlay can load while the old one still fades.
  const engine::Ref<RedFadeHandler> old = std::exchange(_fadeObject, nullptr);
  if (old) old->SetFadeState(false, immediate, [old] { engine::Destroy(old->GetNode()); });
}

void ApartmentFadedHelper::SetVisible(bool isVisible, bool immediate) {
  _isIndicationVisible = isVisible;
  if (_fadeObject) _fadeObject->SetFadeState(isVisible, immediate);
}

}  // namespace game
