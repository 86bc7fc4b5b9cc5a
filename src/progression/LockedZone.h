#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "progression/ActivateZone.h"
#include "progression/UpgraderLockStateHandler.h"
#include "ui/LocalizationKeys.h"
#include "ui/PopupBase.h"

namespace engine {
class Text;
}

namespace progression {

/// A sign where an unlock zone would stand if the hotel had the level for it. Who walks onto it reads why.
class LockedZone : public ActivateZone {
 public:
  engine::Ref<engine::Node> popupRoot;
  engine::Ref<engine::Text> starsText;
  engine::Ref<engine::Node> starsInfoRoot, closedInfoRoot;

  static void Describe(engine::Fields<LockedZone>& fields);
  void OnTriggerEnter(engine::Collider& other) override;
  void OnTriggerExit(engine::Collider& other) override;
  void OnDisabled() override;

  void SetState(UpgraderLockStateHandler::UnlockZoneState state, std::optional<int> targetScore,
                ui::LocalizationKeys key, std::vector<std::string> textParams);
  void Show(bool immediate);
  void Hide(std::function<void()> hideAction);

 private:
  void ClosePopup();

  ui::LocalizationKeys _key = ui::LocalizationKeys::None;
  std::vector<std::string> _textParams;
  std::optional<int> _targetScore;
};

/// What the popup of a locked zone shows.
struct ClosedZonePopupData : ui::PopupBase::PopupData {
  engine::Ref<engine::Node> followTarget;
  std::optional<int> scoreGoal;
  ui::LocalizationKeys textKey = ui::LocalizationKeys::None;
  std::vector<std::string> param;
};

}  // namespace progression
