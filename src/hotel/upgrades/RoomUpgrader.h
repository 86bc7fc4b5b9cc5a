#pragma once

#include <vector>

#include "economy/SupplyType.h"
#include "engine/camera/Camera.h"
#include "hotel/upgrades/BaseUpgrader.h"
#include "hotel/upgrades/DesignChoice.h"
#include "ui/Feedback.h"

namespace game {

/// Upgrades a guest room. From level 2 on, the player chooses a design, which decides what furniture is shown.
class RoomUpgrader : public BaseUpgrader {
 public:
  struct RoomUpgradeData : BaseUpgradeData {
    std::vector<int> savedOptions;  // the saved designs, in the order of the levels
  };
  /// What one design of one level shows.
  struct UpgradeItemInfo {
    std::vector<engine::Ref<engine::Node>> objectsToEnable;
    static void Describe(engine::Fields<UpgradeItemInfo>& fields);
  };
  struct UnlockRootsByLevel {
    int level = 1;
    std::vector<UpgradeItemInfo> upgradeItems;
    static void Describe(engine::Fields<UnlockRootsByLevel>& fields);
  };

  engine::Event<bool> OnResourcesStateChanged;
  std::vector<UnlockRootsByLevel> itemsToUnlockByLevel;
  std::vector<engine::Ref<engine::Node>> showObjectsOnUnlock, hideObjectsOnUnlock;
  engine::Ref<engine::VirtualCamera> upgradeCamera;
  engine::Ref<engine::Node> unlockZoneRoot,
      upgradeZoneRoot;  // where the zone stands before and after the room is bought
  bool shouldUseScaleAnimation = true;
  bool SufficientResources = true;
  float IncomeDecreaseCoeff = 1;
  std::vector<SupplyType> NeededRes;

  static void Describe(engine::Fields<RoomUpgrader>& fields);

  bool IsFullyUpgraded() const override { return currentLevel >= std::ssize(itemsToUnlockByLevel); }
  void Initialize(std::shared_ptr<BaseUpgradeData> upgradeData) override;
  void OnDisabled() override;
  void Upgrade(bool isImmediate, bool force) override;
  void ForceFullUpgrade() override;
  void ResetSavedProgress() override;

  /// Whether the latest design is the third one, which earns more.
  bool IsPremium() const;
  int LastUpgradeType() const { return _savedUpgradeVariant + 1; }
  void ShowOption(int level, int optionNumber, bool isImmediate);
  /// `sufficient`: the room has enough water and electricity. If not, it earns only the share `scaler` of its rent.
  void SetResourcesSufficiencyState(bool sufficient, std::vector<SupplyType> neededTypes, float scaler, bool immediate);
  /// Hides or shows the mark on a room that lacks supplies. The room lacks them either way.
  void SetResourcesLimitationVisibleState(bool isVisible, bool immediate);

 protected:
  void TellLevel(bool isForce) override;
  void PlayMusic() override { PlaySound(SoundType::appear_room); }
  void LaunchStars(bool isImmediate, bool force) override;
  void UpdateUnlockZone() override;
  void UpgradeActions(bool isImmediate, bool force) override;
  engine::vec3 GetUnlockZonePosition() const override;

 private:
  void PreInitialize();
  void ShowBought(bool isBought);
  void HideAllOptions();
  engine::Task<> ChooseDesign();
  void LookIntoRoom();
  DesignChoice MakeChoice();
  void DesignChosen(const DesignChoice::Answer& chosen);
  void LeaveRoom();
  engine::Task<> ResumeChoice();
  std::string PendingKey() const;
  RoomUpgradeData* RoomData() const { return dynamic_cast<RoomUpgradeData*>(data.get()); }

  int _savedUpgradeVariant = 0;
  bool _isInRoom = false;  // the camera shows the room and nothing else
};

/// Saves that the player owns this level of a room, and opens the room to guests.
void UpgradeRoom(GameSession& session, const BaseUpgrader& upgrader, int level, int variantNumber);

}  // namespace game
