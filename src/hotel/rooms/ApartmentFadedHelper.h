#pragma once

#include "engine/assets/Assets.h"

namespace game {

class RedFadeHandler;

/// Brings the red light into a room while it lacks supplies, and takes it away.
class ApartmentFadedHelper : public engine::Mortal {
 public:
  /// Nothing is ever shown without an anchor or an overlay.
  void Initialize(engine::Ref<engine::Node> fadeRoot, engine::PrefabRef fadeOverlay);
  void Deinitialize();
  void SetFadeState(bool isActive, bool immediate);
  /// Out of sight for a while, although the supplies still lack.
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
