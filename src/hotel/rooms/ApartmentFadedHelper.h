#pragma once

#include "engine/assets/Assets.h"

namespace game {

class RedFadeHandler;

/// Shows the red light in a room while it lacks supplies.
class ApartmentFadedHelper : public engine::Mortal {
 public:
  /// If either argument is missing, nothing is ever shown.
  void Initialize(engine::Ref<engine::Node> fadeRoot, engine::PrefabRef fadeOverlay);
  void Deinitialize();
  void SetFadeState(bool isActive, bool immediate);
  /// Hides the light for a while, although supplies are still missing.
  void SetVisible(bool isVisible, bool immediate);
  bool IsFadeActive() const { return _isActive; }

 private:
  void Load();
  void Release(bool immediate);

  engine::Ref<engine::Node> _fadeRoot;
  engine::PrefabRef _fadeOverlay;
  engine::Ref<RedFadeHandler> _fadeObject;
  bool _isActive = false;
  bool _isIndicationVisible = true;
  bool _loadInProcess = false;
};

}  // namespace game
