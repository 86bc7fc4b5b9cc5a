#pragma once

#include "engine/scene/Component.h"

namespace game::cloud {

/// Uploads the saved game every three minutes, after a purchase, and when the game goes to the background (at most
/// every three minutes). It begins once the player has come far enough, and has started the game often enough or has a
/// copy in the cloud already. What he was given by mail is uploaded in any case.
class CloudSaver : public engine::Component {
 public:
  void OnCreated() override;
  void OnUpdate() override;
  void OnPaused(bool isPaused) override;

  void TryAutoSave() const;
  bool IsSaveAvailable() const;

 private:
  float _saveTimer = 0;
  double _applicationFocusLastSaveTime = -1;  // real time; below 0: never yet
};

}  // namespace game::cloud
