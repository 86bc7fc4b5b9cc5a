/*
 * Keeps an object in one of two looks, bought or not, and counts it as fully upgraded once it is
 * unlocked.
 */
#pragma once

#include <vector>

#include "hotel/upgrades/BaseUpgrader.h"
#include "ui/Feedback.h"

namespace game {

/// For objects that are either bought or not, without further levels.
class SimpleUpgrader : public BaseUpgrader {
 public:
  std::vector<engine::Ref<engine::Node>> showObjectsOnUnlock, hideObjectsOnUnlock;

  static void Describe(engine::Fields<SimpleUpgrader>& fields);
  // Starts with the unbought look; Initialize changes it only if the object is unlocked.
  void OnCreated() override { ShowBought(false); }
  bool IsFullyUpgraded() const override { return IsUnlocked(); }
  void Initialize(std::shared_ptr<BaseUpgradeData> upgradeData) override;

 protected:
  void PlayMusic() override { PlaySound(SoundType::appear_room); }
  void UpgradeActions(bool isImmediate, bool force) override;

 private:
  void ShowBought(bool isBought);
};

}  // namespace game
