#pragma once

#include "engine/scene/Component.h"

namespace game::cloud {

/// Decides when the saved game goes to the cloud: every three minutes, when the player looks away, and after a
/// purchase; once he has come far enough, and has started the game often enough or has a copy already.
class CloudSaver : public engine::Component {
 public:
  void OnCreated() override;
  void OnUpdate() override;
  void OnPaused(bool isPaused) override;

  void TryAutoSave() const;
  bool IsSaveAvailable() const;

 private:
  float _saveTimer = 0;
  double _applicationFocusLastSaveTime = -1;  // real time; never yet
};

}  // namespace game::cloud
