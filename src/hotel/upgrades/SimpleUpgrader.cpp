/*
 * Swaps two sets of nodes when the object is bought: Initialize does it for an object that is
 * already unlocked, UpgradeActions at the purchase.
 */
#include "hotel/upgrades/SimpleUpgrader.h"

#include "core/ServiceLocator.h"
#include "economy/progress/GameData.h"
#include "hotel/GameSession.h"
#include "hotel/upgrades/Appearing.h"

namespace game {

void SimpleUpgrader::Describe(engine::Fields<SimpleUpgrader>& fields) {
  fields.Inherit<BaseUpgrader>()
      .Add<&SimpleUpgrader::showObjectsOnUnlock>("showObjectsOnUnlock")
      .Add<&SimpleUpgrader::hideObjectsOnUnlock>("hideObjectsOnUnlock");
}

void SimpleUpgrader::ShowBought(bool isBought) {
  // The order matters for a node in both lists: showObjectsOnUnlock is applied last and wins.
  for (const auto& node : hideObjectsOnUnlock) node->SetActive(!isBought);
  for (const auto& node : showObjectsOnUnlock) node->SetActive(isBought);
}

void SimpleUpgrader::Initialize(std::shared_ptr<BaseUpgradeData> upgradeData) {
  BaseUpgrader::Initialize(std::move(upgradeData));
  if (IsUnlocked()) ShowBought(true);
}

void SimpleUpgrader::UpgradeActions(bool isImmediate, bool force) {
  if (IsUnlocked()) ShowBought(true);
  // A forced upgrade only changes what is visible; it neither marks GameData dirty nor animates.
  if (force) return;
  The<GameData>().Dirty();
  if (isImmediate) return;
  for (const auto& node : showObjectsOnUnlock) LetAppear(*node);
}

}  // namespace game
