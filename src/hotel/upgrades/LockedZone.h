#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "core/GameEventSystem.h"
#include "hotel/upgrades/ActivateZone.h"
#include "hotel/upgrades/UpgraderLockStateHandler.h"
#include "ui/LocalizationKeys.h"
#include "ui/PopupBase.h"

namespace engine {
class Text;
}

namespace game {

/// Says over a locked zone what the hotel still lacks.
struct ClosedZone {
  engine::Ref<engine::Node> followTarget;
  std::optional<int> scoreGoal;
  LocalizationKeys textKey;
  std::vector<std::string> param;
};

/// A sign where an unlock zone would stand if the hotel had the level for it. It appears when the player comes near,
/// and tells him what is missing when he stands on it.
class LockedZone : public ActivateZone {
 public:
  engine::Ref<engine::Node> popupRoot;
  engine::Ref<engine::Text> starsText;
  engine::Ref<engine::Node> starsInfoRoot, closedInfoRoot;
  engine::Ref<engine::Node> nextLevelSign;  // inside `starsInfoRoot`: shown when the hotel's next level is enough

  static void Describe(engine::Fields<LockedZone>& fields);
  void OnTriggerEnter(engine::Collider& other) override;
  void OnTriggerExit(engine::Collider& other) override;
  void OnUpdate() override;
  void OnDisabled() override;

  void SetState(UpgraderLockStateHandler::UnlockZoneState state, std::optional<int> targetScore, LocalizationKeys key,
                std::vector<std::string> textParams);
  void Show(bool immediate);
  void Hide(std::function<void()> hideAction);

 private:
  void Events_Listener(const IEvent& evt);
  void ShowIfNext();

  LocalizationKeys _key;
  std::vector<std::string> _textParams;
  std::optional<int> _targetScore;
  engine::Tween _asking;
  bool _isListening = false;
  bool _isNear = false;
};

}  // namespace game
