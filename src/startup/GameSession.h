#pragma once

#include <memory>
#include <string>

#include "core/GameEventSystem.h"
#include "engine/scene/Component.h"
#include "engine/task/Task.h"
#include "startup/HotelId.h"
#include "ui/Cost.h"

namespace core {
class ConditionTracker;
class GameEventsService;
struct ReactiveData;
}  // namespace core
namespace hotel {
class Hotel;
}
namespace player {
class PlayerService;
}
namespace progression {
class BaseUpgrader;
}
namespace staff {
enum class ConciergeId : int;
}
namespace tutorial {
class TutorialService;
}

namespace startup {

class GameData;
class GameStateService;
struct Services;

/// The open hotel: everybody reaches its scene, its event bus and the shared services through this, from `Initialize`
/// to `Deinitialize` registered in the ServiceLocator. It changes money, stars and what is unlocked; who calls
/// announces a change of a balance on `Events` first.
class GameSession : public engine::Component {
 public:
  std::shared_ptr<startup::GameData> GameData;
  std::shared_ptr<core::GameEventSystem> Events = std::make_shared<core::GameEventSystem>();
  std::shared_ptr<GameStateService> GameState;
  std::shared_ptr<core::GameEventsService> GameEvents;
  std::shared_ptr<core::ReactiveData> ReactiveData;
  std::shared_ptr<tutorial::TutorialService> Tutorial;
  engine::Ref<hotel::Hotel> Hotel;
  HotelId hotel = HotelId::None;

  static void Describe(engine::Fields<GameSession>&) {}
  void OnDisabled() override;

  /// Ready once the hotel can be played; once.
  engine::Task<> Initialize(std::shared_ptr<const Services> services);
  void Deinitialize();
  bool IsInitialized() const { return _isInitialized; }
  /// Grants the starting amounts to a new player.
  void CheckInitialMoney();

  void CollectMoney(const ui::Price& price);
  void WithdrawMoney(const ui::Cost& cost);
  /// Saves at once.
  void UpHotelLevel();
  /// The stars fly from `position`; when they reach the next level, its popup waits for its turn and `screenShowDelay`
  /// real seconds more.
  void CollectStars(int startsCount, engine::vec3 position, const std::string& placement, float screenShowDelay);
  /// -1 past the last level.
  int GetStarsCountForHotelLevel(int level) const;
  void UpgradeRoom(const std::string& id, const progression::BaseUpgrader& upgrader, int level, int variantNumber);
  void UnlockStend(const std::string& id);
  void BuyConcierge(staff::ConciergeId id);
  /// Nothing happens when the player can't pay it.
  void UpConciergeLevel();
  void CanCollectMoneyConcierge();
  void CanCollectMoneyCleaner();

  /// The stars have reached a level that is not granted yet; stored.
  bool IsHotelLevelPending() const;
  void SetHotelLevelPending(bool isPending);

  /// The upgrader of an object in the scene; none when there is none.
  progression::BaseUpgrader* FindUpgrader(const std::string& objectId) const;

 private:
  void Unregister();
  void CheckHardButtonsUnlock();
  void StopWaitingForHardButtons();
  void Wallet_OnChange(ui::Currency currency, float value);
  void HardButtonUnlockCondition_OnConditionFulFilled(core::ConditionTracker& tracker);

  std::shared_ptr<core::ConditionTracker> _hardButtonUnlockCondition;  // while the gem buttons are locked
  bool _isInitialized = false;
};

}  // namespace startup
