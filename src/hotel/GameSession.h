#pragma once

#include <memory>
#include <string>

#include "core/GameEventSystem.h"
#include "core/HotelId.h"
#include "economy/Cost.h"
#include "engine/scene/Component.h"
#include "engine/task/Task.h"

namespace game {
class ConditionTracker;
class Hotel;
class BaseUpgrader;
enum class ConciergeId : int;

/// The open hotel. It changes stars and what is unlocked. Its bus of events stays until the next hotel has its own, so
/// that everything can end its listening.
class GameSession : public engine::Component {
 public:
  engine::Ref<game::Hotel> Hotel;
  HotelId hotel = HotelId::None;

  static void Describe(engine::Fields<GameSession>&) {}
  void OnDisabled() override;

  /// Ready once the hotel can be played; once.
  engine::Task<> Initialize();
  void Deinitialize();
  /// In place of the screen that is there.
  void ShowHud();
  bool IsInitialized() const { return _isInitialized; }
  /// Saves at once.
  void UpHotelLevel();
  /// The stars fly from `position`; when they reach the next level, its popup waits for its turn and `screenShowDelay`
  /// real seconds more.
  void CollectStars(int startsCount, engine::vec3 position, const std::string& placement, float screenShowDelay);
  /// Whether there are stars for another level: then it is pending, and its popup comes.
  void CheckHotelLevel(float screenShowDelay);
  /// -1 past the last level.
  int GetStarsCountForHotelLevel(int level) const;
  void UpgradeRoom(const std::string& id, const BaseUpgrader& upgrader, int level, int variantNumber);
  void UnlockStend(const std::string& id);
  void BuyConcierge(game::ConciergeId id);
  void CanCollectMoneyConcierge();
  void CanCollectMoneyCleaner();

  /// The stars have reached a level that is not granted yet; stored.
  bool IsHotelLevelPending() const;
  void SetHotelLevelPending(bool isPending);

  /// The upgrader of an object in the scene; none when there is none.
  BaseUpgrader* FindUpgrader(const std::string& objectId) const;

 private:
  bool ReachesHotelLevel() const;
  void CheckHardButtonsUnlock();
  void StopWaitingForHardButtons();
  void Wallet_OnChange(game::Currency currency, float value);
  void HardButtonUnlockCondition_OnConditionFulFilled(ConditionTracker& tracker);

  std::shared_ptr<ConditionTracker> _hardButtonUnlockCondition;  // while the gem buttons are locked
  bool _isInitialized = false;
};

}  // namespace game
